/*
 * Keeps one set of burst particle systems for each game world, shared by the props in it. Of finds
 * that set or, on the first call, has the constructor build it under one root object. Callers then
 * emit at a place of their own, as GateTrigger does with Stars, so each particle limit holds for
 * all props together.
 */
using Engine.Effects;
using Engine.Motion;

namespace Environment.Props;

/// <summary>What flies when things on the course are hit. All things of a kind share a particle system, so those at rest cost nothing.</summary>
internal sealed class PropEffects
{
    /// <summary>
    /// Private, so that a set is only made through Of; a second one in the same world would have
    /// limits of its own.
    /// </summary>
    private PropEffects(GameWorld world)
    {
        // The root hangs under the persistent scene and not under a prop, so a prop that goes away
        // doesn't take its flying particles along.
        var root = new SceneObject("Prop Effects", world.Scenes.Persistent).Transform;
        Dust = root.AddBurst("Dust", new ParticleSystem
        {
            Material = EffectMaterials.SoftDots(),
            MaxParticles = 60,
            Shape = new ParticleSphere(0.4f),
            Speed = new FloatRange(0.6f, 2.2f),
            Lifetime = new FloatRange(0.5f, 0.9f),
            Drag = 2,
            Size = new FloatRange(0.7f, 1.2f),
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.8f),
            StartColor = Color.FromHex("F6E7C8") with { A = 0.6f },
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.1f),
        });
        // With speed 0 it stays where it was emitted, and at most two are alive at a time.
        Flash = root.AddBurst("Flash", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            MaxParticles = 2,
            Lifetime = 0.14f,
            Speed = 0,
            Size = 2.2f,
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.2f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFD070"), 0.2f),
        });
        // The spin range runs from minus to plus, so leaves turn either way.
        Leaves = root.AddBurst("Leaves", new ParticleSystem
        {
            Material = EffectMaterials.Solid(),
            Mesh = ParticleMeshes.Leaf,
            Facing = ParticleFacing.Tumbling,
            MaxParticles = 120,
            Shape = new ParticleSphere(0.8f),
            Speed = new FloatRange(1.5f, 4),
            Lifetime = new FloatRange(0.7f, 1.3f),
            Gravity = 5,
            Drag = 1.8f,
            Size = new FloatRange(0.16f, 0.3f),
            LargestView = ParticleSystem.SmallView,
            SizeOverLife = Curve.FadeOut(),
            SpinDegrees = new FloatRange(-600, 600),
        });
        // More gravity than the leaves and no drag set, so berries drop faster. They need no spin,
        // as a ball looks the same from all sides.
        Berries = root.AddBurst("Berries", new ParticleSystem
        {
            Material = EffectMaterials.Solid(),
            Mesh = ParticleMeshes.Ball,
            MaxParticles = 30,
            Shape = new ParticleSphere(0.6f),
            Speed = new FloatRange(2, 4.5f),
            Lifetime = new FloatRange(0.7f, 1),
            Gravity = 9,
            Size = new FloatRange(0.09f, 0.12f),
            SizeOverLife = Curve.FadeOut(),
        });
        // GateTrigger emits 26 for a cheer, so two cheers fit at once with 52 of 60, but a third
        // in the same moment would not.
        Stars = root.AddBurst("Stars", new ParticleSystem
        {
            Material = EffectMaterials.Flat(),
            Mesh = ParticleMeshes.Star,
            Facing = ParticleFacing.Tumbling,
            MaxParticles = 60,
            Shape = new ParticleSphere(0.9f),
            Speed = new FloatRange(3, 6.5f),
            Lifetime = new FloatRange(0.8f, 1.3f),
            Gravity = 4,
            Size = new FloatRange(0.3f, 0.55f),
            SizeOverLife = Curve.FadeOut(),
            SpinDegrees = new FloatRange(-500, 500),
            StartColors = ColorGradient.Fade(Color.FromHex("FFC81E"), Color.FromHex("FFEB70")),
        });
    }

    public ParticleSystem Dust { get; }

    /// <summary>Where a hit lands.</summary>
    public ParticleSystem Flash { get; }

    public ParticleSystem Leaves { get; }

    public ParticleSystem Berries { get; }

    /// <summary>Around a whirlix that has done something well.</summary>
    public ParticleSystem Stars { get; }

    /// <summary>Those of all crates that have just burst.</summary>
    public int FlyingBoards { get; set; }

    /// <summary>Those of this world, made when first asked for.</summary>
    public static PropEffects Of(GameWorld world) => world.Find<PropEffects>() ?? world.AddModule(new PropEffects(world));
}
