namespace Kestrun.Whirlix;

/// <summary>
/// Lets a strong launch skip over the ground like a flat stone: its first touches throw it up again, each lower than the one
/// before. Then the guards of <see cref="GroundAdherence"/> keep it down.
/// </summary>
public sealed class LauncherSkip(WhirlixMotion motion, GroundContacts contacts, RampFlight flight, RunUpgrades upgrades) : RunPart
{
    /// <summary>A whirlix that comes down sooner has not really been up.</summary>
    private const float ShortestHopSeconds = 0.12f;

    /// <summary>Steeper ground would throw the whirlix aside.</summary>
    private const float LeastUpright = 0.82f;

    private int bounces;
    private float seconds;
    private float hopSeconds;

    /// <summary>With the strength of the bounce, 0 to 1.</summary>
    public event Action<float>? Bounced;

    public bool IsOn { get; private set; }

    private float SpeedRatio => Numbers.InverseLerp(
        motion.Handling.MinPlanarSpeedKmhForSkip, motion.Handling.ReferencePlanarSpeedKmhForSkip, motion.SpeedKmh);

    public void Update(float delta)
    {
        if (!IsOn)
            return;

        seconds += delta;
        hopSeconds += delta;
        if (contacts.IsTouching)
            Touch();
        else if (bounces > 0)
            motion.Body.Accelerate(-contacts.Normal * motion.Handling.LauncherSkipExtraAirborneDownforce(SpeedRatio));

        IsOn &= !flight.IsOn && seconds < motion.Handling.SkipSequenceMaxDurationSeconds;
        motion.IsThrown |= IsOn;
    }

    public override void BeginRun(in RunStart run)
    {
        IsOn = motion.Handling.EnableLauncherSkip && upgrades.Launcher >= motion.Handling.LauncherSkipUnlockLevel;
        bounces = 0;
        seconds = hopSeconds = 0;
    }

    public override void Reset() => IsOn = false;

    private void Touch()
    {
        if (hopSeconds < ShortestHopSeconds)
            return;

        hopSeconds = 0;
        var handling = motion.Handling;
        var speed = handling.SkipUpwardMps(bounces, SpeedRatio);
        if (contacts.WasRamp || contacts.Normal.Y < LeastUpright || bounces >= handling.SkipCount || speed <= 0)
        {
            IsOn = false;
            return;
        }

        bounces++;
        motion.Velocity += contacts.Normal * MathF.Max(speed - Vector3.Dot(motion.Velocity, contacts.Normal), 0);
        Bounced?.Invoke(speed / handling.FirstSkipUpwardMpsMax);
    }
}
