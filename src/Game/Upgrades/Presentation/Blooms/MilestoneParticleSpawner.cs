using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Lets light burst where a new part appears and where it snaps in.</summary>
public sealed class MilestoneParticleSpawner : Component
{
    private readonly Dictionary<string, (ParticleSystem System, int Count)[]> bursts = [];
    private UpgradePresentationCatalogSO catalog = null!;

    public void SpawnAt(Vector3 position, Quaternion rotation, UpgradeablePartSlotEntry part)
    {
        foreach (var (system, count) in BurstOf(part.PresentationParticle is { Length: > 0 } own ? own : catalog.DefaultMilestoneParticle))
        {
            system.Transform.SetPose(position, rotation);
            system.Emit(count);
        }
    }

    protected override void OnCreated()
    {
        catalog = World.Get<SettingsStore>().Get<UpgradePresentationCatalogSO>();
        // Made ahead, it costs nothing when it is first seen.
        BurstOf(catalog.DefaultMilestoneParticle);
    }

    protected override void OnEnabled() => GameEvents.ReloadLevelData += Clear;

    protected override void OnDisabled() => GameEvents.ReloadLevelData -= Clear;

    /// <summary>Light of one level must not hang in the air of the next.</summary>
    private void Clear()
    {
        foreach (var (system, _) in bursts.Values.SelectMany(static burst => burst))
            system.Clear();
    }

    private (ParticleSystem System, int Count)[] BurstOf(string key) =>
        bursts.TryGetValue(key, out var burst) ? burst : bursts[key] = Make(Read(key));

    private MilestoneBurstSO Read(string key)
    {
        if (key.Length > 0 && World.Get<SettingsStore>().Find<MilestoneBurstSO>(key) is { } burst)
            return burst;

        if (key.Length > 0)
            GameLog.Warning($"[Upgrades] There is no burst '{key}'; the standard one takes its place.");

        return new MilestoneBurstSO();
    }

    /// <summary>Each as likely, and hardly any mixture.</summary>
    private static ColorGradient OneOf(IReadOnlyList<Color> colors) =>
        new([.. colors.SelectMany((color, i) => new[] { ((i + 0.05f) / colors.Count, color), ((i + 0.95f) / colors.Count, color) })]);

    private (ParticleSystem System, int Count)[] Make(MilestoneBurstSO burst) =>
    [
        (Transform.AddBurst("Glow", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Lifetime = 0.24f,
            Speed = 0,
            Size = burst.GlowSize,
            StartColor = burst.GlowColor with { A = 0.75f },
            SizeOverLife = new Curve(new CurveKey(0, 0.5f), new CurveKey(0.35f, 1), new CurveKey(1, 1.2f)),
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0),
        }), 1),
        (Transform.AddBurst("Streaks", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Shape = new ParticleRing(0.7f, 0, 0.12f),
            Lifetime = new FloatRange(0.2f, 0.32f),
            Speed = new FloatRange(4, 6.5f),
            Drag = 4,
            Size = 0.05f,
            StartColor = burst.StreakColor,
            Facing = ParticleFacing.Stretched,
            Stretch = 0.09f,
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.5f),
        }), burst.Streaks),
        // These also show against snow.
        (Transform.AddBurst("Leaves", new ParticleSystem
        {
            Material = EffectMaterials.Solid(),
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
