/*
 * Builds four particle bursts for a crash and fires them together when a run ends with the whirlix
 * in pieces. OnCreated finds the controller among the parents and makes the systems once, and
 * Burst reuses them for each crash. Burst listens to RunEnded only while the component is enabled,
 * and needs what OnCreated has set up. Splinters start from the middle of the whirlix, flash and
 * sparks from the place of the crash, and dust from near the ground, in a colour that GroundColor
 * looks up at that moment.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.World.Ground;

namespace Kestrun.Whirlix.Fx;

/// <summary>Where the whirlix breaks apart there is a flash, splinters in its colours fly, and a cloud rises from the ground.</summary>
public sealed class CrashBurst : Component
{
    /// <summary>
    /// Each of these counts is both the capacity of its system and the number that Burst emits, so
    /// that one burst just fits. Change them here, not in one of the two places.
    /// </summary>
    private const int Splinters = 40;
    private const int Sparks = 22;
    private const int Clouds = 16;

    private static readonly Material Solid = EffectMaterials.Solid();
    private static readonly Material Soft = EffectMaterials.SoftDots();
    private static readonly Material Glow = EffectMaterials.Glow();

    private WhirlixController whirlix = null!;
    private GroundColors colors = null!;
    private ParticleSystem splinters = null!;
    private ParticleSystem flash = null!;
    private ParticleSystem sparks = null!;
    private ParticleSystem dust = null!;

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        colors = new GroundColors(World);
        splinters = Transform.AddBurst("Splinters", new ParticleSystem
        {
            Material = Solid,
            Mesh = ParticleMeshes.Splinter,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleSphere(0.5f),
            MaxParticles = Splinters,
            Lifetime = new FloatRange(0.6f, 1.1f),
            Speed = new FloatRange(4, 9),
            Gravity = 9,
            Drag = 1.2f,
            Size = new FloatRange(0.15f, 0.35f),
            SpinDegrees = new FloatRange(-700, 700),
            StartColors = new ColorGradient((0, Color.FromHex("FF2D46")), (0.5f, Color.FromHex("FFF6E2")), (1, Color.FromHex("FFD21F"))),
        });
        // Burst emits a single particle here, so it is Size and SizeOverLife that make the flash:
        // at 4 wide it grows from 2 to 4.8.
        flash = Transform.AddBurst("Flash", new ParticleSystem
        {
            Material = Glow,
            MaxParticles = 2,
            // In the slow motion of a crash that is a quarter of a second. Longer, it would hide how the whirlix breaks.
            Lifetime = 0.05f,
            Speed = 0,
            Size = new FloatRange(3.5f, 4.5f),
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.2f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFF0C0"), 0.2f),
        });
        sparks = Transform.AddBurst("Sparks", new ParticleSystem
        {
            Material = Glow,
            Facing = ParticleFacing.Stretched,
            Stretch = 0.05f,
            Shape = new ParticleSphere(0.3f),
            MaxParticles = Sparks,
            Lifetime = new FloatRange(0.18f, 0.4f),
            Speed = new FloatRange(9, 18),
            Drag = 4,
            Size = new FloatRange(0.14f, 0.24f),
            StartColors = ColorGradient.Fade(Color.FromHex("FFF6E2"), Color.FromHex("FFB90F")),
            ColorOverLife = ColorGradient.FadeOut(Color.White),
        });
        // The fade is white, so that the tint can come from StartColor, which Burst sets anew
        // before it emits.
        dust = Transform.AddBurst("Dust", new ParticleSystem
        {
            Material = Soft,
            Shape = new ParticleRing(0.7f, 0.5f, 0.25f),
            MaxParticles = Clouds,
            Lifetime = new FloatRange(0.6f, 1.1f),
            Speed = new FloatRange(2, 5),
            Drag = 3,
            Size = new FloatRange(0.8f, 1.3f),
            SizeOverLife = Curve.Linear(0, 0.6f, 1, 2),
            ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.75f }, 0.1f),
        });
    }

    protected override void OnEnabled() => whirlix.RunEnded += Burst;

    protected override void OnDisabled() => whirlix.RunEnded -= Burst;

    /// <summary>A little off the obstacle, at whose foot the land is darker.</summary>
    private Color GroundColor()
    {
        // Without a crash on record the offset is zero and the colour is taken right at the
        // whirlix. With Away at (0, 0, -1) and the whirlix at z = 100 it is taken at z = 97.5.
        var place = whirlix.Transform.Position + (2.5f * (whirlix.Crash?.Away ?? Vector3.Zero));
        return colors.At(place, whirlix.CurrentSurfaceType);
    }

    private void Burst(RunResult run)
    {
        // A run can also end with the whirlix whole, as on a win, and then nothing may fly.
        if (!whirlix.IsDisassembled)
            return;

        var middle = whirlix.Center;
        splinters.EmitAt(middle, Splinters, Vector3.Zero);
        sparks.EmitAt(whirlix.Crash?.Place ?? middle, Sparks, Vector3.Zero);
        flash.EmitAt(whirlix.Crash?.Place ?? middle, 1, Vector3.Zero);
        // Must come before the dust is emitted, or the clouds would start in the colour of the
        // crash before. A channel of 0.4 becomes 0.4 + 0.35 * 0.6 = 0.61.
        dust.StartColor = Color.Lerp(GroundColor(), Color.White, 0.35f);
        dust.EmitAt(whirlix.Transform.Position + new Vector3(0, 0.3f, 0), Clouds, Vector3.Zero);
    }
}
