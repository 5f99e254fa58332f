using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// A speed bonus along the course for a few seconds. While it lasts the ground takes little speed away, until the whirlix
/// hits something.
/// </summary>
public sealed class PlayerBoost(WhirlixMotion motion, GroundProbe ground, WhirlixHeading heading, WhirlixServices services) : RunPart
{
    private PlayerBoostRuntimeSettings settings;

    /// <summary>What the boost has added to the velocity.</summary>
    private Vector3 share;

    /// <summary>The speed without the boost, which falls only slowly.</summary>
    private float carriedSpeed;

    private int charges;
    private float remaining;
    private bool isInterrupted;

    public event Action? BoostActivated;

    public bool IsBoostActive => remaining > 0;

    /// <summary>A boost is bought, this run has one left, and it would help here.</summary>
    public bool CanStartBoost => IsReady && services.Boosts?.GetBoost(evenIfLocked: false) is { IsValid: true };

    /// <summary>Of the running boost, 1 to 0.</summary>
    public float BoostRemainingFraction => IsBoostActive ? Numbers.Clamp01(remaining / settings.DurationSeconds) : 0;

    /// <summary>Of the running boost. Each upgrade of the booster adds some.</summary>
    public float SpeedBonusKmh => IsBoostActive ? settings.SpeedBonusKmh : 0;

    /// <summary>By how much the speed may exceed the level's cap.</summary>
    public float SpeedCapBonusKmh => IsBoostActive && motion.Handling.PlayerBoostAllowExceedMaxSpeedCap ? settings.SpeedBonusKmh : 0;

    /// <summary>How much wider the run is seen during a boost; null at other times.</summary>
    public ViewKick? ViewKick => IsBoostActive
        ? new(motion.Handling.PlayerBoostFovBonusDegrees, motion.Handling.PlayerBoostFovBlendInSeconds, motion.Handling.PlayerBoostFovBlendOutSeconds)
        : null;

    private bool IsReady => charges > 0 && !IsBoostActive && !IsOnCliff;

    /// <summary>Only a boost could climb the cliffs around the land, so there is none on them.</summary>
    private bool IsOnCliff => ground.SupportNormal.Y < motion.Handling.PlayerBoostMinGroundNormalDot;

    /// <param name="bypassAvailability">Developers may boost without having bought one.</param>
    public bool TryStartBoost(bool bypassAvailability = false)
    {
        if (!IsReady || services.Boosts?.GetBoost(bypassAvailability) is not { IsValid: true } boost)
            return false;

        settings = boost;
        remaining = boost.DurationSeconds;
        charges--;
        isInterrupted = false;
        carriedSpeed = 0;
        share = Vector3.UnitZ * Speed.ToMps(boost.SpeedBonusKmh);
        motion.Velocity += share;
        Apply(Clock.FixedDelta);
        BoostActivated?.Invoke();
        return true;
    }

    public override void BeginRun(in RunStart run) => charges = motion.Handling.EnableDevDoublePlayerBoost ? 2 : 1;

    public override void EndRun(WhirlixPhase end)
    {
        // One that went on would carry a won whirlix far past the place where it is to rest.
        if (end == WhirlixPhase.Stopped || motion.Handling.WonDragPerSecond > 0)
            Reset();
    }

    public override void Reset()
    {
        End();
        charges = 0;
    }

    public override void ContactBegan(in Contact contact)
    {
        if (IsBoostActive && !ImpactJudge.IsGroundLike(contact, motion.Handling))
            isInterrupted = true;
    }

    /// <summary>The land is one long contact, so whoever runs into one of its cliffs begins none.</summary>
    public override void ContactStayed(in Contact contact)
    {
        if (GroundContacts.IsGroundLayer(contact.Other.Object.Layer, motion.Handling) && IsHeadOn(contact))
            ContactBegan(contact);
    }

    public void CountDown(float delta)
    {
        if (IsBoostActive && (remaining -= delta) <= 0)
            End();
    }

    public void Apply(float delta)
    {
        if (!IsBoostActive)
            return;

        if (IsOnCliff)
        {
            motion.Velocity -= share;
            End();
            return;
        }

        if (!isInterrupted && motion.Handling.PlayerBoostMaxDecelerationMps2 > 0)
            Hold(delta);
    }

    /// <summary>The velocity stays; the speed cap then brings it down.</summary>
    private void End()
    {
        remaining = 0;
        share = Vector3.Zero;
    }

    private bool IsHeadOn(in Contact contact)
    {
        var limit = motion.Handling.PlayerBoostMaxCliffImpactMps;
        foreach (var point in contact.Points)
        {
            if (limit > 0 && Vector3.Dot(motion.StepEndVelocity, point.Normal) < -limit)
                return true;
        }

        return false;
    }

    /// <summary>The ground takes the whirlix's own speed away only slowly, and nothing of the boost's, wherever it is steered.</summary>
    private void Hold(float delta)
    {
        var along = motion.Velocity.ProjectOnPlane(ground.SupportNormal);
        var boosted = share.Length();
        var least = carriedSpeed - (motion.Handling.PlayerBoostMaxDecelerationMps2 * delta);
        carriedSpeed = MathF.Max(0, MathF.Max(along.Length() - boosted, least));
        if (along.Length() < boosted + carriedSpeed)
            motion.Velocity += (heading.Travel * (boosted + carriedSpeed)) - along;
    }
}
