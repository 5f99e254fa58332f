using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.AForce;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Presentation;

/// <summary>What the pin of a whirlix throws up, and the track that it leaves.</summary>
internal static class GroundEffects
{
    private static readonly Material Solid = EffectMaterials.Solid();
    private static readonly Material Soft = EffectMaterials.SoftDots();

    private static readonly WhirlixSurfaceType[] Asphalt = [WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Asphalt_2];
    private static readonly WhirlixSurfaceType[] Sand = [WhirlixSurfaceType.Sand, WhirlixSurfaceType.Sand_Hard];
    private static readonly WhirlixSurfaceType[] Earth = [WhirlixSurfaceType.Dirt, WhirlixSurfaceType.Rock, WhirlixSurfaceType.Mud];

    public static void AddTo(SceneObject whirlix)
    {
        var root = new SceneObject("Ground Effects", whirlix.Transform);
        root.Add(new WhirlixSurfaceParticleFxController
        {
            Bindings =
            [
                (Clippings(root), [WhirlixSurfaceType.Grass]),
                (Grains(root, "Sand", "FFEBC4", "EBAA55", "FFE3B5"), Sand),
                (Grains(root, "Earth", "B7A48F", "8F7C6A", "CDBBA6"), Earth),
                (Grains(root, "Powder", "FFFFFF", "BFD4FA", "FFFFFF"), [WhirlixSurfaceType.Snow]),
                (Grains(root, "Ice", "FFFFFF", "A9DCF8", "E8F6FF"), [WhirlixSurfaceType.Ice]),
                (Grains(root, "Dust", "C9CEE2", "8E96BA", "DADFF0"), Asphalt),
            ],
        });
        root.Add<AForceStampEmitter>();
        new SceneObject("Rail Sparks", root.Transform).Add<WhirlixSplineParticleFxController>();
        root.Add(new WhirlixSurfaceSkidmarkController
        {
            // Grass keeps the track itself: it is mown.
            Bindings =
            [
                (Track(root, "Sand Groove", "E8AE68", 0.7f, 0.8f), Sand),
                (Track(root, "Earth Groove", "8F7C6A", 0.5f, 0.5f), Earth),
                (Track(root, "Snow Groove", "A9C8F8", 0.7f, 0.8f), [WhirlixSurfaceType.Snow]),
                (Track(root, "Scratch", "FFFFFF", 0.12f, 0.5f), [WhirlixSurfaceType.Ice]),
                (Track(root, "Skid Mark", "565E86", 0.22f, 0.5f), Asphalt),
            ],
        });
        root.Add(new LandingDust(Ring(root)));
    }

    private static ParticleSystem Ring(SceneObject parent) => new SceneObject("Landing Dust", parent.Transform).Add(new ParticleSystem
    {
        Material = Soft,
        Shape = new ParticleRing(0.5f, 0.1f, 0.15f),
        IsEmitting = false,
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

    private static SceneObject Clippings(SceneObject parent)
    {
        var clippings = new SceneObject("Clippings", parent.Transform);
        clippings.Add(new ParticleSystem
        {
            Material = Solid,
            Mesh = ParticleMeshes.Leaf,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleRing(0.8f, 0.5f, 0.68f),
            RateOverTime = 150,
            RateOverDistance = 7,
            MaxParticles = 170,
            Lifetime = new FloatRange(0.5f, 0.9f),
            Speed = new FloatRange(3, 7),
            InheritedVelocity = 0.85f,
            Gravity = 9,
            Drag = 1.2f,
            Size = new FloatRange(0.14f, 0.28f),
            SpinDegrees = new FloatRange(-700, 700),
            StartColors = new ColorGradient((0, Color.FromHex("3FA82A")), (0.5f, Color.FromHex("A4EE50")), (1, Color.FromHex("E4FF9A"))),
        });
        return clippings;
    }

    private static SceneObject Grains(SceneObject parent, string name, string light, string dark, string dust)
    {
        var grains = new SceneObject(name, parent.Transform);
        grains.Add(new ParticleSystem
        {
            Material = Solid,
            Mesh = ParticleMeshes.Ball,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleRing(0.4f, 0.3f, 0.5f),
            RateOverTime = 100,
            RateOverDistance = 5,
            MaxParticles = 110,
            Lifetime = new FloatRange(0.4f, 0.75f),
            Speed = new FloatRange(2, 5.5f),
            InheritedVelocity = 0.75f,
            Gravity = 9,
            Drag = 1.2f,
            Size = new FloatRange(0.06f, 0.13f),
            StartColors = ColorGradient.Fade(Color.FromHex(dark), Color.FromHex(light)),
        });
        new SceneObject("Cloud", grains.Transform).Add(new ParticleSystem
        {
            Material = Soft,
            Shape = new ParticleRing(0.3f, 0.2f, 0.35f),
            RateOverTime = 22,
            RateOverDistance = 0.8f,
            MaxParticles = 30,
            Lifetime = new FloatRange(0.5f, 0.9f),
            Speed = new FloatRange(0.4f, 1.2f),
            InheritedVelocity = 0.6f,
            Drag = 2,
            Size = new FloatRange(0.5f, 0.9f),
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.8f),
            StartColor = Color.FromHex(dust) with { A = 0.55f },
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.1f),
        });
        return grains;
    }

    private static TrailRenderer Track(SceneObject parent, string name, string color, float width, float strength)
    {
        var solid = Color.FromHex(color) with { A = strength };
        return new SceneObject(name, parent.Transform).Add(new TrailRenderer
        {
            IsEmitting = false,
            Facing = TrailFacing.Up,
            Width = width,
            Lifetime = 2.5f,
            Spacing = 0.3f,
            SoftPoints = 4,
            // The pin is narrower than what the body leaves behind.
            WidthOverLife = Curve.Linear(0, 0.2f, 0.03f, 1),
            ColorOverLife = ColorGradient.FadeOut(solid, 0.7f),
        });
    }
}
