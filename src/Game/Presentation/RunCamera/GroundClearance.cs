using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Lifts the camera where the ground would come too close or swallow it.</summary>
internal sealed class GroundClearance(PhysicsWorld physics, WhirlixController whirlix, WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>Besides what the settings say, ground is looked for so far above and below the camera.</summary>
    private const float Reach = 50;

    /// <summary>A flying whirlix that passes a cliff doesn't send the camera up there.</summary>
    private const float CliffHeight = 10;

    /// <summary>Ground so far above the usual height of the camera is left behind.</summary>
    private const float HeldHeight = 1;

    /// <summary>The height of the last ground that was found. Over a gap the camera stays above it.</summary>
    private float? held;

    /// <summary>How high the camera usually is.</summary>
    private float UsualHeight => whirlix.Transform.Position.Y + handling.Offset.Y;

    public Vector3 Raise(Vector3 position) =>
        handling.EnableGroundClearance ? position with { Y = MathF.Max(position.Y, LowestAt(position)) } : position;

    /// <summary>Lifts it as high as another place asks for, too.</summary>
    public Vector3 Raise(Vector3 position, Vector3 other) =>
        handling.EnableGroundClearance ? Raise(position with { Y = MathF.Max(position.Y, LowestAt(other)) }) : position;

    /// <summary>How high the ground below a place is; off the land the place itself.</summary>
    public float GroundBelow(Vector3 place) =>
        physics.RayCast(place, -Vector3.UnitY, Reach, out var hit, Layers.GroundMask, ignored: whirlix.Body) ? hit.Position.Y : place.Y;

    /// <summary>How high the camera has to be at a place.</summary>
    private float LowestAt(Vector3 position)
    {
        var top = MathF.Max(position.Y, UsualHeight) + MathF.Max(handling.GroundClearanceProbeLiftMeters, 0) + Reach;
        var length = MathF.Max(handling.GroundClearanceProbeDistanceMeters + Reach, 2 * Reach);
        var layers = handling.GroundClearanceProbeLayers;
        if (physics.RayCast(position with { Y = top }, -Vector3.UnitY, length, out var hit, layers, ignored: whirlix.Body)
            && !(whirlix.IsAirborne && IsAbove(hit.Position.Y, CliffHeight)))
            held = hit.Position.Y;
        else if (held is { } last && IsAbove(last, HeldHeight))
            held = null;

        return (held ?? whirlix.Transform.Position.Y) + handling.MinGroundClearanceMeters;
    }

    private bool IsAbove(float ground, float metres) => ground > UsualHeight + metres;
}
