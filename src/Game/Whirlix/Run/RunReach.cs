namespace Kestrun.Whirlix;

/// <summary>Knows where the land has broken off.</summary>
public interface IFirmGround
{
    /// <summary>Land, water or a bridge, however far down. A chasm has none.</summary>
    bool HasGroundBelow(Vector3 place);
}

/// <summary>
/// How far a run has come: to its farthest place that has land, a rail or a bridge below it. So this never falls, waits at the rim while somebody
/// flies over a chasm, and catches up where he lands.
/// </summary>
public sealed class RunReach(WhirlixController whirlix) : RunPart
{
    private IFirmGround? ground;

    public float Distance { get; private set; }

    public void Update()
    {
        if (whirlix.IsOnRail || ground?.HasGroundBelow(whirlix.Transform.Position) != false)
            Distance = MathF.Max(Distance, whirlix.DistanceSinceLaunch);
    }

    /// <summary>Finds the land of this run.</summary>
    public override void BeginRun(in RunStart run) => (ground, Distance) = (whirlix.World.FindFirst<IFirmGround>(), 0);
}
