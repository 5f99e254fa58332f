using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Lifts the camera where the ground would come too close or swallow it.</summary>
internal sealed class GroundClearance(PhysicsWorld physics, WhirlixController whirlix, WhirlixOnboardCameraHandlingSO handling)
{
    private static readonly int GroundLayers = LayerMask.Of(Layers.Walkable, Layers.Environment);

    /// <summary>How far above and below the camera ground is looked for.</summary>
    private const float Reach = 50;

    /// <summary>A flying whirlix that passes a cliff doesn't send the camera up there.</summary>
    private const float CliffHeight = 10;

    public Vector3 Raise(Vector3 position)
    {
        if (!handling.EnableGroundClearance)
            return position;

        var whirlixHeight = whirlix.Transform.Position.Y;
        var top = MathF.Max(position.Y, whirlixHeight + handling.Offset.Y) + Reach;
        var isGround = physics.RayCast(position with { Y = top }, -Vector3.UnitY, 2 * Reach, out var hit, GroundLayers, ignored: whirlix.Body);
        var ground = isGround && !IsCliff(hit.Position.Y) ? hit.Position.Y : whirlixHeight;
        return position with { Y = MathF.Max(position.Y, ground + handling.MinGroundClearanceMeters) };
    }

    private bool IsCliff(float ground) =>
        whirlix.IsAirborne && ground > whirlix.Transform.Position.Y + handling.Offset.Y + CliffHeight;
}
