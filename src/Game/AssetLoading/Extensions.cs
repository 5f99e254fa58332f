namespace MirelleAPI.Scripts.Utils;

public static class Extensions
{
    /// <summary>Splits "UIAssets-UI-Assets" at its first hyphen. Without one, both keys are the whole path.</summary>
    public static (string CollectionKey, string ContainerKey) GetKeys(string path)
    {
        var hyphen = path.IndexOf('-');
        return hyphen < 0 ? (path, path) : (path[..hyphen], path[(hyphen + 1)..]);
    }

    /// <summary>The key that an object was asked for by, as its name tells: "Coin" for "Coin_Big" and for "Coin(Clone)".</summary>
    public static string GetAssetKey(this SceneObject instance)
    {
        const string copied = "(Clone)";
        var name = instance.Name;
        if (name.EndsWith(copied, StringComparison.Ordinal))
            name = name[..^copied.Length];

        return name.Split('_')[0];
    }

    public static bool IsDefault<T>(T value) => EqualityComparer<T>.Default.Equals(value, default);

    public static float BytesToMegabytes(long bytes) => bytes / (1024f * 1024);
}
