using Engine.Graphics;

namespace Engine.Effects;

/// <summary>
/// Particles that fill the air around whoever looks: rain, petals, blown sand. There are as many of them at every speed of the camera,
/// because what leaves the box around it comes in again on the other side.
/// </summary>
public sealed class ParticleVeil : Renderer
{
    /// <summary>Part of the box in which particles grow from nothing to their size, so that none pops up.</summary>
    private const float Margin = 0.15f;

    /// <summary>Nothing is drawn before the very lens, in metres.</summary>
    private const float Nearest = 0.8f;

    private readonly InstanceData<ParticleInstance> instances = new(ParticleInstance.Layout);
    private Particle[] particles = [];
    private RenderScene scene = null!;

    public ParticleVeil() => ShadowCasting = ShadowCasting.Off;

    /// <summary>In the whole box.</summary>
    public int Count { get; set; } = 200;

    /// <summary>Part of them that is there, 0 to 1.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>Of the box that is filled.</summary>
    public Vector3 Size { get; set; } = new(24, 12, 24);

    /// <summary>Middle of the box from the eye: up, and along the ground in the direction of view.</summary>
    public Vector2 Offset { get; set; } = new(0, 8);

    public Vector3 Velocity { get; set; }

    /// <summary>Metres that each swings aside on its way.</summary>
    public float Sway { get; set; }

    /// <summary>In metres.</summary>
    public FloatRange ParticleSize { get; set; } = 0.1f;

    /// <summary>Turned in a second.</summary>
    public FloatRange SpinDegrees { get; set; }

    /// <summary>Each takes one of them by chance.</summary>
    public ColorGradient Colors { get; set; } = ColorGradient.Fade(Color.White, Color.White);

    public ParticleFacing Facing { get; set; }

    /// <summary>For stretched ones: the seconds of their way that they cover.</summary>
    public float Stretch { get; set; } = 0.03f;

    public Mesh Mesh { get; set; } = ParticleMeshes.Quad;

    /// <summary>Around the camera, so it is always in view.</summary>
    public override Bounds Bounds => Bounds.FromCenter(Vector3.Zero, new Vector3(1e6f));

    protected internal override void Submit(DrawList draws)
    {
        var count = Math.Min(particles.Length, (int)(Count * Strength * scene.Pipeline.Particles));
        if (Material is not { } material || count <= 0)
            return;

        var (eye, time) = (draws.CameraToWorld.Translation, World.Clock.Time);
        var ahead = new Vector3(draws.CameraToWorld.M31, 0, draws.CameraToWorld.M33).NormalizedOrZero();
        var middle = eye + new Vector3(0, Offset.X, 0) + (ahead * Offset.Y);
        var poser = new ParticlePoser(Facing, Stretch, draws.CameraToWorld);
        var output = instances.Write(count);
        for (var i = 0; i < count; i++)
        {
            var particle = particles[i];
            // Their own time: each has another speed.
            var (age, phase) = (time * particle.Lifetime, particle.Angle);
            var place = new Vector3(
                Wrap(particle.Position.X, Velocity.X * age, middle.X, Size.X),
                Wrap(particle.Position.Y, Velocity.Y * age, middle.Y, Size.Y),
                Wrap(particle.Position.Z, Velocity.Z * age, middle.Z, Size.Z));
            var position = middle + (place * Size) + (particle.Axis * (Sway * MathF.Sin((float)((age * 1.7) + phase))));
            particle.Angle = Facing == ParticleFacing.Stretched ? 0 : phase + (float)(particle.Spin * time % MathF.Tau);
            var size = particle.Size * GrowthAt(place) * Numbers.Clamp01(Vector3.Distance(position, eye) - Nearest);
            var (right, up) = poser.Axes(particle, position, Velocity * particle.Lifetime, size);
            output[i] = new ParticleInstance(position, right, up, particle.Color);
        }

        draws.AddInstanced(Mesh, 0, material, instances, UsedOverrides);
    }

    protected override void OnCreated()
    {
        scene = RenderScene.Of(World);
        var random = World.NewRandom();
        particles = new Particle[Count];
        foreach (ref var particle in particles.AsSpan())
        {
            particle.Position = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle());
            particle.Axis = Vector3.Normalize(new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() + 0.01f));
            particle.Angle = random.NextSingle() * MathF.Tau;
            particle.Spin = float.DegreesToRadians(SpinDegrees.Pick(random));
            particle.Lifetime = 0.8f + (0.4f * random.NextSingle());
            particle.Size = ParticleSize.Pick(random);
            particle.Color = (Color32)Colors.At(random.NextSingle());
        }
    }

    /// <summary>Where it is in the box, -0.5 to 0.5.</summary>
    private static float Wrap(float start, double moved, float middle, float size)
    {
        var place = start + ((moved - middle) / size);
        return (float)(place - Math.Floor(place)) - 0.5f;
    }

    private static float GrowthAt(Vector3 place)
    {
        var toEdge = 0.5f - Vector3.Abs(place).Largest();
        return Numbers.Clamp01(toEdge / Margin);
    }
}
