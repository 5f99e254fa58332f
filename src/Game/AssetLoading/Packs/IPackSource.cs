namespace Game.AssetLoading;

/// <summary>
/// A place that packs come from. It may answer late or never, so it is only asked in a thread that can be left behind: see <see cref="Patience"/>.
/// </summary>
internal interface IPackSource
{
    /// <summary>Whether it is too far away to wait for.</summary>
    bool IsRemote { get; }

    IEnumerable<string> Labels(Patience patience);

    /// <summary>All files of a pack; null when there is no such pack.</summary>
    IReadOnlyList<PackFile>? Find(string label, Patience patience);

    /// <summary>Reads a file of a pack, from a place in it on.</summary>
    /// <param name="take">Gets one piece after another.</param>
    void Read(string label, string name, long from, Action<ReadOnlyMemory<byte>> take, Patience patience);

    /// <summary>Whatever it has said about packs may be outdated.</summary>
    void Forget();
}
