using Engine.Content;
using Engine.Platform;
using Game.World.Courses;
using Kestrun.Whirlix;
using Scriptables;
using Utilities;

namespace Game.World;

/// <summary>
/// Keeps only the tiles around the whirlix in the world, with all that stands on them, so that long courses cost no more than short ones.
/// <see cref="LevelCourse"/> knows the ground of all tiles all the same. It works in physics steps: then runs repeat, however fast
/// the machine is.
/// </summary>
public sealed class SegmentStreamController : Component, IPhysicsStep
{
    private static readonly LevelSegmentWindowPolicy DefaultPolicy = new();

    private GameSetttingsSO settings = null!;
    private LevelSegmentConfig level = new();
    private AsyncWhirlixBuilder? start;

    /// <summary>Up to this tile all are wanted before the first run, though nobody needs them yet.</summary>
    private int heldUntil;

    internal SegmentStreamController(CourseTiles tiles)
    {
        Tiles = tiles;
        Bundles = [.. Enumerable.Range(0, tiles.Count).Select(index => new LevelSegmentBundle(index, tiles))];
    }

    [Inject]
    public IWhirlixStatsProvider? Stats { get; set; }

    /// <summary>In their order along the course.</summary>
    public IReadOnlyList<LevelSegmentBundle> Bundles { get; }

    internal CourseTiles Tiles { get; }

    /// <summary>Instead of the whirlix.</summary>
    public Transform? Subject { get; set; }

    /// <summary>So far ahead one may see clearly, whatever the quality: no land may appear there.</summary>
    public float ClearMetresAhead { get; set; }

    private static bool IsInRun => CurrentWhirlix.Instance.Controller is { HasLaunched: true };

    private LevelSegmentWindowPolicy Policy => PolicyOf(World);

    private int SegmentsBehind => level.SegmentsBehind ?? Policy.SegmentsBehind;

    private int SegmentsAhead =>
        Math.Max(level.SegmentsAhead ?? Policy.SegmentsAhead, (int)MathF.Ceiling(ClearMetresAhead / CourseTile.Length));

    private float OpenBeforeGoal => level.LevelEndForceOpenBufferMeters ?? Policy.LevelEndForceOpenBufferMeters;

    private float StartZ => FinishLine.StartOf(start);

    /// <summary>By the quality that there is now.</summary>
    public static LevelSegmentWindowPolicy PolicyOf(GameWorld world) => world.Find<QualityController>()?.Preset.Segments ?? DefaultPolicy;

    public int IndexForZ(float z) => Math.Clamp((int)MathF.Floor(z / CourseTile.Length), 0, Bundles.Count - 1);

    /// <summary>
    /// Brings more tiles for the first run, so that it needn't wait for what that takes. They come whole, one a frame: behind the loading screen
    /// nobody minds long frames, but everybody minds waiting. Tiles that are late go on loading until the launch.
    /// </summary>
    /// <param name="segmentsAhead">Unless the quality allows fewer.</param>
    /// <param name="settleFrames">To wait in the end.</param>
    /// <param name="longestSeconds">0 waits for all tiles.</param>
    public async Task WarmLaunchWindowAsync(int segmentsAhead, int settleFrames, double longestSeconds, CancellationToken cancellation)
    {
        if (segmentsAhead == 0)
            return;

        PerformanceMarker.Begin("Boot/Segment/WarmLaunchWindow");
        try
        {
            var end = World.Clock.RealTime + longestSeconds;
            var first = IndexForZ(StartZ);
            var last = Math.Min(first + Math.Min(segmentsAhead, Policy.BootWarmupAhead), Bundles.Count - 1);
            var tiles = Task.WhenAll(Bundles.Take(first..(last + 1)).Select(bundle => bundle.Begin()));
            heldUntil = last;
            await World.Tasks.Until(() => tiles.IsCompleted || (longestSeconds > 0 && World.Clock.RealTime >= end), cancellation);
            if (!tiles.IsCompleted)
            {
                var waited = longestSeconds.ToString("F1", CultureInfo.InvariantCulture);
                GameLog.Warning(
                    $"[SegmentStreamController] Segment stream warmup soft-capped after {waited}s (hold remains; tick continues loading).");
            }

            for (var i = first; i <= last && this.Exists() && Bundles[i].IsReady; i++)
            {
                Bundles[i].Wake(Transform);
                if (Bundles[i].Fill(int.MaxValue) > 0)
                    await World.Tasks.NextFrame(cancellation);
            }

            for (var i = 0; i < settleFrames; i++)
                await World.Tasks.NextFrame(cancellation);

            GameLog.Info($"[SegmentStreamController] Boot segment window warmed (ahead={last - first}).");
        }
        finally
        {
            PerformanceMarker.End();
        }
    }

    /// <summary>Lets go at once of the tiles that are there only for the first run.</summary>
    public void CancelBootHold() => heldUntil = 0;

    public void PhysicsStep()
    {
        var z = (Subject ?? CurrentWhirlix.Instance.Controller?.Transform)?.Position.Z ?? StartZ;
        var (here, window, soon) = (IndexForZ(z), WindowAt(z), WindowAt(z + CourseTile.Length));
        heldUntil = heldUntil > window.Last ? heldUntil : 0;
        var (coming, going) = (Policy.MaxEnablesPerFrame, Policy.MaxEnablesPerFrame);
        for (var i = 0; i < Bundles.Count; i++)
        {
            if (i >= window.First && i <= window.Last)
                coming -= Show(Bundles[i], isNear: i <= here + 1, coming);
            else if (i > window.Last && i <= heldUntil)
                coming -= ShowEarly(Bundles[i], coming);
            else
                going -= Hide(Bundles[i], i, isNeededSoon: i >= window.First - 1 && i <= soon.Last, going);
        }
    }

    protected override void OnCreated()
    {
        settings = World.Settings<GameSetttingsSO>();
        level = Stats?.GetCurrentStats()?.SegmentStreamConfig ?? level;
        start = World.FindFirst<AsyncWhirlixBuilder>();
    }

    /// <summary>A level stands as soon as it is switched on.</summary>
    protected override void OnEnabled() => PhysicsStep();

    private (int First, int Last) WindowAt(float z)
    {
        var (here, end) = (IndexForZ(z), Bundles.Count - 1);
        if (!settings.EnableLevelSegmentCulling)
            return (0, end);

        var isNearGoal = CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var goal }
            && z >= StartZ + goal - OpenBeforeGoal;
        return (here - SegmentsBehind, isNearGoal ? end : Math.Min(here + SegmentsAhead, end));
    }

    /// <param name="isNear">What is near must be complete at once, as after a jump.</param>
    private int Show(LevelSegmentBundle bundle, bool isNear, int most)
    {
        if (!isNear && (most <= 0 || !IsDue(bundle)))
            return 0;

        if (bundle.IsActive || isNear)
        {
            bundle.Wake(Transform);
            return bundle.Fill(isNear ? int.MaxValue : most);
        }

        // Land is enough for one step.
        bundle.Wake(Transform);
        return most;
    }

    /// <summary>A run neither waits for such a tile, nor does it come then whenever it is done: it will be there when it is needed.</summary>
    private int ShowEarly(LevelSegmentBundle bundle, int most) =>
        bundle.IsActive || (IsDue(bundle) && !IsInRun) ? Show(bundle, isNear: false, most) : 0;

    /// <summary>
    /// A run needs each tile in its step, done or not. Between runs nobody waits for what is far: a finer picture asks for several tiles
    /// at once. With fixed frames all come in their step, so that things are always made in the same order.
    /// </summary>
    private bool IsDue(LevelSegmentBundle bundle) => bundle.Begin().IsCompleted || IsInRun || World.Clock.IsFixedFrame;

    private int Hide(LevelSegmentBundle bundle, int index, bool isNeededSoon, int most)
    {
        bundle.Sleep();
        if (isNeededSoon && !bundle.HasBegun)
            bundle.Begin().Forget("Computing a part of the level", World.Find<Application>() is { } application ? application.Fail : null);

        // Where all runs begin the tiles stay: the launcher takes the whirlix back there in one step.
        var fromStart = index - IndexForZ(StartZ);
        var isWhereRunsBegin = fromStart >= -SegmentsBehind && fromStart <= SegmentsAhead;
        return isNeededSoon || isWhereRunsBegin ? 0 : bundle.Clear(most);
    }
}
