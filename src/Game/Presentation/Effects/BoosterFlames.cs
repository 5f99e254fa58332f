/*
 * Builds the boost effects as scene objects below the whirlix, so that they move with it. One call
 * makes a raised root, hangs the flame, particle systems and trails on it, and hands them all to a
 * single controller on that root. Embers and trails are created switched off and give nothing
 * until their emission is turned on. Each call adds another complete set, so call it once for a
 * whirlix.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.Whirlix.Fx;

namespace Game.Presentation;

/// <summary>The fire of a boost, made for the eye right behind the whirlix: tongues, sparks, and a trail that glows.</summary>
internal static class BoosterFlames
{
    /// <summary>
    /// Lift of the root above the whirlix's origin. Whatever is placed from the ground has to
    /// subtract it again: 0.12 - 0.45 puts a trail at -0.33 below the root, which is 0.12 above the
    /// origin.
    /// </summary>
    private const float Height = 0.45f;

    /// <summary>From the middle of the whirlix to the ends of its disc.</summary>
    private const float DiscRadius = 0.85f;

    /// <summary>
    /// These materials are static, so a change to one shows on the effects of every whirlix.
    /// </summary>
    private static readonly Material Soft = EffectMaterials.SoftDots();
    private static readonly Material Bright = EffectMaterials.Glow();
    private static readonly Material Streak = EffectMaterials.Ribbon();

    /// <summary>Light on the ground: painted over a blue road, yellow would be olive.</summary>
    private static readonly Material Glow = new Material("ribbon", "Glow") { Cull = CullMode.None }.MakeTransparent(BlendMode.Additive);

    public static void AddTo(SceneObject whirlix)
    {
        var root = new SceneObject("Booster", whirlix.Transform);
        root.Transform.LocalPosition = new Vector3(0, Height, 0);
        var flame = root.Add<BoosterFlame>();
        root.Add(new WhirlixBoosterFxController
        {
            Flame = flame,
            Embers = Embers(root),
            Flash = Flash(root),
            Ring = Ring(root),
            Dust = GroundParticles.DustRing(root, new FloatRange(0.35f, 0.6f)),
            Smoke = Smoke(root),
            Trails =
            [
                // Just above the ground, where grass doesn't hide it.
                Trail(root, "Warm Ground", new Vector3(0, 0.12f - Height, 0), TrailFacing.Up, "FF7A14", 1.5f, 0.2f, seconds: 0.11f),
                Trail(root, "Glowing Ground", new Vector3(0, 0.13f - Height, 0), TrailFacing.Up, "FFA028", 0.7f, 0.3f, seconds: 0.11f),
                Trail(root, "Left Streak", new Vector3(-DiscRadius, 0.35f, 0), TrailFacing.Camera, "FFE08A", 0.09f, 0.9f, seconds: 0.1f),
                Trail(root, "Right Streak", new Vector3(DiscRadius, 0.35f, 0), TrailFacing.Camera, "FFE08A", 0.09f, 0.9f, seconds: 0.1f),
            ],
        });
    }

    /// <summary>
    /// A single particle that stays where it is born and swells from 3.2 × 0.7 = 2.24 to 3.2 × 1.3
    /// = 4.16 while it fades.
    /// </summary>
    private static ParticleSystem Flash(SceneObject parent) => parent.Transform.AddBurst("Flash", new ParticleSystem
    {
        Material = Bright,
        MaxParticles = 1,
        Lifetime = 0.2f,
        Speed = 0,
        Size = 3.2f,
        SizeOverLife = Curve.Linear(0, 0.7f, 1, 1.3f),
        ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFD890"), 0.2f),
    });

    /// <summary>
    /// Starts just outside the disc. Drag keeps each spark's way below 9 × 0.35 = 3.15. The white
    /// colour over life only fades, so the start colours keep their tint.
    /// </summary>
    private static ParticleSystem Ring(SceneObject parent) => parent.Transform.AddBurst("Ring", new ParticleSystem
    {
        Material = Soft,
        Facing = ParticleFacing.Stretched,
        Stretch = 0.05f,
        Shape = new ParticleRing(0.9f),
        MaxParticles = 40,
        Lifetime = new FloatRange(0.25f, 0.35f),
        Speed = new FloatRange(8, 9),
        Drag = 2,
        Size = 0.16f,
        StartColors = ColorGradient.Fade(Color.FromHex("FFF6C0"), Color.FromHex("FFC21F")),
        ColorOverLife = ColorGradient.FadeOut(Color.White, 0.3f),
    });

    /// <summary>
    /// Negative gravity lets the smoke rise, where the embers with their positive one fall.
    /// </summary>
    private static ParticleSystem Smoke(SceneObject parent) => parent.Transform.AddBurst("Smoke", new ParticleSystem
    {
        Material = EffectMaterials.Dust(),
        Shape = new ParticleCone(40, 0.2f),
        MaxParticles = 12,
        Lifetime = new FloatRange(0.4f, 0.7f),
        Speed = new FloatRange(0.5f, 1.5f),
        Gravity = -3,
        Size = new FloatRange(0.25f, 0.4f),
        SizeOverLife = Curve.Linear(0, 0.6f, 1, 2),
        StartColor = Color.FromHex("6A6470"),
        ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.6f }, 0.1f),
    });

    /// <summary>
    /// At 130 a second and at most 0.5 seconds of life, about 65 embers live at once, just under
    /// the limit of 70. Raise the rate or the lifetime only together with that limit. They take
    /// over most of the whirlix's velocity, or they would be left behind at once.
    /// </summary>
    private static ParticleSystem Embers(SceneObject parent) => new SceneObject("Embers", parent.Transform).Add(new ParticleSystem
    {
        Material = Soft,
        Facing = ParticleFacing.Stretched,
        Stretch = 0.015f,
        IsEmitting = false,
        Shape = new ParticleCone(55, 0.4f),
        RateOverTime = 130,
        MaxParticles = 70,
        Lifetime = new FloatRange(0.25f, 0.5f),
        Speed = new FloatRange(3, 8),
        InheritedVelocity = 0.85f,
        Gravity = 8,
        Size = new FloatRange(0.07f, 0.14f),
        StartColors = new ColorGradient((0, Color.FromHex("FF9300")), (0.5f, Color.FromHex("FFD21F")), (1, Color.FromHex("FFF6C0"))),
    });

    /// <summary>
    /// The facing also picks the material: trails that lie flat add their light to the road, the
    /// others are plain ribbons. Strength is the opacity from which the trail fades, and its length
    /// is speed times seconds: 0.11 seconds at 40 m/s leave 4.4 m.
    /// </summary>
    private static TrailRenderer Trail(
        SceneObject parent, string name, Vector3 place, TrailFacing facing, string color, float width, float strength, float seconds)
    {
        var trail = new SceneObject(name, parent.Transform);
        trail.Transform.LocalPosition = place;
        return trail.Add(new TrailRenderer
        {
            Material = facing == TrailFacing.Up ? Glow : Streak,
            IsEmitting = false,
            Facing = facing,
            Width = width,
            Lifetime = seconds,
            Spacing = 0.4f,
            SoftPoints = 2,
            WidthOverLife = Curve.Linear(0, 1, 1, 0.1f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex(color) with { A = strength }, 0.1f),
        });
    }
}
