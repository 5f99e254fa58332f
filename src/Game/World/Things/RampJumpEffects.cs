using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.World.Ground;
using QL.Haptic;
using QL.Sound;
using Scriptables;

namespace Environment.Props;

/// <summary>A jump off a ramp as players see, hear and feel it: stars fly along, a ring of dust stays at the lip.</summary>
public sealed class RampJumpEffects
{
    /// <summary>In metres a second, away from the way of the whirlix.</summary>
    private const float StarSpread = 5;

    private static readonly Material Bright = EffectMaterials.Flat();
    private static readonly Material Dusty = EffectMaterials.Dust();

    private readonly int starCount;
    private readonly ParticleSystem stars;
    private readonly ParticleSystem dust;
    private readonly GroundColors colors;
    private readonly GameSetttingsSO settings;

    /// <param name="ramp">Owns the particles.</param>
    /// <param name="starCount">More for a bigger ramp.</param>
    public RampJumpEffects(SceneObject ramp, int starCount)
    {
        this.starCount = starCount;
        colors = new GroundColors(ramp.World);
        settings = ramp.World.Settings<GameSetttingsSO>();
        stars = ramp.Transform.AddBurst("Stars", new ParticleSystem
        {
            Material = Bright,
            Mesh = ParticleMeshes.Star,
            Facing = ParticleFacing.Tumbling,
            Lifetime = new FloatRange(0.6f, 1),
            Gravity = 6,
            Size = new FloatRange(0.24f, 0.42f),
            SizeOverLife = new Curve(new CurveKey(0, 0.3f), new CurveKey(0.15f, 1.2f), new CurveKey(0.7f, 1), new CurveKey(1, 0)),
            SpinDegrees = new FloatRange(-500, 500),
            StartColors = ColorGradient.Fade(Color.FromHex("FFC81E"), Color.FromHex("FFEB70")),
        });
        dust = ramp.Transform.AddBurst("Dust", new ParticleSystem
        {
            Material = Dusty,
            Shape = new ParticleRing(0.7f, 0.1f, 0.15f),
            Lifetime = new FloatRange(0.4f, 0.6f),
            Speed = 4.5f,
            Drag = 3,
            Size = new FloatRange(0.5f, 0.7f),
            SizeOverLife = Curve.Linear(0, 0.6f, 1, 1.8f),
            ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.5f }, 0.1f),
        });
    }

    /// <param name="position">Of the whirlix, at the lip.</param>
    /// <param name="velocity">Of the whirlix.</param>
    public void Play(Vector3 position, Vector3 velocity)
    {
        HapticService.PlayPreset(HapticPresetId.RampJumpMedium);
        SoundService.Play(SoundPresetId.RampJump);
        // Dust is paler than the ground that it comes from.
        dust.StartColor = Color.Lerp(colors.At(position), Color.White, 0.35f);
        dust.EmitAt(position, 20);

        // Left behind, the stars would be out of sight at once.
        var speed = MathF.Max(velocity.Length(), 1);
        if (settings.AlignRampJumpParticlesToSpinner)
            stars.Transform.Rotation = Rotations.Look(velocity);
        else
            stars.Transform.LocalRotation = Quaternion.Identity;

        stars.Shape = new ParticleCone(float.RadiansToDegrees(MathF.Atan(StarSpread / speed)), 0.8f);
        stars.Speed = new FloatRange(speed * 0.7f, speed * 1.05f);
        stars.EmitAt(position + new Vector3(0, 0.6f, 0), starCount);
    }
}
