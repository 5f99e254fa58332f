/*
 * Checks that Folders.UserData still returns a path when its folder can't be created, as below the
 * device /dev/null.
 */
using Engine.Platform;

namespace Engine.Tests.Platform;

public sealed class FoldersTests
{
    [Fact]
    public void A_home_where_nothing_can_be_made_does_not_keep_the_game_from_starting()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there the environment names the folder for data.");
        const string Variable = "XDG_DATA_HOME";
        var before = Environment.GetEnvironmentVariable(Variable);
        Environment.SetEnvironmentVariable(Variable, "/dev/null");
        try
        {
            Assert.Equal("/dev/null/Whirlix", Folders.UserData("Whirlix"));
        }
        finally
        {
            // The variable belongs to the whole process, so it is put back even when the assertion
            // fails.
            Environment.SetEnvironmentVariable(Variable, before);
        }
    }
}
