/*
 * Keeps a ready set of particle systems for each burst key and fires it at a given pose. MakeAll
 * fills the store on creation and again whenever the settings change; SpawnAt then looks a set up
 * through BurstOf, which builds one on the spot if the key is new. The systems are reused from
 * burst to burst, and a level reload only wipes their particles.
 */
using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Lets light burst where a new part appears and where it snaps in.</summary>
public sealed class MilestoneParticleSpawner : Component
{
    /// <summary>
    /// By settings key. The count stands beside its system because it is handed to Emit at each
    /// burst.
    /// </summary>
    private readonly Dictionary<string, (IReadOnlyList<Vector3> Places, (ParticleSystem Particles, int Count)[] Systems)> bursts = [];
    private SettingsStore settings = null!;
    private UpgradePresentationCatalogSO catalog = null!;

    public void SpawnAt(Vector3 position, Quaternion rotation, UpgradeablePartSlotEntry part)
    {
        // A part without a burst of its own, null or empty, gets the catalog's default.
        var (places, systems) = BurstOf(part.PresentationParticle is { Length: > 0 } own ? own : catalog.DefaultMilestoneParticle);
        foreach (var place in places)
        {
            foreach (var (particles, count) in systems)
            {
                // The places share these systems, so each must be posed and emit before the next
                // place moves it. The place turns with the part: (1, 0, 0) under a half turn about
                // Y becomes (-1, 0, 0), so a part at (5, 0, 0) bursts at (4, 0, 0).
                particles.Transform.SetPose(position + Vector3.Transform(place, rotation), rotation);
                particles.Emit(count);
            }
        }
    }

    protected override void OnCreated()
    {
        settings = World.Get<SettingsStore>();
        catalog = settings.Get<UpgradePresentationCatalogSO>();
        settings.Changed += MakeAll;
        // Needs both settings and catalog, so it comes after they are set.
        MakeAll();
    }

    protected override void OnDestroyed() => settings.Changed -= MakeAll;

    protected override void OnEnabled() => GameEvents.ReloadLevelData += Clear;

    protected override void OnDisabled() => GameEvents.ReloadLevelData -= Clear;

    /// <summary>Made ahead, they cost nothing when they are first seen.</summary>
    private void MakeAll()
    {
        // Destroyed before the store is emptied, as the store holds the references by which they
        // are found.
        foreach (var (particles, _) in bursts.Values.SelectMany(static burst => burst.Systems))
            particles.Object.Destroy();

        bursts.Clear();
        // The default may also be among the keys; BurstOf then returns the set already made
        // instead of a second one.
        foreach (var burst in settings.Keys<MilestoneBurstSO>().Append(catalog.DefaultMilestoneParticle))
            BurstOf(burst);
    }

    /// <summary>Light of one level must not hang in the air of the next.</summary>
    private void Clear()
    {
        foreach (var (particles, _) in bursts.Values.SelectMany(static burst => burst.Systems))
            particles.Clear();
    }

    private (IReadOnlyList<Vector3> Places, (ParticleSystem Particles, int Count)[] Systems) BurstOf(string key)
    {
        if (!bursts.TryGetValue(key, out var burst))
        {
            var look = Read(key);
            // Stored under the key asked for, even when Read fell back to the standard look. A
            // missing burst thus warns once, not at every spawn, until MakeAll empties the store.
            burst = bursts[key] = (look.Places, Make(look));
        }

        return burst;
    }

    private MilestoneBurstSO Read(string key)
    {
        // An empty key gets the standard look without a warning; only a named burst that can't be
        // found is reported.
        if (key.Length > 0 && settings.Find<MilestoneBurstSO>(key) is { } burst)
            return burst;

        if (key.Length > 0)
            GameLog.Warning($"[Upgrades] There is no burst '{key}'; the standard one takes its place.");

        return new MilestoneBurstSO();
    }

    /// <summary>Each as likely, and hardly any mixture. White when there is none.</summary>
    private static ColorGradient OneOf(IReadOnlyList<Color> colors) => colors.Count == 0
        ? new ColorGradient((0, Color.White))
        : new ColorGradient([.. colors.SelectMany((color, i) => new[] { ((i + 0.05f) / colors.Count, color), ((i + 0.95f) / colors.Count, color) })]);

    /// <summary>
    /// One flash, then as many streaks and leaves as the look asks for. The standard look emits 1 +
    /// 36 + 22 = 59 particles per place, so a pair with two places emits 118.
    /// </summary>
    private (ParticleSystem Particles, int Count)[] Make(MilestoneBurstSO burst) =>
    [
        (Transform.AddBurst("Flash", new ParticleSystem
        {
            Material = EffectMaterials.Flash(),
            Lifetime = 0.24f,
            Speed = 0,
            Size = burst.FlashSize,
            StartColor = burst.FlashColor,
            SizeOverLife = new Curve(new CurveKey(0, 0.5f), new CurveKey(0.35f, 1)),
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.35f),
        }), 1),
        (Transform.AddBurst("Streaks", new ParticleSystem
        {
            Material = EffectMaterials.SoftDots(),
            Shape = new ParticleRing(0.7f, 0, 0.12f),
            Lifetime = new FloatRange(0.2f, 0.32f),
            Speed = new FloatRange(4, 6.5f),
            Drag = 4,
            Size = new FloatRange(0.06f, 0.1f),
            StartColors = OneOf(burst.StreakColors),
            Facing = ParticleFacing.Stretched,
            Stretch = 0.09f,
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.5f),
        }), burst.Streaks),
        // These also show against snow.
        (Transform.AddBurst("Leaves", new ParticleSystem
        {
            Material = EffectMaterials.Flat(),
            Mesh = ParticleMeshes.Leaf,
            Shape = new ParticleSphere(0.35f),
            Lifetime = new FloatRange(0.5f, 0.8f),
            Speed = new FloatRange(2.5f, 4.5f),
            Drag = 3,
            Gravity = 5,
            Facing = ParticleFacing.Tumbling,
            Size = new FloatRange(0.16f, 0.26f),
            SpinDegrees = new FloatRange(-600, 600),
            StartColors = OneOf(burst.LeafColors),
            SizeOverLife = new Curve(new CurveKey(0, 1), new CurveKey(0.7f, 1), new CurveKey(1, 0)),
        }), burst.Leaves),
    ];
}
