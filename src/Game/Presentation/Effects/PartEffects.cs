using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Presentation;

/// <summary>What the spinning disc of a whirlix takes up from the ground and flings off its edge.</summary>
internal static class PartEffects
{
    private static readonly Material Solid = EffectMaterials.Solid();

    public static void AddTo(SceneObject whirlix)
    {
        var disc = whirlix.Transform.FindDeep("Slot_Blades")!;
        new SceneObject("Part Effects", whirlix.Transform).Add(new WhirlixSurfaceParticleFxController
        {
            Bindings =
            [
                new(Add(disc, "Blades", ParticleMeshes.Leaf), [WhirlixSurfaceType.Grass]),
                new(Add(disc, "Grains", ParticleMeshes.Ball), [WhirlixSurfaceType.Sand, WhirlixSurfaceType.Snow, WhirlixSurfaceType.Mud]),
            ],
        });
    }

    private static SceneObject Add(Transform slot, string name, Mesh mesh)
    {
        var effect = new SceneObject($"PartFx_{name}", slot);
        effect.Add(new ParticleSystem
        {
            Material = Solid,
            Mesh = mesh,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleRing(0.95f, 0.1f, 0.2f),
            RateOverTime = 30,
            MaxParticles = 20,
            Lifetime = new FloatRange(0.3f, 0.55f),
            Speed = new FloatRange(2.5f, 5),
            // They leave the disc, not the whirlix: at first they fly along.
            InheritedVelocity = 0.85f,
            Gravity = 7,
            Drag = 1,
            Size = new FloatRange(0.05f, 0.11f),
            SizeOverLife = Curve.FadeOut(0.6f),
            SpinDegrees = new FloatRange(-700, 700),
            // Factors on the ground's own colour.
            StartColors = ColorGradient.Fade(new Color(0.75f, 0.8f, 0.8f), new Color(1.2f, 1.15f, 1.2f)),
        });
        return effect;
    }
}
