/*
 * Shows and sounds what a whirlix does to a lake. Wade is driven from outside in physics steps and
 * only sheds drops and sounds, while FallIn picks the one whirlix that FrameUpdate then follows.
 * Until that one is gone or leaves the Stopped phase, Follow writes the ring and the clear place
 * into the surface's shader overrides. Splash restarts the ring, both for the fall and for the
 * breaking apart.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.Whirlix;
using QL.Sound;

namespace Environment.Props;

/// <summary>
/// What a lake shows of a whirlix in it: drops fly, a white ring widens, and the water clears above the one that sinks.
/// </summary>
/// <param name="surface">Its shader draws the ring and the clear place.</param>
internal sealed class WaterSplash(Renderer surface, ParticleSystem drops) : Component, IFrameUpdate
{
    private const int DropsOfFall = 20;
    private const int DropsOfBreak = 8;
    private const float RingMeters = 3;
    private const float RingSeconds = 1.5f;
    private const float ClearMeters = 3.2f;
    private const float ClearingSeconds = 1;

    /// <summary>Between two drops of a whirlix that wades.</summary>
    private const float MetresPerDrop = 0.25f;

    /// <summary>A whirlix that wavers along the shore is heard once.</summary>
    private const float SecondsBetweenSounds = 0.8f;

    private static readonly ShaderProperty Ring = "_Ring";
    private static readonly ShaderProperty Sunk = "_Sunk";

    private WhirlixController? sinking;
    private bool isBroken;
    private Vector3 ringPlace;
    private float ringSeconds;
    private float clearing;
    private float wadedMetres;
    private float silentSeconds;

    /// <summary>
    /// It emits nothing by itself; drops appear only through EmitAt.
    /// </summary>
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
        SizeOverLife = Curve.Linear(0, 1, 1, 0.3f),
        StartColors = ColorGradient.Fade(Color.FromHex("BDF1FF"), Color.White),
    };

    /// <summary>Call it in each physics step in which something wades.</summary>
    public void Wade(Vector3 place, float speed)
    {
        // The rest of the way is carried over to the next call. With steps of 0.02 s, 20 m/s adds
        // 0.4 m: one drop now and 0.15 m kept, then 0.55 m gives two.
        wadedMetres += speed * Clock.FixedDelta;
        while (wadedMetres > MetresPerDrop)
        {
            wadedMetres -= MetresPerDrop;
            drops.EmitAt(place);
        }

        if (silentSeconds <= 0)
            SoundService.Play(SoundPresetId.WaterSplash, volume: 0.35f, pitch: 1.4f);

        // Refilled by each call, not only when a sound was played, so steady wading stays silent
        // until it has paused for 0.8 s.
        silentSeconds = SecondsBetweenSounds;
    }

    /// <summary>
    /// The whirlix must be in the Stopped phase by the next frame update, or Follow ends the show
    /// at once. A later fall replaces the one being followed.
    /// </summary>
    public void FallIn(WhirlixController whirlix, Vector3 place)
    {
        (sinking, isBroken, clearing) = (whirlix, false, 0);
        Splash(place, DropsOfFall);
        SoundService.Play(SoundPresetId.WaterSplash);
    }

    public void FrameUpdate()
    {
        // Counts down also while nothing sinks, since wading relies on it.
        silentSeconds -= World.Clock.Delta;
        if (sinking is not null)
            Follow(sinking);
    }

    private void Follow(WhirlixController whirlix)
    {
        // Both overrides are zeroed on the way out, or the surface would keep the last values
        // written.
        if (!whirlix.Exists() || whirlix.Phase != WhirlixPhase.Stopped)
        {
            sinking = null;
            surface.Overrides.Set(Ring, Vector4.Zero);
            surface.Overrides.Set(Sunk, Vector4.Zero);
            return;
        }

        var place = whirlix.Center;
        if (whirlix.IsDisassembled && !isBroken)
        {
            isBroken = true;
            Splash(place, DropsOfBreak);
        }

        ringSeconds += World.Clock.Delta;
        clearing += World.Clock.Delta / ClearingSeconds;
        var t = Numbers.Clamp01(ringSeconds / RingSeconds);
        // The radius grows fast, then slows, while the last value falls from 1 to 0: after 0.75 s
        // they are 2.25 m and 0.75, after 1.5 s 3 m and 0.
        surface.Overrides.Set(Ring, new Vector4(ringPlace.X, ringPlace.Z, RingMeters * (1 - ((1 - t) * (1 - t))), 1 - (t * t)));
        // Unlike the ring, which stays where the last splash was, this place moves with the
        // whirlix.
        surface.Overrides.Set(Sunk, new Vector4(place.X, place.Z, ClearMeters, Numbers.SmoothStep(clearing)));
    }

    private void Splash(Vector3 place, int count)
    {
        (ringPlace, ringSeconds) = (place, 0);
        drops.EmitAt(place, count);
    }
}
