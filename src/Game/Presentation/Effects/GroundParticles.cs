/*
 * Builds the particle systems for each kind of ground, for sparks and for rings of dust. A
 * ground's method fills in a system and passes it through AddGrains or AddPowder, which set the
 * look they share, to Add, which puts it on an object of its own. Clouds and glints hang beneath
 * that object, so the caller gets one SceneObject that holds the whole effect. The two rings come
 * back as bare ParticleSystems instead, because they are bursts that somebody has to emit. Nothing
 * is kept here about a single whirlix; only the materials and the Cooling gradient are shared.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;

namespace Game.Presentation;

/// <summary>
/// What each ground looks like in the air. Colours are factors on the ground's own, so that every landscape has its own dust.
/// Each system is as it is at full speed.
/// </summary>
internal static class GroundParticles
{
    /// <summary>
    /// One material serves many systems, so a change to it shows on several grounds at once. Tints
    /// belong in StartColor, StartColors or ColorOverLife.
    /// </summary>
    private static readonly Material Solid = EffectMaterials.Solid();
    private static readonly Material Soft = EffectMaterials.SoftDots();
    private static readonly Material Dusty = EffectMaterials.Dust();

    /// <summary>Of sparks. Solid colours, because light added to a bright day is only white.</summary>
    public static ColorGradient Cooling { get; } = new(
        (0, Color.FromHex("FFFFF2")), (0.35f, Color.FromHex("FFF08A")), (0.75f, Color.FromHex("FFBE2E")), (1, Color.FromHex("FF8A1E")));

    /// <summary>Cut blades that whirl up high.</summary>
    public static SceneObject Clippings(SceneObject parent) => AddGrains(parent, "Clippings", ParticleMeshes.Leaf, new ParticleSystem
    {
        Shape = new ParticleRing(0.8f, 0.5f, 0.68f),
        RateOverTime = 110,
        RateOverDistance = 5,
        MaxParticles = 120,
        Lifetime = new FloatRange(0.5f, 0.9f),
        Speed = new FloatRange(3, 7),
        InheritedVelocity = 0.9f,
        Gravity = 9,
        Drag = 1.2f,
        Size = new FloatRange(0.11f, 0.22f),
        SizeOverLife = Curve.Linear(0, 1, 1, 0.4f),
        SpinDegrees = new FloatRange(-700, 700),
        StartColors = new ColorGradient((0, new Color(0.78f, 0.72f, 0.55f)), (0.5f, new Color(1.1f, 1.08f, 1)), (1, new Color(1.5f, 1.2f, 1.7f))),
    });

    /// <summary>Heavy grains that stay low, and a cloud that hangs over the track.</summary>
    public static SceneObject Sand(SceneObject parent)
    {
        // The rate grows with speed until MaxParticles holds it. At 20 units a second there are
        // 100 + 5 * 20 = 200 new grains a second, and with a mean life of 0.475 seconds about 95
        // are alive. At 30 it would be about 119, so the limit of 110 takes hold.
        var sand = AddPowder(parent, "Sand", new ParticleSystem
        {
            Shape = new ParticleRing(0.45f, 0.3f, 0.42f),
            RateOverTime = 100,
            RateOverDistance = 5,
            MaxParticles = 110,
            Lifetime = new FloatRange(0.35f, 0.6f),
            Speed = new FloatRange(2.5f, 6),
            InheritedVelocity = 0.85f,
            Gravity = 16,
            Drag = 0.8f,
            Size = new FloatRange(0.08f, 0.17f),
            StartColors = Tones(0.85f, 1, 1.15f),
        });
        // Blue is raised far more than red, 1.45 against 1.04, so the cloud looks paler and cooler
        // than the ground, while the grains keep the ground's hue.
        AddCloud(sand, new Color(1.04f, 1.15f, 1.45f, 0.8f), rate: 34, seconds: 1.1f, size: 0.85f);
        return sand;
    }

    /// <summary>Clods and stones of all sizes.</summary>
    public static SceneObject Earth(SceneObject parent)
    {
        // Balls with strong gravity and little drag fly in a clear arc and drop soon, as clods do.
        // With a mean life of 0.625 seconds, the limit of 80 is reached at about 16 units a
        // second: (80 + 3 * 16) * 0.625 = 80.
        var earth = AddGrains(parent, "Earth", ParticleMeshes.Ball, new ParticleSystem
        {
            Shape = new ParticleRing(0.45f, 0.3f, 0.55f),
            RateOverTime = 80,
            RateOverDistance = 3,
            MaxParticles = 80,
            Lifetime = new FloatRange(0.45f, 0.8f),
            Speed = new FloatRange(3, 6.5f),
            InheritedVelocity = 0.85f,
            Gravity = 13,
            Drag = 0.6f,
            Size = new FloatRange(0.05f, 0.14f),
            SpinDegrees = new FloatRange(-500, 500),
            StartColors = Tones(0.7f, 0.95f, 1.25f),
        });
        // Thinner and shorter than the cloud over sand: at most 32 particles, which live 0.49 to
        // 0.84 seconds, so that the clods stay visible.
        AddCloud(earth, new Color(1.25f, 1.3f, 1.4f, 0.55f), rate: 20, seconds: 0.7f, size: 0.65f);
        return earth;
    }

    /// <summary>A light fan that sinks slowly, white with blue in its shade.</summary>
    public static SceneObject Powder(SceneObject parent)
    {
        // Starts faster than sand, but has less than a third of its gravity and more than twice
        // its drag. So the fan opens quickly, is soon braked and then hangs in the air.
        var powder = AddPowder(parent, "Powder", new ParticleSystem
        {
            Shape = new ParticleRing(0.5f, 0.3f, 0.62f),
            RateOverTime = 120,
            RateOverDistance = 6,
            MaxParticles = 130,
            Lifetime = new FloatRange(0.6f, 1),
            Speed = new FloatRange(4, 9),
            InheritedVelocity = 0.88f,
            Gravity = 5,
            Drag = 2,
            Size = new FloatRange(0.08f, 0.2f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0.4f),
            StartColors = new ColorGradient((0, new Color(0.7f, 0.82f, 1)), (0.4f, Color.White), (1, new Color(1.1f, 1.1f, 1.1f))),
        });
        // The densest of the clouds, with up to 64 particles. Its factors lie close to 1, so it
        // stays nearly as the snow is, with a touch of blue.
        AddCloud(powder, new Color(0.96f, 1, 1.06f, 0.85f), rate: 40, seconds: 0.8f, size: 0.8f);
        return powder;
    }

    /// <summary>Splinters that shoot off flat and flash as they turn. Ice makes no dust.</summary>
    public static SceneObject Splinters(SceneObject parent)
    {
        // The low drag and weak gravity keep the splinters fast and flat. The wide range of
        // StartColors, from a dark blue to well above the ground's own brightness, makes
        // neighbours differ, and the quick spin does the rest.
        var splinters = AddGrains(parent, "Ice", ParticleMeshes.Splinter, new ParticleSystem
        {
            Shape = new ParticleRing(0.4f, 0.3f, 0.35f),
            RateOverTime = 80,
            RateOverDistance = 4,
            MaxParticles = 80,
            Lifetime = new FloatRange(0.35f, 0.65f),
            Speed = new FloatRange(5, 10),
            InheritedVelocity = 0.9f,
            Gravity = 9,
            Drag = 0.4f,
            Size = new FloatRange(0.07f, 0.19f),
            SpinDegrees = new FloatRange(-1500, 1500),
            StartColors = new ColorGradient(
                (0, new Color(0.45f, 0.75f, 0.98f)), (0.5f, new Color(1.05f, 1.05f, 1.05f)), (1, new Color(1.6f, 1.3f, 1.1f))),
        });
        // Without a rate over distance there are as many glints at any speed. Even if all lived
        // the longest, 40 * 0.25 = 10 would be alive, so the limit of 12 isn't reached. All three
        // tones are the same, so each glint is equally bright, and it shrinks to nothing instead
        // of fading.
        new SceneObject("Glints", splinters.Transform).Add(new ParticleSystem
        {
            Material = Soft,
            Shape = new ParticleRing(0.9f, 0.7f, 0.4f),
            RateOverTime = 40,
            MaxParticles = 12,
            Lifetime = new FloatRange(0.12f, 0.25f),
            Speed = new FloatRange(4, 8),
            InheritedVelocity = 0.9f,
            Size = new FloatRange(0.12f, 0.22f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0),
            StartColors = Tones(1.7f, 1.7f, 1.7f),
        });
        return splinters;
    }

    /// <summary>Hardly anything: some grit and a thin haze.</summary>
    public static SceneObject Dust(SceneObject parent)
    {
        // StartColor carries only the transparency here, and StartColors the tones. All of these
        // are at least 1, so the grit is never darker than the road, on which it would be lost.
        var dust = AddPowder(parent, "Dust", new ParticleSystem
        {
            Shape = new ParticleRing(0.35f, 0.25f, 0.35f),
            RateOverTime = 30,
            RateOverDistance = 1,
            MaxParticles = 28,
            Lifetime = new FloatRange(0.3f, 0.55f),
            Speed = new FloatRange(2, 5),
            InheritedVelocity = 0.82f,
            Gravity = 11,
            Drag = 0.8f,
            Size = new FloatRange(0.05f, 0.1f),
            StartColor = Color.White with { A = 0.6f },
            StartColors = Tones(1, 1.2f, 1.4f),
        });
        // With an alpha of 0.22 and at most 22 particles it stays a haze through which the road
        // can be seen.
        AddCloud(dust, new Color(1.4f, 1.35f, 1.25f, 0.22f), rate: 14, seconds: 0.5f, size: 0.45f);
        return dust;
    }

    /// <summary>Few, thin and hot. They cool on their way.</summary>
    /// <param name="rate">New ones a second.</param>
    public static SceneObject Sparks(SceneObject parent, string name, float rate, float size = 1) => Add(parent, name, new ParticleSystem
    {
        Material = Soft,
        Mesh = ParticleMeshes.Core,
        Facing = ParticleFacing.Stretched,
        IsSeenFromObject = true,
        Stretch = 0.035f,
        Shape = new ParticleRing(0.3f, 0.2f, 0.3f),
        RateOverTime = rate,
        MaxParticles = (int)(rate * 0.5f),
        Lifetime = new FloatRange(0.15f, 0.4f),
        Speed = new FloatRange(5, 11),
        InheritedVelocity = 0.88f,
        Gravity = 14,
        Size = new FloatRange(0.045f * size, 0.09f * size),
        SizeOverLife = Curve.Linear(0, 1, 1, 0.3f),
        StartColors = ColorGradient.Fade(Color.White, new Color(1, 0.92f, 0.8f)),
        ColorOverLife = Cooling,
    });

    /// <summary>Spreads wherever the whirlix comes down hard.</summary>
    public static ParticleSystem LandingRing(SceneObject parent) => parent.Transform.AddBurst("Landing Dust", new ParticleSystem
    {
        Material = Dusty,
        Shape = new ParticleRing(0.5f, 0.1f, 0.15f),
        MaxParticles = 60,
        Lifetime = new FloatRange(0.4f, 0.65f),
        Speed = new FloatRange(4, 5.5f),
        // Left where it was, it would be out of sight at once.
        InheritedVelocity = 0.9f,
        Drag = 1.5f,
        Size = new FloatRange(0.7f, 1.1f),
        SizeOverLife = Curve.Linear(0, 0.6f, 1, 1.8f),
        ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.7f }, 0.1f),
    });

    /// <summary>Blown off the ground to all sides, where the whirlix is shot off.</summary>
    public static ParticleSystem DustRing(SceneObject parent, FloatRange seconds) => parent.Transform.AddBurst("Dust", new ParticleSystem
    {
        Material = Dusty,
        Shape = new ParticleRing(0.8f, 0.3f, 0.12f),
        Lifetime = seconds,
        Speed = new FloatRange(4, 7),
        Drag = 4,
        Size = new FloatRange(0.5f, 0.9f),
        SizeOverLife = Curve.Linear(0, 0.6f, 1, 1.8f),
        ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.7f }, 0.1f),
    });

    /// <summary>
    /// Everything is derived from three numbers. At 25 units a second the rate over distance equals
    /// the rate over time, so the cloud gets twice as many particles as at a standstill. The limit
    /// follows the rate alone, not the seconds: for sand, 34 * 1.6 gives 54, while about 34 * 1.1 *
    /// 0.95 = 36 are alive at a standstill. A cloud that is to last much longer needs a higher
    /// limit, or it thins out at speed.
    /// </summary>
    private static void AddCloud(SceneObject parent, Color tone, float rate, float seconds, float size) =>
        new SceneObject("Cloud", parent.Transform).Add(new ParticleSystem
        {
            Material = Dusty,
            Shape = new ParticleRing(0.35f, 0.25f, 0.3f),
            RateOverTime = rate,
            RateOverDistance = rate / 25,
            MaxParticles = (int)(rate * 1.6f),
            Lifetime = new FloatRange(seconds * 0.7f, seconds * 1.2f),
            Speed = new FloatRange(0.5f, 1.6f),
            InheritedVelocity = 0.75f,
            Drag = 1.5f,
            Size = new FloatRange(size * 0.7f, size * 1.2f),
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 2),
            StartColor = tone,
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.1f),
        });

    /// <summary>Darker and lighter than the ground, by these factors.</summary>
    private static ColorGradient Tones(float dark, float middle, float light) =>
        new((0, new Color(dark, dark, dark)), (0.5f, new Color(middle, middle, middle)), (1, new Color(light, light, light)));

    /// <summary>Solid bits that tumble.</summary>
    private static SceneObject AddGrains(SceneObject parent, string name, Mesh mesh, ParticleSystem system)
    {
        (system.Material, system.Mesh, system.Facing) = (Solid, mesh, ParticleFacing.Tumbling);
        // Material, mesh, facing and this limit are overwritten on the system passed in, so a
        // caller's own values for them would be lost. Powder, clouds and sparks don't get the
        // limit.
        system.LargestView = ParticleSystem.SmallView;
        return Add(parent, name, system);
    }

    /// <summary>Grains so fine that nobody sees an edge.</summary>
    private static SceneObject AddPowder(SceneObject parent, string name, ParticleSystem system)
    {
        // Sets the material alone, so mesh and facing stay as the caller or the system's defaults
        // have them. The system is changed in place: pass a new one each time.
        system.Material = Dusty;
        return Add(parent, name, system);
    }

    /// <summary>
    /// Gives back the object and not the system, because callers hang further systems beneath it
    /// and the bindings take a whole object.
    /// </summary>
    private static SceneObject Add(SceneObject parent, string name, ParticleSystem system)
    {
        var root = new SceneObject(name, parent.Transform);
        root.Add(system);
        return root;
    }
}
