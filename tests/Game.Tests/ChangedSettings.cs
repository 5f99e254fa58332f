using Engine.Content;

namespace Game.Tests;

internal static class ChangedSettings
{
    /// <summary>Puts a settings file of a test in the place of the shipped one, which stays as it is. Somebody must read it anew.</summary>
    /// <param name="settings">Its key, such as "WhirlixSettings/IdleCameras".</param>
    public static void Replace(this ContentIndex index, string settings, TestFolder folder, string text)
    {
        var name = SettingsStore.FileName(settings);
        if (index.Find(name) is { } file)
            index.LeaveOut(file);

        index.Add(folder.Write(name, text));
    }
}
