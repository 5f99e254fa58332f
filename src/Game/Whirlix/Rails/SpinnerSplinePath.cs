using Engine.Motion;
using Kestrun.Whirlix;

namespace Environment;

/// <summary>Lets whirlixes ride the spline on its object.</summary>
public sealed class SpinnerSplinePath : Component
{
    /// <summary>From the rail's line up to the highest place from which a whirlix can fall onto it, and aside.</summary>
    private const float Reach = 5;

    private List<SpinnerSplinePath> known = null!;

    public Spline Spline { get; private set; } = null!;

    /// <summary>The one that leads onto the rail; null without.</summary>
    public ISpeedRamp? Ramp { get; init; }

    /// <summary>Metres of the spline that lead through a mouth or up a ramp.</summary>
    public float RailStart { get; init; }

    /// <summary>Slower ones don't get onto it; null as for all rails.</summary>
    public float? MinSpeedKmh { get; init; }

    /// <summary>What one gains there in each second; null as on all rails.</summary>
    public float? AccelerationKmhPerSec { get; init; }

    /// <summary>Their upper ends.</summary>
    public IReadOnlyList<Vector3> Posts { get; init; } = [];

    /// <summary>Whatever is outside is on none of its places.</summary>
    public Bounds Surroundings { get; private set; }

    /// <summary>All of a world that are awake.</summary>
    public static IReadOnlyList<SpinnerSplinePath> AllIn(GameWorld world) => (world.Find<Registry>() ?? world.AddModule(new Registry())).Paths;

    protected override void OnCreated()
    {
        Spline = Object.Require<Spline>();
        known = (List<SpinnerSplinePath>)AllIn(World);
        Surroundings = Spline.Points.Aggregate(Bounds.Empty, (all, point) => all.Include(Transform.TransformPoint(point.Position))).Expand(Reach);
    }

    protected override void OnEnabled() => known.Add(this);

    protected override void OnDisabled() => known.Remove(this);

    private sealed class Registry
    {
        public List<SpinnerSplinePath> Paths { get; } = [];
    }
}
