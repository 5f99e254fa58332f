using Engine.Platform.Desktop;

namespace Engine.Tests.Platform;

public sealed class DataFolderLockTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("lock").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Only_one_game_at_a_time_has_the_folder()
    {
        using (DataFolderLock.Take("Whirlix", folder))
        {
            var refusal = Assert.Throws<PlatformException>(() => DataFolderLock.Take("Whirlix", folder));
            Assert.Equal(($"Whirlix is already running. Its data is in '{folder}'.", 3), (refusal.Message, refusal.ExitCode));
        }

        DataFolderLock.Take("Whirlix", folder).Dispose();
    }

    [Fact]
    public void A_folder_that_can_not_be_made_does_not_keep_the_game_from_starting()
    {
        var file = Path.Combine(folder, "file");
        File.WriteAllText(file, "");

        DataFolderLock.Take("Whirlix", Path.Combine(file, "data")).Dispose();
    }
}
