/*
 * Answers questions about packs from a catalogue that is fetched once and kept, and streams the
 * packs' files to the caller piece by piece. Both kinds of request go through Load, which checks
 * the address and renews the patience with each piece that comes. Forget drops the kept catalogue,
 * so that the next question fetches it again.
 */
using Engine.Content;
using Engine.Web;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>Packs on a web server, which needs to know nothing: beside them lies a catalogue, as <c>scripts/packs</c> writes it.</summary>
internal sealed class WebPacks(Uri address) : IPackSource
{
    private const int LargestCatalogue = 10_000_000;

    private PackCatalogue? catalogue;

    public bool IsRemote => true;

    public IEnumerable<string> Labels(Patience patience) => ReadCatalogue(patience).Packs.Keys;

    public IReadOnlyList<PackFile>? Find(string label, Patience patience) => ReadCatalogue(patience).Packs.GetValueOrDefault(label);

    public void Read(string label, string name, long from, Action<ReadOnlyMemory<byte>> take, Patience patience) =>
        Load($"{label}/{name}", from, take, patience);

    public void Forget() => catalogue = null;

    private PackCatalogue ReadCatalogue(Patience patience)
    {
        if (catalogue is { } known)
            return known;

        var text = new MemoryStream();
        Load(PackCatalogue.FileName, 0, Take, patience);
        var read = ContentJson.Read<PackCatalogue>(new ContentFile(PackCatalogue.FileName, address.Host), text.ToArray());
        // Kept only once no slip is found: after a failure the field is still null, and the next
        // call loads it anew.
        return read.FindSlip() is { } slip ? throw new ContentLoadException($"{PackCatalogue.FileName}: {slip}") : catalogue = read;

        void Take(ReadOnlyMemory<byte> bytes)
        {
            text.Write(bytes.Span);
            if (text.Length > LargestCatalogue)
                throw new ContentLoadException($"{PackCatalogue.FileName} has more than {LargestCatalogue} bytes.");
        }
    }

    private void Load(string path, long from, Action<ReadOnlyMemory<byte>> take, Patience patience)
    {
        // What it says is only as good as the way that it takes.
        if (!WebFiles.IsSafe(address))
            throw new ContentLoadException($"The server '{address.Authority}' is not asked: its address must begin with https.");

        // Without the slash at its end, the last part of the address would be replaced: "a/b.png"
        // beside "/packs" would become "/a/b.png", not "/packs/a/b.png".
        var folder = new Uri(address.AbsoluteUri.TrimEnd('/') + '/');
        // Each part is escaped by itself, so that slashes still divide folders while "#" or "?"
        // stays in the name: "a#1.png" becomes "a%231.png".
        var file = new Uri(folder, string.Join('/', path.Split('/').Select(Uri.EscapeDataString)));
        WebFiles.Read(file, from, Hear, patience.Token);

        void Hear(ReadOnlyMemory<byte> bytes)
        {
            // Comes first since it throws once the wait was given up, so that work left behind
            // hands nothing more to the caller.
            patience.Renew();
            take(bytes);
        }
    }
}
