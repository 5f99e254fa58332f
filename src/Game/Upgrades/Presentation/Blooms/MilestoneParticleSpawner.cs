using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Lets light burst where a new part appears and where it snaps in.</summary>
internal static class MilestoneParticleSpawner
{
    private const float Seconds = 1;

    public static void SpawnAt(GameWorld world, Vector3 position, Quaternion rotation)
    {
        var burst = new SceneObject("Milestone Burst", world.Scenes.Active);
        burst.Transform.SetPose(position, rotation);
        // A glow that swells and is gone in a blink.
        Play(burst, new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Bursts = [new ParticleBurst(0, 1)],
            Lifetime = 0.24f,
            Speed = 0,
            Size = 1.9f,
            StartColor = Color.FromHex("FFE2A0") with { A = 0.75f },
            SizeOverLife = new Curve(new CurveKey(0, 0.5f), new CurveKey(0.35f, 1), new CurveKey(1, 1.2f)),
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0),
        });
        // Streaks run outwards in the plane of the part.
        Play(burst, new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Bursts = [new ParticleBurst(0, 36)],
            Shape = new ParticleRing(0.7f, 0, 0.12f),
            Lifetime = new FloatRange(0.2f, 0.32f),
            Speed = new FloatRange(4, 6.5f),
            Drag = 4,
            Size = 0.05f,
            StartColor = Color.FromHex("FFF6E2"),
            Facing = ParticleFacing.Stretched,
            Stretch = 0.09f,
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.5f),
        });
        // These also show against snow.
        Play(burst, new ParticleSystem
        {
            Material = EffectMaterials.Solid(),
            Mesh = ParticleMeshes.Leaf,
            Bursts = [new ParticleBurst(0, 22)],
            Shape = new ParticleSphere(0.35f),
            Lifetime = new FloatRange(0.5f, 0.8f),
            Speed = new FloatRange(2.5f, 4.5f),
            Drag = 3,
            Gravity = 5,
            Facing = ParticleFacing.Tumbling,
            Size = new FloatRange(0.16f, 0.26f),
            SpinDegrees = new FloatRange(-600, 600),
            StartColors = new ColorGradient(
                (0, Color.FromHex("FFD21F")), (0.33f, Color.FromHex("FFF6E2")), (0.66f, Color.FromHex("2FE0FF")), (1, Color.FromHex("FF2D46"))),
            SizeOverLife = new Curve(new CurveKey(0, 1), new CurveKey(0.7f, 1), new CurveKey(1, 0)),
        });
        DestroyLater(burst).Forget("A burst");
    }

    private static void Play(SceneObject burst, ParticleSystem system)
    {
        (system.IsLooping, system.Duration, system.RateOverTime) = (false, 0.1f, 0);
        new SceneObject("System", burst.Transform).Add(system);
    }

    private static async Task DestroyLater(SceneObject burst)
    {
        await burst.World.Tasks.Delay(Seconds);
        if (burst.Exists())
            burst.Destroy();
    }
}
