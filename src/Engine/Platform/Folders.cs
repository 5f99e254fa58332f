using System.Reflection;

namespace Engine.Platform;

/// <summary>Finds where the program's files are.</summary>
internal static class Folders
{
    public static string UserData(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), name);

    public static string Version(object game) =>
        game.GetType().Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "0";
}
