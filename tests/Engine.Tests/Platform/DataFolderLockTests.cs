/*
 * Checks that DataFolderLock.Take gives a folder to one holder at a time, refuses a second with
 * exit code 3, and lets go on Dispose.
 */
using Engine.Platform.Desktop;

namespace Engine.Tests.Platform;

public sealed class DataFolderLockTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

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
        var file = folder.PathOf("file");
        File.WriteAllText(file, "");

        // The path leads through a plain file, so the folder can't be created, yet Take has to
        // return something to dispose.
        DataFolderLock.Take("Whirlix", Path.Combine(file, "data")).Dispose();
    }
}
