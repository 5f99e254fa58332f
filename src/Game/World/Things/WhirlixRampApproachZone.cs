using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix;
using Scriptables;

namespace Environment.Props;

/// <summary>Lies before a ramp. Whoever comes through it touches nothing of the ramp but what he rides on, until he is clear of it.</summary>
public sealed class WhirlixRampApproachZone(RampPassage passage) : Component, ITriggerListener
{
    /// <summary>Four physics steps at 250 km/h.</summary>
    private const float Length = 6;

    /// <summary>Around both, for a whirlix with the widest parts.</summary>
    private const float Clearance = 1.5f;

    /// <param name="ramp">Its foot, from which it rises forwards.</param>
    /// <param name="surface">What is ridden on.</param>
    /// <param name="walls">What else of it is solid.</param>
    public static void AddTo(SceneObject ramp, MeshCollider surface, MeshCollider walls)
    {
        var bounds = walls.Mesh!.Bounds;
        var zone = new SceneObject("ApproachZone", ramp.Transform);
        zone.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0, bounds.Center.Y, -Length / 2), Size = bounds.Size with { Z = Length } });
        var room = bounds.Include(new Vector3(0, 0, -Length)).Expand(Clearance);
        zone.Add(new WhirlixRampApproachZone(zone.Add(new RampPassage(surface, walls, room) { Enabled = false })));
    }

    /// <summary>With the simple collider the whirlix always touches all of a ramp.</summary>
    public void TriggerEntered(Collider own, Collider other)
    {
        if (!other.IsTrigger && !World.Settings<GameSetttingsSO>().EnableSimpleSpinnerCollider
            && other.Body?.Object.Get<WhirlixController>() is { } whirlix && whirlix.Phase.IsMoving())
            passage.Begin(whirlix.Transform);
    }
}

/// <summary>Lets a whirlix through the walls of a ramp, and through all of it where it comes to the foot beside it. It runs only meanwhile.</summary>
/// <param name="surface">What is ridden on.</param>
/// <param name="walls">Like that solid at other times.</param>
/// <param name="room">Around the ramp and what lies before it, seen from the ramp.</param>
public sealed class RampPassage(MeshCollider surface, MeshCollider walls, Bounds room) : Component, IPhysicsStep
{
    private Transform? whirlix;

    public void Begin(Transform coming)
    {
        whirlix = coming;
        Enabled = true;
    }

    public void PhysicsStep()
    {
        var place = whirlix.Exists() ? walls.Transform.InverseTransformPoint(whirlix.Position) : Vector3.PositiveInfinity;
        if (!room.Contains(place))
            Enabled = false;
        else if (place.Z < 0)
            surface.Enabled = MathF.Abs(place.X) <= surface.Mesh!.Bounds.Extents.X;
    }

    protected override void OnEnabled() => walls.Enabled = false;

    protected override void OnDisabled() => surface.Enabled = walls.Enabled = true;
}
