using Engine.Platform.Unattended;

namespace Engine.Tests.Platform;

public sealed class CommandLineTests
{
    [Fact]
    public void Options_of_an_unattended_run_are_understood_together()
    {
        var options = CommandLine.Parse(
            ["--size", "720x1280", "--debug", "--fixed-frame", "--shot", "1.5:a:b.png", "--shot", "0:c.png", "--frames", "90", "--level", "2"]);

        Assert.Equal((720, 1280), options.Size);
        Assert.Equal([new(1.5, "a:b.png"), new(0, "c.png")], options.Shots);
        Assert.True(options is { Debug: true, FixedFrame: true, Frames: 90, Level: 2 });
    }

    [Theory]
    [InlineData("--colour", "Unknown option '--colour'")]
    [InlineData("--colour red", "Unknown option '--colour'")]
    [InlineData("--frames", "--frames needs a value")]
    [InlineData("--frames -3", "'-3'")]
    [InlineData("--size 540", "such as 540x960")]
    [InlineData("--shot a.png", "SECONDS:FILE.png")]
    [InlineData("--shot 2:a.jpg", "SECONDS:FILE.png")]
    [InlineData("--input nowhere.txt", "nowhere.txt")]
    public void A_mistake_is_told_in_the_users_words(string arguments, string expected)
    {
        var mistake = Assert.Throws<UsageException>(() => CommandLine.Parse(arguments.Split(' ')));

        Assert.Contains(expected, mistake.Message);
    }

    [Theory]
    [InlineData("press 0.5")]
    [InlineData("press 0.5 1.2")]
    [InlineData("move 0.5 -1")]
    [InlineData("wheel 0.5 0.5")]
    [InlineData("wheel 0.5 0.5 down")]
    [InlineData("key Banana down")]
    [InlineData("key 12 down")]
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
}
