using Game.World.Courses;

namespace Game.World;

/// <summary>
/// A place for one tile of a level. The tile is computed in another thread before it is needed. Its land then stands at once; what
/// stands on it comes and goes a few things at a time.
/// </summary>
public sealed class LevelSegmentBundle
{
    /// <summary>Far apart, so that no two parts have the same chance.</summary>
    private const int SeedsPerTile = 1_000_000;
    private const int SeedsPerPart = 100;

    private readonly int index;
    private readonly CourseTiles tiles;
    private readonly List<SceneObject> parts = [];
    private Task<StandingTile>? tile;

    internal LevelSegmentBundle(int index, CourseTiles tiles) => (this.index, this.tiles) = (index, tiles);

    /// <summary>The tile's object; null while there is none.</summary>
    public SceneObject? Primary { get; private set; }

    public bool IsActive => Primary is { IsActiveSelf: true };

    /// <summary>Whether the tile is being computed, or has been.</summary>
    public bool HasBegun => tile is not null;

    /// <summary>Whether it can be shown without waiting for it.</summary>
    public bool IsReady => tile is { IsCompletedSuccessfully: true };

    /// <summary>Lets the tile be computed, if that hasn't begun yet.</summary>
    public Task Begin() => tile ??= Prepare(tiles.Begin(index));

    /// <summary>
    /// Shows the land. A tile that is late is waited for: if it came whenever it is done, each run would be another one.
    /// </summary>
    public void Wake(Transform terrain)
    {
        Begin();
        Primary ??= Activate(tile!.GetAwaiter().GetResult(), terrain);
        Primary.IsActiveSelf = true;
    }

    public void Sleep()
    {
        if (Primary is not null)
            Primary.IsActiveSelf = false;
    }

    /// <summary>Plants anew what grows around a place. A tile that is still computed will know it by itself.</summary>
    internal void PlantAnew(Vector2 place, float radius)
    {
        if (IsReady)
            tile!.Result.PlantAnew(place, radius, Primary);
    }

    /// <summary>Makes things on the tile, the nearest first.</summary>
    /// <returns>How many.</returns>
    public int Fill(int most)
    {
        var (before, all) = (parts.Count, tile!.Result.Parts);
        while (parts.Count < all.Count && parts.Count - before < most)
        {
            var part = all[parts.Count];
            parts.Add(Primary!.World.Seeded((SeedsPerTile * (index + 1)) + (SeedsPerPart * parts.Count), () => part.PutOn(Primary)));
        }

        return parts.Count - before;
    }

    /// <summary>Takes things away again, and the tile itself after the last of them.</summary>
    /// <returns>How many.</returns>
    public int Clear(int most)
    {
        var before = parts.Count;
        while (parts.Count > 0 && before - parts.Count < most)
        {
            parts[^1].DestroyNow();
            parts.RemoveAt(parts.Count - 1);
        }

        if (parts.Count == 0 && before < most)
        {
            Primary?.DestroyNow();
            (Primary, tile) = (null, null);
            tiles.LetGo(index);
        }

        return before - parts.Count;
    }

    /// <summary>In the thread that computes the tile, unless it is there already.</summary>
    private static async Task<StandingTile> Prepare(Task<CourseTile> computing) => new(await computing.ConfigureAwait(false));

    private static SceneObject Activate(StandingTile tile, Transform terrain)
    {
        PerformanceMarker.Begin("Boot/Segment/ActivatePipeline");
        var land = tile.Instantiate(terrain);
        PerformanceMarker.End();
        return land;
    }
}
