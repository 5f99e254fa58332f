using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.Whirlix;
using UI.Animation.Currency;

namespace Environment.Collectables;

/// <summary>Lets what was taken fly into the whirlix or to its counter, where it ends in sparks.</summary>
internal sealed class WhirlixRunCollectMotion : Renderer, IFrameUpdate
{
    private const int CoinSparks = 2;
    private const int DiamondSplinters = 10;
    private const int DiamondStars = 3;

    private static readonly Vector3 Around = new(6);
    private static readonly Color CoinStar = Color.FromHex("FFE45C");
    private static readonly Color DiamondStar = Color.FromHex("FF8CEC");
    private static readonly Material Solid = EffectMaterials.Solid();

    private readonly List<Flight> flights = [];
    private readonly Dictionary<string, CollectableModel> models = [];
    private CounterWays ways = null!;
    private CollectableSettings settings = null!;
    private ParticleSystem sparks = null!;
    private ParticleSystem splinters = null!;
    private ParticleSystem stars = null!;

    public WhirlixRunCollectMotion() => ShadowCasting = ShadowCasting.Off;

    public override Bounds Bounds => flights.Count == 0 ? Bounds.Empty : Bounds.FromCenter(Transform.Position, Around);

    [Inject]
    public CurrencyUIRegistry? Counters { get; set; }

    /// <summary>Called for what the player gets only now.</summary>
    public required Action<Collectable> Arrived { get; init; }

    /// <summary>For what the player owns already.</summary>
    public void FlyToWhirlix(Collectable thing) => Begin(new Flight(thing));

    /// <summary>
    /// Sends it to its counter, if it belongs there. Should there be no way, it flies into the whirlix, but the player still gets it at the end.
    /// </summary>
    public bool TryFlyToCounter(Collectable thing)
    {
        CollectFlight usual = thing.IsDiamond ? settings.Diamond : settings.Coin;
        if ((thing.Target ?? usual.CollectTarget) != WhirlixRunCollectTarget.UiCurrency)
            return false;

        Begin(new Flight(thing) { IsOwed = true, Way = ways.Find(thing, Counters, usual) });
        return true;
    }

    /// <summary>Ends all flights. What hasn't arrived stands at its place again.</summary>
    public void Drop()
    {
        foreach (ref readonly var flight in CollectionsMarshal.AsSpan(flights))
        {
            if (flight.IsOwed)
                flight.Thing.IsCollected = false;
        }

        flights.Clear();
    }

    public void FrameUpdate()
    {
        if (flights.Count == 0)
            return;

        // Taken back or gone: there is nothing left to fly to.
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true } whirlix)
        {
            Drop();
            return;
        }

        Transform.Position = whirlix.Transform.Position + settings.CollectCompleteParticlePivotOffset;
        foreach (ref var flight in CollectionsMarshal.AsSpan(flights))
        {
            flight.Advance(World.Clock.Delta, Transform.Position, settings);
            if (flight.HasEnded)
                End(flight);
        }

        flights.RemoveAll(static flight => flight.HasEnded);
    }

    protected override void OnCreated()
    {
        settings = World.Settings<CollectableSettings>();
        ways = new CounterWays(World);
        sparks = AddSparks("Sparks", ParticleMeshes.Ball, new FloatRange(0.06f, 0.11f), "FFC21A", "FFF0A0");
        splinters = AddSparks("Splinters", ParticleMeshes.Splinter, new FloatRange(0.12f, 0.22f), "F03CCB", "FFB8F4");
        stars = Transform.AddBurst("Stars", new ParticleSystem
        {
            Material = EffectMaterials.Flat(),
            Mesh = ParticleMeshes.Star,
            MaxParticles = 10,
            Shape = new ParticleRing(0.9f, 0.2f, 0.6f),
            Lifetime = new FloatRange(0.25f, 0.45f),
            Speed = new FloatRange(2, 4),
            InheritedVelocity = 0.95f,
            Drag = 2,
            Size = new FloatRange(0.16f, 0.28f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0),
            SpinDegrees = new FloatRange(-300, 300),
        });
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Drop();
    }

    protected override void Submit(DrawList draws)
    {
        foreach (ref readonly var flight in CollectionsMarshal.AsSpan(flights))
            models[flight.Thing.Model].Submit(draws, PlaceOf(flight), flight.YawDegrees, flight.Scale);
    }

    private void Begin(Flight flight)
    {
        var thing = flight.Thing;
        if (!models.ContainsKey(thing.Model))
            models[thing.Model] = CollectableModel.LoadAll(World, [thing])[thing.Model];

        flights.Add(flight);
    }

    /// <summary>Asked for late, since the camera moves after the flight.</summary>
    private Vector3 PlaceOf(in Flight flight) => flight.Seen is { } seen ? ways.ToWorld(seen) : flight.Place;

    private void End(in Flight flight)
    {
        var place = PlaceOf(flight);
        var nearness = flight.Way?.Nearness ?? 1;
        if (flight.IsOwed)
            Arrived(flight.Thing);

        Burst(flight.Thing, place, settings.CollectCompleteParticleScaleMultiplier * nearness);
    }

    private void Burst(Collectable thing, Vector3 place, float scale)
    {
        Transform.LocalScale = new Vector3(scale);
        stars.StartColor = thing.IsDiamond ? DiamondStar : CoinStar;
        // Coins come in rows, so one for each is enough.
        stars.EmitAt(place, thing.IsDiamond ? DiamondStars : 1);
        if (thing.IsDiamond)
            splinters.EmitAt(place, DiamondSplinters);
        else
            sparks.EmitAt(place, CoinSparks);
    }

    private ParticleSystem AddSparks(string name, Mesh mesh, FloatRange size, string dark, string light) =>
        Transform.AddBurst(name, new ParticleSystem
        {
            Material = Solid,
            Mesh = mesh,
            Facing = ParticleFacing.Tumbling,
            MaxParticles = 24,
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

    private struct Flight(Collectable thing)
    {
        private Vector3? start;
        private float age;

        public Collectable Thing { get; } = thing;

        /// <summary>The player gets it when it arrives.</summary>
        public bool IsOwed { get; init; }

        /// <summary>Null for one into the whirlix.</summary>
        public CounterWay? Way { get; init; }

        /// <summary>In the world, for a flight into the whirlix.</summary>
        public Vector3 Place { get; private set; }

        /// <summary>On the screen, for a flight to a counter.</summary>
        public Vector3? Seen { get; private set; }

        public float YawDegrees { get; private set; }

        public float Scale { get; private set; }

        public bool HasEnded { get; private set; }

        /// <param name="target">It moves on, and the thing with it.</param>
        public void Advance(float delta, Vector3 target, CollectableSettings settings)
        {
            start ??= Thing.Place - target;
            age += delta;
            CollectFlight usual = Thing.IsDiamond ? settings.Diamond : settings.Coin;
            var (way, size, turn) = Thing.IsDiamond && Way is null ? Swell(settings.Diamond) : Shrink(usual);
            var rise = Thing.IsDiamond ? settings.Diamond.RiseHeight * MathF.Sin(MathF.PI * way) : 0;
            Place = target + Vector3.Lerp(start.Value, Vector3.Zero, way) + new Vector3(0, rise, 0);
            Seen = Way?.At(way);
            (Scale, YawDegrees) = (Thing.Scale * size, Thing.YawDegrees + turn);
        }

        private (float Way, float Size, float Turn) Shrink(CollectFlight flight)
        {
            HasEnded = age >= flight.CollectDuration;
            var t = Easing.At(flight.CollectEase, Numbers.Clamp01(age / flight.CollectDuration));
            return (t, 1 - t, flight.CollectRotationDegrees * t);
        }

        private (float Way, float Size, float Turn) Swell(DiamondFlight diamond)
        {
            var seconds = diamond.PulseDuration + diamond.ShrinkDuration;
            HasEnded = age >= seconds;
            var (swell, swollen) = (diamond.PulseDuration / seconds, diamond.PulseScaleMultiplier);
            if (age < diamond.PulseDuration)
            {
                var t = Easing.At(diamond.PulseEase, age / diamond.PulseDuration);
                return (t * swell, 1 + ((swollen - 1) * t), 0);
            }

            var rest = Easing.At(diamond.ShrinkEase, Numbers.Clamp01((age - diamond.PulseDuration) / diamond.ShrinkDuration));
            return (swell + ((1 - swell) * rest), swollen * (1 - rest), 0);
        }
    }
}
