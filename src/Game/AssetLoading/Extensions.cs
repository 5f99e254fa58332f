namespace MirelleAPI.Scripts.Utils;

public static class Extensions
{
    private const string CopySuffix = "(Clone)";

    /// <summary>Splits "UIAssets-UI-Assets" at its first hyphen. Without one, both keys are the whole path.</summary>
    public static (string CollectionKey, string ContainerKey) GetKeys(string path)
    {
        var hyphen = path.IndexOf('-');
        return hyphen < 0 ? (path, path) : (path[..hyphen], path[(hyphen + 1)..]);
    }

    public static float BytesToMegabytes(long bytes) => bytes / (1024f * 1024);

    /// <summary>The key that an object was made by: "Coin" for one that is called "Coin_Big".</summary>
    public static string GetAssetKey(this SceneObject instance)
    {
        var name = instance.Name.EndsWith(CopySuffix, StringComparison.Ordinal) ? instance.Name[..^CopySuffix.Length] : instance.Name;
        var underscore = name.IndexOf('_');
        return underscore < 0 ? name : name[..underscore];
    }
}
