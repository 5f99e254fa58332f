using System.Runtime.InteropServices;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.Whirlix;

namespace Environment.Collectables;

/// <summary>Lets what was taken fly into the whirlix, where it ends in sparks. The player owns it already.</summary>
internal sealed class WhirlixRunCollectMotion : Renderer, IFrameUpdate
{
    private const int CoinSparks = 8;
    private const int DiamondSplinters = 10;
    private const int Stars = 3;

    /// <summary>Where they end.</summary>
    private static readonly Vector3 Heart = new(0, 0.6f, 0);
    private static readonly Vector3 Around = new(6);
    private static readonly Color CoinStar = Color.FromHex("FFE45C");
    private static readonly Color DiamondStar = Color.FromHex("FF8CEC");
    private static readonly Material Solid = EffectMaterials.Solid();

    private readonly List<Flight> flights = [];
    private readonly Dictionary<string, CollectableModel> models = [];
    private ParticleSystem sparks = null!;
    private ParticleSystem splinters = null!;
    private ParticleSystem stars = null!;

    public WhirlixRunCollectMotion() => ShadowCasting = ShadowCasting.Off;

    public override Bounds Bounds => flights.Count == 0 ? Bounds.Empty : Bounds.FromCenter(Transform.Position, Around);

    public void Begin(Collectable thing)
    {
        if (!models.ContainsKey(thing.Model))
            models[thing.Model] = CollectableModel.LoadAll(World, [thing])[thing.Model];

        flights.Add(new Flight(thing));
    }

    public void FrameUpdate()
    {
        if (flights.Count == 0)
            return;

        // Taken back or gone: there is nothing left to fly to.
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true } whirlix)
        {
            flights.Clear();
            return;
        }

        Transform.Position = whirlix.Transform.Position + Heart;
        foreach (ref var flight in CollectionsMarshal.AsSpan(flights))
        {
            flight.Advance(World.Clock.Delta, Transform.Position);
            if (flight.HasEnded)
                Burst(flight.Thing);
        }

        flights.RemoveAll(static flight => flight.HasEnded);
    }

    protected override void OnCreated()
    {
        sparks = AddSparks("Sparks", ParticleMeshes.Ball, new FloatRange(0.09f, 0.17f), "FFC21A", "FFF0A0");
        splinters = AddSparks("Splinters", ParticleMeshes.Leaf, new FloatRange(0.14f, 0.26f), "F03CCB", "FFB8F4");
        stars = Transform.AddBurst("Stars", new ParticleSystem
        {
            Material = EffectMaterials.Flat(),
            Mesh = ParticleMeshes.Star,
            MaxParticles = 40,
            Shape = new ParticleRing(0.9f, 0.2f, 0.6f),
            Lifetime = new FloatRange(0.25f, 0.45f),
            Speed = new FloatRange(2, 4),
            InheritedVelocity = 0.95f,
            Drag = 2,
            Size = new FloatRange(0.2f, 0.38f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0),
            SpinDegrees = new FloatRange(-300, 300),
        });
    }

    protected override void Submit(DrawList draws)
    {
        foreach (ref readonly var flight in CollectionsMarshal.AsSpan(flights))
            models[flight.Thing.Model].Submit(draws, flight.Place, flight.YawDegrees, flight.Scale);
    }

    private void Burst(Collectable thing)
    {
        stars.StartColor = thing.IsDiamond ? DiamondStar : CoinStar;
        stars.Emit(Stars);
        if (thing.IsDiamond)
            splinters.Emit(DiamondSplinters);
        else
            sparks.Emit(CoinSparks);
    }

    private ParticleSystem AddSparks(string name, Mesh mesh, FloatRange size, string dark, string light) =>
        Transform.AddBurst(name, new ParticleSystem
        {
            Material = Solid,
            Mesh = mesh,
            Facing = ParticleFacing.Tumbling,
            MaxParticles = 120,
            Shape = new ParticleRing(0.5f, 0.3f, 0.4f),
            Lifetime = new FloatRange(0.25f, 0.45f),
            Speed = new FloatRange(2, 5),
            InheritedVelocity = 0.9f,
            Gravity = 7,
            Drag = 1.5f,
            Size = size,
            SpinDegrees = new FloatRange(-500, 500),
            SizeOverLife = Curve.Linear(0, 1, 1, 0.2f),
            StartColors = ColorGradient.Fade(Color.FromHex(dark), Color.FromHex(light)),
        });

    /// <summary>A coin turns and shrinks on its way, a diamond swells first.</summary>
    private struct Flight(Collectable thing)
    {
        private const float CoinSeconds = 0.3f;
        private const float CoinTurnDegrees = 270;
        private const float SwellSeconds = 0.12f;
        private const float ShrinkSeconds = 0.23f;
        private const float Swollen = 1.25f;

        private Vector3? start;
        private float age;

        public Collectable Thing { get; } = thing;

        public Vector3 Place { get; private set; }

        public float YawDegrees { get; private set; }

        public float Scale { get; private set; }

        public readonly bool HasEnded => age >= (Thing.IsDiamond ? SwellSeconds + ShrinkSeconds : CoinSeconds);

        /// <param name="target">It moves on, and the thing with it.</param>
        public void Advance(float delta, Vector3 target)
        {
            start ??= Thing.Place - target;
            age += delta;
            var (way, size, turn) = Thing.IsDiamond ? Diamond() : Coin();
            Place = target + Vector3.Lerp(start.Value, Vector3.Zero, way);
            (Scale, YawDegrees) = (Thing.Scale * size, Thing.YawDegrees + turn);
        }

        private readonly (float Way, float Size, float Turn) Coin()
        {
            var t = Easing.At(Ease.InQuad, Numbers.Clamp01(age / CoinSeconds));
            return (t, 1 - t, CoinTurnDegrees * t);
        }

        private readonly (float Way, float Size, float Turn) Diamond()
        {
            const float swell = SwellSeconds / (SwellSeconds + ShrinkSeconds);
            if (age < SwellSeconds)
            {
                var t = Easing.At(Ease.OutBack, age / SwellSeconds);
                return (t * swell, 1 + ((Swollen - 1) * t), 0);
            }

            var rest = Easing.At(Ease.InQuad, Numbers.Clamp01((age - SwellSeconds) / ShrinkSeconds));
            return (swell + ((1 - swell) * rest), Swollen * (1 - rest), 0);
        }
    }
}
