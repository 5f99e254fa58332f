using Engine.Audio;
using Engine.Content;
using Engine.Graphics;

namespace MirelleAPI.Scripts.Containers;

/// <summary>
/// Lets content files be asked for as assets. Each folder is a container, such as "Content-Materials", with the names of its files as keys. Files
/// whose names differ only in a number at the end are also one entry of several assets: "Ripples" stands for "Ripples_0", "Ripples_1" and so on.
/// </summary>
internal static class ContentFolders
{
    /// <summary>A folder is looked through whenever somebody asks for something in it, and not before: packs bring more files.</summary>
    public static AssetCollection Collect(ContentStore content) => new("Content",
    [
        Folder<Material>("Materials", content),
        Folder<Model>("Models", content),
        Folder<AudioClip>("Sounds", content),
        Folder<Texture2D>("Textures", content),
    ]);

    private static AssetGroup Folder<T>(string name, ContentStore content) where T : class
    {
        return new AssetGroup(name, Files())
        {
            MultipleContainer =
                from file in Files()
                where char.IsAsciiDigit(file.Key[^1])
                group file by WithoutNumber(file.Key) into series
                // 10 comes after 9.
                let inOrder = series.OrderBy(static file => file.Key.Length)
                select new MultipleObjectReference(series.Key, [.. inOrder.Select(static file => file.Reference)]),
        };

        IEnumerable<ObjectReference> Files()
        {
            foreach (var key in content.Keys<T>().Order(StringComparer.Ordinal))
                yield return new ObjectReference(key, new FileReference(ContentKey.Of<T>(key)));
        }
    }

    private static string WithoutNumber(string key) => key.AsSpan().TrimEnd("0123456789").TrimEnd("_-").ToString();
}
