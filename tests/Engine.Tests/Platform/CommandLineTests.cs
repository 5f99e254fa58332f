/*
 * Checks what CommandLine.Parse and InputScript.Parse make of a user's text: the options of a good
 * command line, and the UsageException for a mistake. Only a fragment of each message is compared,
 * so the wording around it may change. Parsing also tries whether output files can be written, so
 * some cases depend on the disk and on device files.
 */
using Engine.Platform.Unattended;

namespace Engine.Tests.Platform;

public sealed class CommandLineTests
{
    [Fact]
    public void Options_of_an_unattended_run_are_understood_together()
    {
        // A shot is split at its first colon only, so "1.5:a:b.png" is second 1.5 and the file
        // "a:b.png".
        var options = CommandLine.Parse(
            ["--size", "720x1280", "--debug", "--fixed-frame", "--shot", "1.5:a:b.png", "--shot", "0:c.png", "--frames", "90", "--level", "2"]);

        Assert.Equal((720, 1280), options.Size);
        Assert.Equal([new(1.5, "a:b.png"), new(0, "c.png")], options.Shots);
        Assert.True(options is { Debug: true, FixedFrame: true, Frames: 90, Level: 2 });
    }

    /// <summary>
    /// It takes a scene and a shot, and no number of frames, for a run to end with its last shot.
    /// </summary>
    [Theory]
    [InlineData("--scene course --shot 4:a.png", true)]
    [InlineData("--scene course --shot 4:a.png --frames 90", false)]
    [InlineData("--scene course", false)]
    [InlineData("--shot 4:a.png", false)]
    public void Only_a_scene_that_is_just_looked_at_ends_by_itself(string arguments, bool ends) =>
        Assert.Equal(ends, CommandLine.Parse(arguments.Split(' ')).EndsWithLastShot);

    /// <summary>
    /// An option that follows is not taken as a value, but "-3" is, and is then refused. The
    /// trailing space in "--data " splits into a second, empty argument. "a" and "./a" are the same
    /// file, so paths can't be compared as typed.
    /// </summary>
    [Theory]
    [InlineData("--colour", "Unknown option '--colour'")]
    [InlineData("--colour red", "Unknown option '--colour'")]
    [InlineData("--frames", "--frames needs a value")]
    [InlineData("--frames -3", "'-3'")]
    [InlineData("--frames --fixed-frame", "--frames needs a value")]
    [InlineData("--data ", "--data needs a value")]
    [InlineData("--size 540", "such as 540x960")]
    [InlineData("--grass 1", "--grass needs Auto, ComputeShader, Universal, not '1'")]
    [InlineData("--pilot good", "--pilot needs --self-play")]
    [InlineData("--shot a.png", "SECONDS:FILE.png")]
    [InlineData("--shot 2:a.jpg", "SECONDS:FILE.png")]
    [InlineData("--shot NaN:a.png", "SECONDS:FILE.png")]
    [InlineData("--stats /", "--stats can't write '/': It is a folder")]
    [InlineData("--shot 2:/dev/null/a.png", "--shot can't write '/dev/null/a.png'")]
    [InlineData("--record-sound /dev/full", "--record-sound can't write '/dev/full'")]
    [InlineData("--stats a --record-sound ./a", "--stats and --record-sound need a file each")]
    [InlineData("--input nowhere.txt", "nowhere.txt")]
    public void A_mistake_is_told_in_the_users_words(string arguments, string expected)
    {
        var mistake = Assert.Throws<UsageException>(() => CommandLine.Parse(arguments.Split(' ')));

        Assert.Contains(expected, mistake.Message);
    }

    /// <summary>
    /// "12" and "A,B" have to be refused although .NET's enum parsing accepts such text. "stick 0
    /// 1" and "key PadSouth down" are well formed, but no "controller in" comes before them.
    /// </summary>
    [Theory]
    [InlineData("press 0.5")]
    [InlineData("press 0.5 1.2")]
    [InlineData("move 0.5 -1")]
    [InlineData("wheel 0.5 0.5")]
    [InlineData("wheel 0.5 0.5 down")]
    [InlineData("key Banana down")]
    [InlineData("key 12 down")]
    [InlineData("key A,B down")]
    [InlineData("wheel 0.5 0.5 NaN")]
    [InlineData("key B")]
    [InlineData("controller")]
    [InlineData("stick 0 -1.2")]
    [InlineData("stick 0 1")]
    [InlineData("key PadSouth down")]
    [InlineData("jump")]
    public void A_wrong_event_is_named_with_its_line(string wrong)
    {
        string[] lines = ["# a comment", "", "0.5 press 0.5 0.5", $"1 {wrong}"];

        var mistake = Assert.Throws<UsageException>(() => InputScript.Parse(lines, "run.txt"));

        Assert.Contains($"run.txt, line 4: '1 {wrong}'", mistake.Message);
    }

    [Fact]
    public void Finding_out_whether_a_file_can_be_written_leaves_it_as_it_is()
    {
        using var folder = new TestFolder().Write("old.json", "of the last run");

        // Both paths are tried while parsing. The try may neither empty the old file nor leave the
        // new one behind.
        CommandLine.Parse(["--stats", folder.PathOf("old.json"), "--record-states", folder.PathOf("new.txt")]);

        Assert.Equal("of the last run", folder.Read("old.json"));
        Assert.False(File.Exists(folder.PathOf("new.txt")));
    }
}
