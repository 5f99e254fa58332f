using System.Text.Json.Serialization;
using Game.World.Things;
using Kestrun.Whirlix;
using Scriptables;

namespace Environment.Props;

/// <summary>Remembers for each level which coins and diamonds the player has taken.</summary>
public sealed class CollectedCollectablesPersistence(Lazy<ILevelDatabaseProvider> levels, ILevelTerrainRequestProvider? landscapes = null)
    : GoneThings<CollectedCollectablesSaveData>("CollectedCollectables", levels, landscapes)
{
    public bool IsCollected(string id) => IsGone(id);

    public void MarkCollected(string id) => MarkGone(id);

    /// <summary>All on the current level.</summary>
    public IReadOnlyList<string> GetCollectedIds() => GetGoneIds();
}

/// <summary>Remembers for each level which crates are broken for good.</summary>
public sealed class BrokenCratesPersistence(Lazy<ILevelDatabaseProvider> levels, ILevelTerrainRequestProvider? landscapes = null)
    : GoneThings<BrokenCratesSaveData>("BrokenCrates", levels, landscapes)
{
    public bool IsBroken(string id) => IsGone(id);

    public void MarkBroken(string id) => MarkGone(id);

    /// <summary>All on the current level.</summary>
    public IReadOnlyList<string> GetBrokenIds() => GetGoneIds();
}

/// <summary>Remembers for each level which cones were knocked over.</summary>
public sealed class RemovedTrafficConesPersistence(Lazy<ILevelDatabaseProvider> levels, ILevelTerrainRequestProvider? landscapes = null)
    : GoneThings<RemovedTrafficConesSaveData>("RemovedTrafficCones", levels, landscapes)
{
    public bool IsRemoved(string id) => IsGone(id);

    public void MarkRemoved(string id) => MarkGone(id);

    /// <summary>All on the current level.</summary>
    public IReadOnlyList<string> GetRemovedIds() => GetGoneIds();
}

/// <summary>
/// Things of a kind that are gone from a level until its record is cleared, by their <see cref="CourseThing.Id"/>. A change is saved like a
/// coin of the wallet, so both reach the disk together: see <see cref="SaveStore.ChangeTogether"/>.
/// </summary>
/// <param name="name">Begins the keys under which it is saved.</param>
/// <param name="levels">Asked for late, since the levels themselves ask for all records.</param>
/// <param name="landscapes">Two landscapes on the same level both have a first coin.</param>
public abstract class GoneThings<TData>(string name, Lazy<ILevelDatabaseProvider> levels, ILevelTerrainRequestProvider? landscapes) : ILevelRecord
    where TData : class, IGoneThingsData, new()
{
    /// <summary>Stands between the name of another landscape and an id, which has none.</summary>
    private const char LandscapeEnd = '/';

    private readonly HashSet<string> gone = [];
    private string? key;
    private TData saved = new();

    public void ClearLevel(int level, string levelKey)
    {
        SaveStore.DeleteKey(KeyOf(level, levelKey));
        key = null;
    }

    public void ClearCurrentLevel() => ClearLevel(levels.Value.GetCurrentSaveLevel(), levels.Value.GetCurrentSaveKey());

    protected bool IsGone(string id)
    {
        Read();
        return gone.Contains(Here(id));
    }

    protected void MarkGone(string id)
    {
        Read();
        var here = Here(id);
        if (string.IsNullOrWhiteSpace(id) || !gone.Add(here))
            return;

        using var together = SaveStore.ChangeTogether();
        saved.Ids.Add(here);
        SaveStore.SaveGrowing(key!, saved);
    }

    /// <summary>In the order in which they went.</summary>
    protected IReadOnlyList<string> GetGoneIds()
    {
        Read();
        var here = Here("");
        return [.. saved.Ids.Where(id => id.LastIndexOf(LandscapeEnd) + 1 == here.Length && id.StartsWith(here, StringComparison.Ordinal))
            .Select(id => id[here.Length..])];
    }

    private string Here(string id) => landscapes?.GetForeignLandscape() is { Length: > 0 } landscape ? $"{landscape}{LandscapeEnd}{id}" : id;

    private string KeyOf(int level, string levelKey) => string.Create(CultureInfo.InvariantCulture, $"{name}_{level}_{levelKey}");

    private void Read()
    {
        var current = KeyOf(levels.Value.GetCurrentSaveLevel(), levels.Value.GetCurrentSaveKey());
        // All saved data may have been deleted since.
        if (key == current && (gone.Count == 0 || SaveStore.HasKey(current)))
            return;

        saved = SaveStore.LoadOrNew<TData>(current);
        key = current;
        gone.Clear();
        gone.UnionWith(saved.Ids);
    }
}

public interface IGoneThingsData
{
    List<string> Ids { get; }
}

[SavedRecord("CollectedCollectables")]
public sealed record CollectedCollectablesSaveData : IGoneThingsData
{
    [JsonPropertyName("collectedIds")]
    public List<string> Ids { get; init; } = [];
}

[SavedRecord("BrokenCrates")]
public sealed record BrokenCratesSaveData : IGoneThingsData
{
    [JsonPropertyName("brokenIds")]
    public List<string> Ids { get; init; } = [];
}

[SavedRecord("RemovedTrafficCones")]
public sealed record RemovedTrafficConesSaveData : IGoneThingsData
{
    [JsonPropertyName("removedIds")]
    public List<string> Ids { get; init; } = [];
}
