using Engine.Content;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>
/// A box in which a run fails, such as a chasm or a swamp. Z and U are its middle. Bridges and rails lead over it, and whoever has reached the goal
/// may pass.
/// </summary>
public sealed record FailZone : CourseThing
{
    /// <summary>To both sides along the course.</summary>
    [From(0.5, to: CourseTile.Length / 2)]
    public required float HalfLength { get; init; }

    [From(0.5, to: CourseLand.LandWidth)]
    public required float HalfWidth { get; init; }

    /// <summary>From <see cref="CourseThing.Lift"/> above the ground downwards.</summary>
    [From(0.5, to: 200)]
    public float Height { get; init; } = 4;

    /// <summary>Whoever comes so near to the box fails, too.</summary>
    [From(0, to: 20)]
    public float DetectionPaddingMeters { get; init; } = 0.5f;

    /// <summary>The run counts as ended so far before the place where it failed.</summary>
    [From(0)]
    public float ShoreBackstepMeters { get; init; } = 0.5f;

    /// <summary>Otherwise the whirlix stops where the run fails.</summary>
    public bool CoastThroughOnFail { get; init; } = true;

    /// <summary>Speed that it loses on its way, a second.</summary>
    [From(0)]
    public float CoastDragBonus { get; init; } = 0.35f;

    /// <summary>Whether it sinks and breaks apart. Then it coasts in any case.</summary>
    public bool DisassembleOnFail { get; init; }

    /// <inheritdoc cref="Lake.UnderwaterDisassembly"/>
    public string UnderwaterDisassembly { get; init; } = WhirlixUnderwaterDisassemblySO.OfAllWater;

    public override void Build(SceneObject target, CourseLand land) =>
        target.Add(new FailBox(this, land, target.World.Get<SettingsStore>().Get<WhirlixUnderwaterDisassemblySO>(UnderwaterDisassembly)));
}

/// <summary>Fails whoever comes into its box, however fast.</summary>
internal sealed class FailBox(FailZone zone, CourseLand land, WhirlixUnderwaterDisassemblySO disassembly) : Component, IPhysicsStep
{
    private readonly Bounds box =
        new Bounds(new Vector3(-zone.HalfWidth, -zone.Height, -zone.HalfLength), new Vector3(zone.HalfWidth, 0, zone.HalfLength))
            .Expand(zone.DetectionPaddingMeters);

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { IsSpinning: true } whirlix)
            return;

        var (at, way) = (whirlix.Body.Position, whirlix.Velocity * Clock.FixedDelta);
        if (!Crosses(Local(at - way), Local(at)) || whirlix.IsOnRail || land.Bridges.Carry(at))
            return;

        var travel = whirlix.GetTravelDirection().Planar().NormalizedOrZero();
        whirlix.FailInZone(
            at - (travel * zone.ShoreBackstepMeters),
            travel,
            zone.DisassembleOnFail
                ? new RunFail(Transform.Position.Y, CoastThrough: true, zone.CoastDragBonus, disassembly)
                : new RunFail(SurfaceHeight: null, zone.CoastThroughOnFail, zone.CoastDragBonus));
    }

    private Vector3 Local(Vector3 place) => Vector3.Transform(place - Transform.Position, Quaternion.Conjugate(Transform.Rotation));

    /// <summary>Whether any part of a way lies within the box.</summary>
    private bool Crosses(Vector3 from, Vector3 to)
    {
        var (enter, leave) = (0f, 1f);
        for (var axis = 0; axis < 3; axis++)
        {
            var (start, way) = (from[axis], to[axis] - from[axis]);
            if (MathF.Abs(way) < 1e-6f)
            {
                if (start < box.Min[axis] || start > box.Max[axis])
                    return false;

                continue;
            }

            var (one, other) = ((box.Min[axis] - start) / way, (box.Max[axis] - start) / way);
            (enter, leave) = (MathF.Max(enter, MathF.Min(one, other)), MathF.Min(leave, MathF.Max(one, other)));
        }

        return enter <= leave;
    }
}
