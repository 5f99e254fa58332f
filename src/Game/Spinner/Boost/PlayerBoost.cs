namespace Kestrun.Whirlix;

/// <summary>
/// A speed bonus along the course for a few seconds. While it lasts the ground takes little speed away, until the whirlix
/// hits something.
/// </summary>
public sealed class PlayerBoost(WhirlixMotion motion, GroundProbe ground, WhirlixHeading heading)
{
    private PlayerBoostRuntimeSettings settings;

    /// <summary>The boost's part of the present velocity.</summary>
    private Vector3 share;

    /// <summary>The speed without the boost, which falls only slowly.</summary>
    private float carriedSpeed;

    private float remaining;
    private bool isInterrupted;

    public bool IsActive => remaining > 0;

    /// <summary>How many this run still has.</summary>
    public int Charges { get; private set; }

    public float RemainingFraction => IsActive ? Numbers.Clamp01(remaining / settings.DurationSeconds) : 0;

    /// <summary>By how much the speed may exceed the level's cap.</summary>
    public float SpeedCapBonusKmh => IsActive && settings.AllowExceedMaxSpeedCap ? settings.SpeedBonusKmh : 0;

    public void BeginRun()
    {
        End();
        Charges = motion.Handling.EnableDevDoublePlayerBoost ? 2 : 1;
    }

    public void Start(PlayerBoostRuntimeSettings boost)
    {
        settings = boost;
        remaining = boost.DurationSeconds;
        Charges--;
        isInterrupted = false;
        carriedSpeed = motion.Velocity.ProjectOnPlane(ground.SupportNormal).Length();
        Apply(Clock.FixedDelta);
    }

    /// <summary>The velocity stays; the speed cap then brings it down.</summary>
    public void End()
    {
        remaining = 0;
        share = Vector3.Zero;
    }

    public void CountDown(float delta)
    {
        if (IsActive && (remaining -= delta) <= 0)
            End();
    }

    public void Interrupt() => isInterrupted = true;

    public void Apply(float delta)
    {
        if (!IsActive)
            return;

        var along = motion.Velocity.ProjectOnPlane(ground.SupportNormal);
        var away = motion.Velocity - along;
        var own = Hold(along - share, delta);
        share = Vector3.UnitZ * Speed.ToMps(settings.SpeedBonusKmh);
        motion.Velocity = away + own + share;
    }

    private Vector3 Hold(Vector3 own, float delta)
    {
        var speed = own.Length();
        var least = carriedSpeed - (motion.Handling.PlayerBoostMaxDecelerationMps2 * delta);
        if (isInterrupted || motion.Handling.PlayerBoostMaxDecelerationMps2 <= 0 || speed >= least)
        {
            carriedSpeed = speed;
            return own;
        }

        carriedSpeed = least;
        return (speed > 1e-4f ? own / speed : heading.Travel) * least;
    }
}
