using System.Reflection;

namespace Engine.Platform;

/// <summary>Where the program's files go.</summary>
internal static class Folders
{
    /// <summary>It may not exist yet, nor be possible to make: whoever writes there finds out, and the game can be played all the same.</summary>
    public static string UserData(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), name);

    /// <summary>With the folders above it.</summary>
    public static FileStream CreateFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return File.Create(path);
    }

    /// <summary>For what only takes up room: where that can't be deleted, it stays.</summary>
    public static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
        }
    }

    public static string Version(object game) =>
        game.GetType().Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "0";
}
