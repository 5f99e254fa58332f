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

    /// <summary>Nothing is drawn nearer to the lens, in metres: there it would only flicker before what one looks at.</summary>
    private const float Nearest = 2.5f;

    /// <summary>The largest size for each metre from there, so that nothing hides the way.</summary>
    private const float LargestView = 0.06f;

    /// <summary>Width by height of the view that boxes are made for. In a wider one they are wider, and hold more.</summary>
    private const float UsualAspect = 9f / 16;

    private const float Widest = 3;

    /// <summary>Part of all particles that is growing or shrinking while their number changes.</summary>
    private const float Changing = 0.1f;

    /// <summary>Each flies in a box of its own, down to this part of the whole, so that the air is fullest near the eye.</summary>
    private const float SmallestBox = 0.35f;

    /// <summary>Seconds for which a picture sees what moves past the eye.</summary>
    private const float Exposure = 0.012f;

    /// <summary>A camera that moves on by more in a frame was put elsewhere.</summary>
    private const float LongestMove = 15;

    private readonly InstanceData<ParticleInstance> instances = new(ParticleInstance.Layout);
    private Particle[] particles = [];
    private RenderScene scene = null!;
    private (double Time, Vector3 Eye) last;
    private Vector3 eyeVelocity;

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

    /// <summary>0 is an even wind. With 1 it comes to rest between gusts, and hardly anything is in the air then.</summary>
    public float Gusts { get; set; }

    /// <summary>Radius of the circle that each flies on its way, in metres.</summary>
    public float Sway { get; set; }

    /// <summary>Times a second that each lights up and goes out. 0 leaves them as they are.</summary>
    public float Blinking { get; set; }

    /// <summary>In metres.</summary>
    public FloatRange ParticleSize { get; set; } = 0.1f;

    /// <summary>Turned in a second.</summary>
    public FloatRange SpinDegrees { get; set; }

    /// <summary>Each takes one of them by chance.</summary>
    public ColorGradient Colors { get; set; } = ColorGradient.Fade(Color.White, Color.White);

    public ParticleFacing Facing { get; set; }

    /// <summary>For stretched ones: the seconds of their own way that they cover. The way of the camera adds to that.</summary>
    public float Stretch { get; set; } = 0.03f;

    public Mesh Mesh { get; set; } = ParticleMeshes.Quad;

    /// <summary>Around the camera, so it is always in view.</summary>
    public override Bounds Bounds => Bounds.FromCenter(Vector3.Zero, new Vector3(1e6f));

    protected internal override void Submit(DrawList draws)
    {
        var (eye, time) = (draws.CameraToWorld.Translation, World.Clock.Time);
        var camera = scene.MainCamera.OrNull();
        FollowEye(camera?.Transform.Position ?? eye, time);
        var (blown, fullness) = WindAt(time);
        var width = camera is null ? 1 : WidthOf(camera);
        var wanted = Count * MathF.Sqrt(width) * Strength * scene.Pipeline.Particles * fullness;
        var count = Math.Min(particles.Length, (int)MathF.Ceiling(wanted));
        if (Material is not { } material || count <= 0)
            return;

        var ahead = new Vector3(draws.CameraToWorld.M31, 0, draws.CameraToWorld.M33).NormalizedOrZero();
        var whole = Size * new Vector3(width, 1, 1);
        var toMiddle = new Vector3(0, Offset.X, 0) + (ahead * Offset.Y);
        var poser = new ParticlePoser(Facing, 1, draws.CameraToWorld);
        instances.Write(0);
        for (var i = 0; i < count; i++)
        {
            var particle = particles[i];
            var reach = SmallestBox + ((1 - SmallestBox) * (i * 0.618034f % 1));
            var (box, middle) = (whole * reach, eye + (toMiddle * reach));
            // Their own time: each has another speed.
            var (age, phase) = (time * particle.Lifetime, particle.Angle);
            var place = new Vector3(
                Wrap(particle.Position.X, Velocity.X * blown * particle.Lifetime, middle.X, box.X),
                Wrap(particle.Position.Y, Velocity.Y * age, middle.Y, box.Y),
                Wrap(particle.Position.Z, Velocity.Z * blown * particle.Lifetime, middle.Z, box.Z));
            var center = middle + (place * box);
            // Most of the box lies beside the view.
            if (!draws.Frustum.Contains(center, Sway + 0.5f))
                continue;

            var (sin, cos) = MathF.SinCos((float)(((age * 1.7) + phase) % Math.Tau));
            var aside = Vector3.Cross(particle.Axis, Vector3.UnitY);
            var position = center + (((particle.Axis * sin) + (aside * cos)) * Sway);
            particle.Angle = Facing == ParticleFacing.Stretched ? 0 : phase + (float)(particle.Spin * time % Math.Tau);
            var largest = MathF.Max(0, Vector3.Distance(position, eye) - Nearest) * LargestView;
            var size = MathF.Min(particle.Size * reach, largest) * GrowthAt(place)
                * Numbers.Clamp01((wanted - i) / (Count * Changing)) * LightAt(age, phase);
            var way = Facing == ParticleFacing.Stretched
                ? ((Velocity * (particle.Lifetime * Stretch)) - (eyeVelocity * Exposure)) * (size / (particle.Size * reach))
                : (particle.Axis * cos) - (aside * sin);
            var (right, up) = poser.Axes(particle, position, way, size);
            instances.Add(new ParticleInstance(position, right, up, particle.Color));
        }

        if (instances.Count > 0)
            draws.AddInstanced(Mesh, 0, material, instances, UsedOverrides);
    }

    protected override void OnCreated()
    {
        scene = RenderScene.Of(World);
        // Not the world's chance: what is in the air must change nothing else.
        var random = new Random(Count);
        particles = new Particle[(int)(Count * MathF.Sqrt(Widest))];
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

    private static float WidthOf(Camera camera)
    {
        var view = camera.ProjectionMatrix;
        return Math.Clamp(view.M22 / view.M11 / UsualAspect, 1, Widest);
    }

    private void FollowEye(Vector3 eye, double time)
    {
        if (time <= last.Time)
            return;

        var moved = eye - last.Eye;
        eyeVelocity = moved.Length() < LongestMove ? moved / (float)(time - last.Time) : Vector3.Zero;
        last = (time, eye);
    }

    /// <summary>For how many seconds of even wind it has blown, and how full the air is now.</summary>
    private (double Blown, float Fullness) WindAt(double time)
    {
        const double Slow = 0.53;
        const double Quick = 1.27;
        var strength = (0.6 * Math.Sin(Slow * time)) + (0.4 * Math.Sin(Quick * time));
        var ahead = (0.6 / Slow * (1 - Math.Cos(Slow * time))) + (0.4 / Quick * (1 - Math.Cos(Quick * time)));
        return (time + (Gusts * ahead), 1 - (Gusts * 0.5f * (1 - (float)strength)));
    }

    private float LightAt(double age, float phase) =>
        Blinking == 0 ? 1 : Numbers.Clamp01(0.3f + MathF.Sin((float)(((age * Blinking * Math.Tau) + (phase * 5)) % Math.Tau)));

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
