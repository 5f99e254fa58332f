using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>Keeps for each level where the flag of its longest run stands.</summary>
public interface IMaxDistanceFlagStore
{
    void SaveFlagPosition(Vector3 position);

    bool TryGetFlagPosition(out Vector3 position);

    void DeleteSavedFlag();
}

/// <inheritdoc cref="IMaxDistanceFlagStore"/>
/// <param name="levels">Asked for late, since the levels themselves ask for all records.</param>
/// <param name="landscapes">A place of another landscape may lie in the air or below the ground of this one.</param>
public sealed class MaxDistanceFlagStore(Lazy<ILevelDatabaseProvider> levels, ILevelTerrainRequestProvider? landscapes = null)
    : IMaxDistanceFlagStore, ILevelRecord
{
    private string Key => KeyOf(levels.Value.GetCurrentSaveLevel(), levels.Value.GetCurrentSaveKey());

    private string Landscape => landscapes?.GetForeignLandscape() ?? "";

    public void SaveFlagPosition(Vector3 position) => SaveStore.Save(
        Key, new WhirlixMaxDistanceFlagSaveData { HasFlag = true, X = position.X, Y = position.Y, Z = position.Z, Landscape = Landscape });

    public bool TryGetFlagPosition(out Vector3 position)
    {
        var saved = SaveStore.LoadOrNew<WhirlixMaxDistanceFlagSaveData>(Key);
        position = new Vector3(saved.X, saved.Y, saved.Z);
        return saved.HasFlag && saved.Landscape == Landscape;
    }

    public void DeleteSavedFlag() => SaveStore.DeleteKey(Key);

    public void ClearLevel(int level, string key) => SaveStore.DeleteKey(KeyOf(level, key));

    private static string KeyOf(int level, string key) =>
        string.Create(CultureInfo.InvariantCulture, $"WhirlixMaxDistanceFlag_{level}_{key}");
}

[SavedRecord("WhirlixMaxDistanceFlag")]
public sealed record WhirlixMaxDistanceFlagSaveData
{
    public bool HasFlag { get; init; }

    public float X { get; init; }

    public float Y { get; init; }

    public float Z { get; init; }

    /// <summary>Empty for the level's own.</summary>
    public string Landscape { get; init; } = "";
}
