using Engine.Content;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.World;

/// <summary>
/// Keeps only the tiles around the whirlix awake, with all that stands on them. So long courses cost no more than short ones;
/// <see cref="LevelCourse"/> knows the ground of all tiles all the same.
/// </summary>
/// <param name="segments">The tiles in their order along the course.</param>
public sealed class LevelSegmentVisibilityController(IReadOnlyList<SceneObject> segments, float segmentLength) : Component, IFrameUpdate
{
    private GameSetttingsSO settings = null!;

    public IReadOnlyList<SceneObject> Segments => segments;

    public int SegmentsBehind { get; set; } = 1;

    public int SegmentsAhead { get; set; } = 2;

    public int IndexForZ(float z) => Math.Clamp((int)MathF.Floor(z / segmentLength), 0, segments.Count - 1);

    /// <summary>
    /// Wakes more tiles for a few frames. What they need is then made and drawn behind the loading screen, not during the first run.
    /// </summary>
    public async Task WarmLaunchWindowAsync(int ahead, int settleFrames, double longestSeconds, CancellationToken cancellation)
    {
        var (usual, end) = (SegmentsAhead, World.Clock.RealTime + longestSeconds);
        SegmentsAhead = ahead;
        try
        {
            var last = segments[Math.Min(ahead, segments.Count - 1)];
            await World.Tasks.Until(() => last.IsActiveSelf || World.Clock.RealTime >= end, cancellation);
            for (var i = 0; i < settleFrames; i++)
                await World.Tasks.NextFrame(cancellation);
        }
        finally
        {
            SegmentsAhead = usual;
        }
    }

    public void FrameUpdate()
    {
        var here = IndexForZ(CurrentWhirlix.Instance.Controller?.Transform.Position.Z ?? 0);
        var hasWoken = false;
        for (var i = 0; i < segments.Count; i++)
        {
            var isWanted = !settings.EnableLevelSegmentCulling || (i >= here - SegmentsBehind && i <= here + SegmentsAhead);
            if (segments[i].IsActiveSelf == isWanted)
                continue;

            // One in a frame is enough: the next tile is far away.
            if (isWanted && hasWoken && i != here)
                continue;

            segments[i].IsActiveSelf = isWanted;
            hasWoken |= isWanted;
        }
    }

    protected override void OnCreated() => settings = World.Get<SettingsStore>().Get<GameSetttingsSO>();
}
