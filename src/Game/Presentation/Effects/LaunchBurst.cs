/*
 * Answers the whirlix's Thrown event with one burst from three particle systems, which are built
 * once on creation and reused for each launch. Fire turns the launch speed into a strength that
 * scales the number of sparks and dust puffs, while the flash stays a single particle. The
 * handlers are attached only while the component is enabled, and a run reset wipes whatever is
 * still in the air.
 */
using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Game.Presentation;
using Game.World.Ground;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>The launcher fires: a flash where the whirlix leaves it, sparks that race ahead, and a ring of dust. More power, more of it.</summary>
public sealed class LaunchBurst : Component
{
    private WhirlixController whirlix = null!;
    private LaunchBurstSettings settings = null!;
    private SpinnerParticleFxGate gate = null!;
    private GroundColors colors = null!;
    private ParticleSystem flash = null!;
    private ParticleSystem sparks = null!;
    private ParticleSystem dust = null!;

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<WhirlixEffectsSettings>().LaunchBurst;
        gate = SpinnerParticleFxGate.Of(World);
        colors = new GroundColors(World);
        flash = Transform.AddBurst("Flash", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            MaxParticles = 1,
            Lifetime = 0.2f,
            Speed = 0,
            Size = 3.6f,
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.3f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFD070"), 0.2f),
        });
        sparks = Transform.AddBurst("Sparks", new ParticleSystem
        {
            Material = EffectMaterials.SoftDots(),
            Mesh = ParticleMeshes.Core,
            Facing = ParticleFacing.Stretched,
            IsSeenFromObject = true,
            Stretch = 0.05f,
            Shape = new ParticleRing(0.9f, 0.3f, 0.35f),
            Lifetime = new FloatRange(0.2f, 0.45f),
            Speed = new FloatRange(4, 9),
            Drag = 2,
            Size = new FloatRange(0.06f, 0.12f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0.3f),
            ColorOverLife = GroundParticles.Cooling,
        });
        dust = GroundParticles.DustRing(Object, new FloatRange(0.45f, 0.8f));
    }

    protected override void OnEnabled()
    {
        whirlix.Thrown += Fire;
        whirlix.RunReset += Clear;
    }

    /// <summary>
    /// Mirrors OnEnabled handler for handler. Without it a disabled component would still fire, and
    /// enabling it again would make each launch burst twice.
    /// </summary>
    protected override void OnDisabled()
    {
        whirlix.Thrown -= Fire;
        whirlix.RunReset -= Clear;
    }

    private void Fire(float speedKmh)
    {
        if (!gate.IsAllowed)
            return;

        // A launch at speed 0 gets LeastStrength and one at FullSpeedKmh gets 1. With a least
        // strength of 0.4, half the full speed gives 0.7, so 0.7 of the configured sparks and
        // puffs, rounded down by the casts.
        var strength = Numbers.Lerp(settings.LeastStrength, 1, speedKmh / settings.FullSpeedKmh);
        var ground = whirlix.Transform.Position;
        flash.EmitAt(whirlix.Center, 1, Vector3.Zero);
        // A share of the whirlix's own velocity is handed to the sparks, so they travel along with
        // it; flash and dust get zero and stay where it left.
        sparks.EmitAt(whirlix.Center, (int)(settings.Sparks * strength), whirlix.Velocity * settings.SparksSpeedShare);
        // The colour is always looked up for asphalt, not for the surface the whirlix is currently
        // on.
        dust.StartColor = Color.Lerp(colors.At(ground, WhirlixSurfaceType.Asphalt), Color.White, 0.45f);
        dust.EmitAt(ground + new Vector3(0, 0.3f, 0), (int)(settings.Puffs * strength), Vector3.Zero);
    }

    private void Clear()
    {
        flash.Clear();
        sparks.Clear();
        dust.Clear();
    }
}
