using Engine.Effects;
using Engine.Graphics;
using QL.Sound;

namespace Environment.Props;

/// <summary>What water does when something falls into it: drops fly, and a white ring widens on the surface.</summary>
/// <param name="surface">Its shader draws the ring.</param>
internal sealed class WaterSplash(Renderer surface, ParticleSystem drops) : Component, IFrameUpdate
{
    private const int DropsOfFall = 20;
    private const float RingMeters = 3;
    private const float RingSeconds = 1.5f;

    /// <summary>Between two drops of a whirlix that wades.</summary>
    private const float MetresPerDrop = 0.25f;

    /// <summary>Who wavers along the shore is heard once.</summary>
    private const float SecondsBetweenSounds = 0.8f;

    private static readonly ShaderProperty Ring = "_Ring";

    private Vector3 place;
    private float ringSeconds = RingSeconds;
    private float wadedMetres;
    private float silentSeconds;

    public static ParticleSystem Drops() => new()
    {
        Material = EffectMaterials.Solid(),
        Mesh = ParticleMeshes.Ball,
        Facing = ParticleFacing.Tumbling,
        IsEmitting = false,
        Shape = new ParticleRing(0.7f, 0.4f, 0.75f),
        MaxParticles = 80,
        Lifetime = new FloatRange(0.5f, 0.95f),
        Speed = new FloatRange(3, 7),
        Gravity = 14,
        Size = new FloatRange(0.1f, 0.26f),
        SizeOverLife = Engine.Motion.Curve.Linear(0, 1, 1, 0.3f),
        StartColors = ColorGradient.Fade(Color.FromHex("BDF1FF"), Color.White),
    };

    /// <summary>Call it in each physics step in which something wades.</summary>
    public void Wade(Vector3 at, float speed)
    {
        wadedMetres += speed * Clock.FixedDelta;
        while (wadedMetres > MetresPerDrop)
        {
            wadedMetres -= MetresPerDrop;
            drops.EmitAt(at);
        }

        if (silentSeconds <= 0)
            SoundService.Play(SoundPresetId.WaterSplash, volume: 0.35f, pitch: 1.4f);

        silentSeconds = SecondsBetweenSounds;
    }

    public void FallIn(Vector3 at)
    {
        (place, ringSeconds, silentSeconds) = (at, 0, SecondsBetweenSounds);
        drops.EmitAt(at, DropsOfFall);
        SoundService.Play(SoundPresetId.WaterSplash);
    }

    public void FrameUpdate()
    {
        silentSeconds -= World.Clock.Delta;
        if (ringSeconds >= RingSeconds)
            return;

        ringSeconds += World.Clock.Delta;
        var t = Numbers.Clamp01(ringSeconds / RingSeconds);
        surface.Overrides.Set(Ring, new Vector4(place.X, place.Z, RingMeters * (1 - ((1 - t) * (1 - t))), 1 - (t * t)));
    }
}
