namespace MirelleAPI.Scripts.Utils;

public static class Extensions
{
    /// <summary>Splits "UIAssets-UI-Assets" at its first hyphen. Without one, both keys are the whole path.</summary>
    public static (string CollectionKey, string ContainerKey) GetKeys(string path)
    {
        var hyphen = path.IndexOf('-');
        return hyphen < 0 ? (path, path) : (path[..hyphen], path[(hyphen + 1)..]);
    }

    public static float BytesToMegabytes(long bytes) => bytes / (1024f * 1024);
}
