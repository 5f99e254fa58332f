using System.Diagnostics;
using Engine.Preferences;

namespace Engine.Tests.Preferences;

public sealed class PreferenceStoreTests : IDisposable
{
    private const string FolderOfWriter = "PREFERENCE_WRITER_FOLDER";

    private readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;

    private string StorePath => Path.Combine(folder, "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Every_type_survives_a_restart()
    {
        using (var store = new PreferenceStore(StorePath))
        {
            store.SetString("text", "{\"name\":\"Größe\\n\"}");
            store.SetInt("whole", -7);
            store.SetFloat("even", 3);
            store.SetFloat("tiny", 1.5e-20f);
            store.SetInt("gone", 1);
            store.Delete("gone");
        }

        using var again = new PreferenceStore(StorePath);

        Assert.Equal("{\"name\":\"Größe\\n\"}", again.GetString("text"));
        Assert.Equal(-7, again.GetInt("whole"));
        Assert.Equal(3, again.GetFloat("even"));
        Assert.Equal(1.5e-20f, again.GetFloat("tiny"));
        Assert.False(again.Has("gone"));
        Assert.Equal(5, again.GetInt("even", fallback: 5));
    }

    [Fact]
    public void A_change_reaches_the_disk_without_being_asked_to()
    {
        using var store = new PreferenceStore(StorePath);
        store.SetInt("coins", 12);

        Assert.True(SpinWait.SpinUntil(() => File.Exists(StorePath), TimeSpan.FromSeconds(20)));
        Assert.Equal(12, new PreferenceStore(StorePath).GetInt("coins"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"coins\": 12")]
    [InlineData("{ \"coins\": [12] }")]
    [InlineData("\0\0\0\0")]
    public void An_unreadable_file_is_kept_aside_and_counts_as_missing(string damaged)
    {
        File.WriteAllText(StorePath, damaged);

        using var store = new PreferenceStore(StorePath);
        store.SetInt("coins", 1);
        store.Flush();

        var kept = Assert.Single(Directory.GetFiles(folder, "*.unreadable-*"));
        Assert.Equal(damaged, File.ReadAllText(kept));
        Assert.Equal(1, new PreferenceStore(StorePath).GetInt("coins"));
    }

    [Fact]
    public void A_file_with_letters_that_do_not_exist_is_unreadable_too()
    {
        File.WriteAllBytes(StorePath, [.. "{ \"name\": \""u8, 0xFF, .. "\" }"u8]);

        using var store = new PreferenceStore(StorePath);

        Assert.False(store.Has("name"));
        Assert.Single(Directory.GetFiles(folder, "*.unreadable-*"));
    }

    [Fact]
    public void Changes_wait_in_memory_while_the_disk_refuses_them()
    {
        var blocked = Path.Combine(folder, "blocked");
        File.WriteAllText(blocked, "a file where the folder should be");
        using var store = new PreferenceStore(Path.Combine(blocked, "preferences.json"));
        store.SetInt("coins", 12);
        store.Flush();

        File.Delete(blocked);
        store.Flush();

        Assert.Equal(12, new PreferenceStore(Path.Combine(blocked, "preferences.json")).GetInt("coins"));
    }

    [Fact]
    public void A_program_killed_in_the_middle_of_a_write_leaves_a_whole_file()
    {
        for (var kill = 0; kill < 3; kill++)
        {
            using var writer = StartWriter();
            Assert.True(SpinWait.SpinUntil(() => File.Exists(StorePath), TimeSpan.FromSeconds(60)));
            Thread.Sleep(50 + (kill * 37));
            writer.Kill();
            writer.WaitForExit();

            using var store = new PreferenceStore(StorePath);
            Assert.True(store.GetInt("round") > 0);
            Assert.Equal(store.GetInt("round"), store.GetInt("round again"));
            Assert.Empty(Directory.GetFiles(folder, "*.unreadable-*"));
            File.Delete(StorePath);
        }
    }

    /// <summary>The program that the test above kills.</summary>
    [Fact(Explicit = true)]
    public void Write_until_killed()
    {
        var target = Environment.GetEnvironmentVariable(FolderOfWriter);
        Assert.SkipWhen(target is null, "Only runs in a process of its own.");

        var store = new PreferenceStore(Path.Combine(target, "preferences.json"));
        for (var round = 1; ; round++)
        {
            store.SetInt("round", round);
            store.SetString("ballast", new string((char)('a' + (round % 26)), 3_000_000));
            store.SetInt("round again", round);
            store.Flush();
        }
    }

    private Process StartWriter()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Engine.Tests" + (OperatingSystem.IsWindows() ? ".exe" : ""));
        var start = new ProcessStartInfo(program)
        {
            RedirectStandardOutput = true,
            ArgumentList = { "-explicit", "only", "-method", $"{typeof(PreferenceStoreTests).FullName}.{nameof(Write_until_killed)}" },
            Environment = { [FolderOfWriter] = folder },
        };
        return Process.Start(start)!;
    }
}
