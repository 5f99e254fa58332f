using Engine.Graphics;
using Engine.Motion;

namespace Engine.Effects;

/// <summary>Some particles at once, so many seconds after the start of each round.</summary>
public readonly record struct ParticleBurst(float Time, FloatRange Count);

/// <summary>
/// Many small things that fly off from an object: dust, clippings, sparks. All of them are drawn at once. The defaults
/// are white dots that rise for a second.
/// </summary>
public sealed class ParticleSystem : Renderer, ILateUpdate
{
    /// <summary>A <see cref="LargestView"/> for solid bits that may fly at the camera.</summary>
    public const float SmallView = 0.05f;

    private static readonly Material DefaultMaterial = EffectMaterials.SoftDots();

    private readonly ParticlePool pool = new();
    private readonly ParticleClock clock = new();
    private readonly List<ParticleSystem> family = [];
    private readonly InstanceData<ParticleInstance> instances = new(ParticleInstance.Layout);
    private RenderScene? scene;
    private Vector3 lastPosition;
    private Vector3 ownVelocity;
    private Bounds bounds = Bounds.Empty;

    public ParticleSystem()
    {
        Material = DefaultMaterial;
        ShadowCasting = ShadowCasting.Off;
    }

    public bool PlaysOnActivation { get; set; } = true;

    public bool IsLooping { get; set; } = true;

    /// <summary>Seconds of one round. Without looping nothing new comes after it.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>Off, only <see cref="Emit"/> and <see cref="EmitAt"/> make particles.</summary>
    public bool IsEmitting { get; set; } = true;

    /// <summary>New ones a second.</summary>
    public float RateOverTime { get; set; } = 10;

    /// <summary>New ones a metre that the object moves.</summary>
    public float RateOverDistance { get; set; }

    public IReadOnlyList<ParticleBurst> Bursts { get; set; } = [];

    /// <summary>Nothing new comes while so many live.</summary>
    public int MaxParticles { get; set; } = 1000;

    /// <summary>Goes on while game time stands still.</summary>
    public bool UsesUnscaledTime { get; set; }

    public ParticleShape Shape { get; set; } = ParticleShape.Point;

    /// <summary>In seconds.</summary>
    public FloatRange Lifetime { get; set; } = 1;

    /// <summary>In metres a second.</summary>
    public FloatRange Speed { get; set; } = 1;

    /// <summary>Share of the object's own velocity that particles take along, 0 to 1.</summary>
    public float InheritedVelocity { get; set; }

    /// <summary>In metres.</summary>
    public FloatRange Size { get; set; } = 0.1f;

    /// <summary>The largest size for each metre from the eye, so that what flies past the lens doesn't hide the picture.</summary>
    public float LargestView { get; set; } = float.MaxValue;

    /// <summary>Turned in a second.</summary>
    public FloatRange SpinDegrees { get; set; }

    public Color StartColor { get; set; } = Color.White;

    /// <summary>When set, each particle takes one of its colours by chance, as a factor on <see cref="StartColor"/>.</summary>
    public ColorGradient? StartColors { get; set; }

    /// <summary>Downwards, in metres a second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>Share of the speed that air takes away, a second.</summary>
    public float Drag { get; set; }

    /// <summary>Factor on the size over the life, 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>Factor on the colour over the life.</summary>
    public ColorGradient? ColorOverLife { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>For stretched ones: the seconds of their way that they cover.</summary>
    public float Stretch { get; set; } = 0.03f;

    /// <summary>For stretched ones: their way is what an eye sees that moves along with the object, not one that stands still.</summary>
    public bool IsSeenFromObject { get; set; }

    public Mesh Mesh { get; set; } = ParticleMeshes.Quad;

    /// <summary>True from the start until the last particle is gone.</summary>
    public bool IsPlaying => clock.IsRunning || pool.Count > 0;

    /// <summary>Of those that live.</summary>
    public int Count => pool.Count;

    /// <summary>Of the particles that the settings ask for.</summary>
    internal float Share => (scene ??= RenderScene.Of(World)).Pipeline.Particles;

    public override Bounds Bounds => bounds;

    private Random Random => field ??= World.NewRandom();

    /// <summary>Starts a new round, or lets the one under way go on.</summary>
    public void Play(bool withChildren = true)
    {
        foreach (var system in Family(withChildren))
        {
            if (!system.clock.IsRunning)
                system.lastPosition = system.Transform.Position;

            system.clock.Start();
        }
    }

    /// <summary>Makes nothing new; what flies ends its life unless it is cleared.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        foreach (var system in Family(withChildren))
        {
            system.clock.Stop();
            if (clear)
                system.RemoveAll();
        }
    }

    public void Clear(bool withChildren = true)
    {
        foreach (var system in Family(withChildren))
            system.RemoveAll();
    }

    public void Emit(int count) => Emit(count, Transform.Position, ownVelocity * InheritedVelocity);

    /// <summary>Makes particles as if the object stood at this place in the world.</summary>
    public void EmitAt(Vector3 position, int count = 1) => EmitAt(position, count, ownVelocity * InheritedVelocity);

    /// <summary>The same, for one system that serves many things: these particles also move along with something.</summary>
    public void EmitAt(Vector3 position, int count, Vector3 velocity) => Emit(count, position, velocity);

    public void LateUpdate()
    {
        var (delta, position) = (UsesUnscaledTime ? World.Clock.UnscaledDelta : World.Clock.Delta, Transform.Position);
        if (delta > 0)
            ownVelocity = (position - lastPosition) / delta;

        if (IsEmitting)
        {
            var count = clock.Advance(this, delta, Vector3.Distance(position, lastPosition), Random);
            for (var i = 0; i < count; i++)
                Emit(1, Vector3.Lerp(lastPosition, position, (i + 1f) / count), ownVelocity * InheritedVelocity);
        }

        lastPosition = position;
        if (pool.Count > 0)
            Advance(delta);
    }

    protected internal override void Submit(DrawList draws)
    {
        if (Material is not { } material || pool.Count == 0)
            return;

        var living = pool.Living;
        var output = instances.Write(living.Length);
        var poser = new ParticlePoser(Facing, Stretch, draws.CameraToWorld);
        var eye = draws.CameraToWorld.Translation;
        var eyeVelocity = IsSeenFromObject ? ownVelocity : Vector3.Zero;
        for (var i = 0; i < living.Length; i++)
        {
            ref readonly var particle = ref living[i];
            var life = particle.Age / particle.Lifetime;
            var size = MathF.Min(particle.Size * (SizeOverLife?.At(life) ?? 1), LargestView * Vector3.Distance(particle.Position, eye));
            var (right, up) = poser.Axes(particle, particle.Position, particle.Velocity - eyeVelocity, size);
            var color = ColorOverLife is null ? particle.Color : (Color32)(particle.Color * ColorOverLife.At(life));
            output[i] = new ParticleInstance(particle.Position, right, up, color);
        }

        draws.AddInstanced(Mesh, 0, material, instances, UsedOverrides);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysOnActivation)
            Play(withChildren: false);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Stop(withChildren: false, clear: true);
    }

    private void Advance(float delta)
    {
        bounds = pool.Advance(delta, new Vector3(0, -Gravity, 0), Drag);
        bounds = bounds.IsEmpty ? bounds : bounds.Expand(Size.Max + (Stretch * Speed.Max));
    }

    private void RemoveAll()
    {
        pool.Clear();
        bounds = Bounds.Empty;
    }

    private void Emit(int count, Vector3 origin, Vector3 along)
    {
        var (scale, rotation) = (Transform.LossyScale.X, Transform.Rotation);
        for (var i = 0; i < count && pool.Count < MaxParticles; i++)
        {
            var (offset, direction) = Shape.Pick(Random);
            var particle = new Particle
            {
                Position = origin + (Vector3.Transform(offset, rotation) * scale),
                Velocity = (Vector3.Transform(direction, rotation) * (Speed.Pick(Random) * scale)) + along,
                Axis = Vector3.Normalize(new Vector3(Random.NextSingle() - 0.5f, Random.NextSingle() - 0.5f, Random.NextSingle() + 0.01f)),
                Angle = Facing == ParticleFacing.Stretched ? 0 : Random.NextSingle() * MathF.Tau,
                Spin = float.DegreesToRadians(SpinDegrees.Pick(Random)),
                Lifetime = MathF.Max(Lifetime.Pick(Random), 1e-3f),
                Size = Size.Pick(Random) * scale,
                Color = (Color32)(StartColor * (StartColors?.At(Random.NextSingle()) ?? Color.White)),
            };
            pool.Add(particle);
            bounds = bounds.Include(particle.Position);
        }
    }

    private List<ParticleSystem> Family(bool withChildren)
    {
        family.Clear();
        if (withChildren)
            Object.CollectInChildren(family, includeInactive: true);
        else
            family.Add(this);

        return family;
    }
}
