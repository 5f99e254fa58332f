using System.Reflection;

namespace Engine.Platform;

/// <summary>Where the program's files go.</summary>
internal static class Folders
{
    public static string UserData(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), name);

    /// <summary>With the folders above it.</summary>
    public static FileStream CreateFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return File.Create(path);
    }

    public static string Version(object game) =>
        game.GetType().Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "0";
}
