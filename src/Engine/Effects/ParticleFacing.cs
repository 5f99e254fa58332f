using Engine.Graphics;

namespace Engine.Effects;

/// <summary>Where the flat side of a particle looks.</summary>
public enum ParticleFacing
{
    Camera,

    /// <summary>To the camera, drawn out along its way.</summary>
    Stretched,

    /// <summary>Anywhere: it tumbles through the air.</summary>
    Tumbling,

    /// <summary>To the camera, with its y axis up and along its way. It beats its wings once a turn.</summary>
    Winged,
}

/// <summary>A particle as its shader gets it: the middle, and where the x and y axis of the mesh lead.</summary>
internal readonly record struct ParticleInstance(Vector3 Position, Vector3 Right, Vector3 Up, Color32 Color)
{
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Instance, VertexFormat.Float3),
        new VertexElement(VertexSlot.Instance + 1, VertexFormat.Float3),
        new VertexElement(VertexSlot.Instance + 2, VertexFormat.Float3),
        new VertexElement(VertexSlot.Instance + 3, VertexFormat.Byte4));
}

/// <summary>Finds the axes of particles for one camera.</summary>
internal readonly struct ParticlePoser(ParticleFacing facing, float stretch, in Matrix4x4 cameraToWorld)
{
    private readonly Vector3 right = new(cameraToWorld.M11, cameraToWorld.M12, cameraToWorld.M13);
    private readonly Vector3 up = new(cameraToWorld.M21, cameraToWorld.M22, cameraToWorld.M23);
    private readonly Vector3 eye = cameraToWorld.Translation;

    public (Vector3 Right, Vector3 Up) Axes(in Particle particle, Vector3 position, Vector3 velocity, float size)
    {
        switch (facing)
        {
            case ParticleFacing.Tumbling:
                var rotation = Quaternion.CreateFromAxisAngle(particle.Axis, particle.Angle);
                return (Vector3.Transform(Vector3.UnitX, rotation) * size, Vector3.Transform(Vector3.UnitY, rotation) * size);

            case ParticleFacing.Stretched when Seen(velocity, position) is var way && way.LengthSquared() > 1e-6f:
                var along = Vector3.Normalize(way);
                return (Vector3.Cross(along, Vector3.Normalize(position - eye)) * size, (along * size) + (way * stretch));

            case ParticleFacing.Winged:
                var ahead = Seen(velocity.NormalizedOrZero() + (Vector3.UnitY * 1.2f), position).NormalizedOrZero();
                var aside = Vector3.Cross(ahead, Vector3.Normalize(position - eye));
                return (aside * (size * (0.78f + (0.22f * MathF.Sin(particle.Angle)))), ahead * size);

            default:
                var (sin, cos) = MathF.SinCos(particle.Angle);
                return (((right * cos) + (up * sin)) * size, ((up * cos) - (right * sin)) * size);
        }
    }

    /// <summary>The part of a movement that the eye can see.</summary>
    private Vector3 Seen(Vector3 velocity, Vector3 position) => velocity.ProjectOnPlane(position - eye);
}
