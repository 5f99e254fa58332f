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

    private bool isArmed;
    private int bounces;
    private float seconds;
    private float hopSeconds;

    /// <summary>The whirlix came down too slowly and rolls. It may still bounce when it comes down from the next hop.</summary>
    private bool isRolling;

    /// <summary>With the strength of the bounce, 0 to 1.</summary>
    public event Action<float>? Bounced;

    public bool IsOn => isArmed && !isRolling;

    private bool IsInTime => seconds < motion.Handling.SkipSequenceMaxDurationSeconds;

    private float SpeedRatio => motion.Handling.SkipRatio(motion.SpeedKmh);

    /// <summary>Whether a touch of the ground may throw a whirlix up that was in the air for so long. On a seam of tiles it never does.</summary>
    public static bool IsLauncherSkipAllowed(float airborneSeconds, float leastSeconds, bool isOnSeam) =>
        airborneSeconds >= leastSeconds && !isOnSeam;

    public void Update(float delta)
    {
        if (!isArmed)
            return;

        seconds += delta;
        hopSeconds += delta;
        if (contacts.IsTouching)
            Touch();
        else if (bounces > 0)
            motion.Body.Accelerate(-contacts.Normal * motion.Handling.LauncherSkipExtraAirborneDownforce(SpeedRatio));

        isArmed &= motion.Handling.EnableLauncherSkip && !flight.IsOn && IsInTime;
        motion.IsThrown |= IsOn;
    }

    /// <summary>On a rail nobody skips, but the time for it runs out.</summary>
    public void Wait(float delta)
    {
        seconds += delta;
        isArmed &= IsInTime;
    }

    public override void BeginRun(in RunStart run)
    {
        isArmed = motion.Handling.EnableLauncherSkip && upgrades.Launcher >= motion.Handling.LauncherSkipUnlockLevel;
        bounces = 0;
        seconds = hopSeconds = 0;
        isRolling = false;
    }

    public override void Reset() => isArmed = false;

    private void Touch()
    {
        if (!IsLauncherSkipAllowed(hopSeconds, ShortestHopSeconds, isOnSeam: false))
        {
            if (isRolling)
                hopSeconds = 0;

            return;
        }

        hopSeconds = 0;
        var handling = motion.Handling;
        if (contacts.WasRamp || contacts.Normal.Y < LeastUpright || bounces >= handling.SkipCount)
        {
            isArmed = false;
            return;
        }

        var speed = handling.SkipUpwardMps(bounces, SpeedRatio);
        isRolling = motion.SpeedKmh < handling.MinPlanarSpeedKmhForSkip || speed <= 0;
        if (isRolling)
            return;

        bounces++;
        motion.Velocity += contacts.Normal * MathF.Max(speed - Vector3.Dot(motion.Velocity, contacts.Normal), 0);
        Bounced?.Invoke(speed / MathF.Max(handling.FirstSkipUpwardMpsMin, handling.FirstSkipUpwardMpsMax));
    }
}
