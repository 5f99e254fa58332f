namespace Engine.Platform.Desktop;

/// <summary>
/// Keeps a second game away from the same data, where each would undo what the other saves. The lock belongs to the open
/// file, so it ends with its program, however that ends.
/// </summary>
internal sealed class DataFolderLock : IDisposable
{
    private const string FileName = "running.lock";

    /// <summary>Virus scanners look into new files, which must not pass for a second game.</summary>
    private const int Attempts = 20;

    private readonly FileStream? file;

    private DataFolderLock(FileStream? file) => this.file = file;

    /// <summary>Throws a <see cref="PlatformException"/> when another game has the folder.</summary>
    public static DataFolderLock Take(string game, string folder)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new DataFolderLock(
                    new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException exception) when (IsHeld(exception))
            {
                if (attempt == Attempts)
                    throw new PlatformException($"{game} is already running. Its data is in '{folder}'.")
                    {
                        ExitCode = PlatformException.AlreadyRunning,
                    };

                Thread.Sleep(50);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Such a folder can't be saved to, so there is nothing to protect.
                Log.Warning($"'{folder}' can't be locked.", exception);
                return new DataFolderLock(null);
            }
        }
    }

    public void Dispose() => file?.Dispose();

    /// <summary>The system's own numbers: a sharing violation of Windows, EWOULDBLOCK of Linux and of macOS.</summary>
    private static bool IsHeld(IOException exception) =>
        exception.HResult == (OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsMacOS() ? 35 : 11);
}
