namespace Kestrun.Whirlix;

/// <summary>
/// Draws the spinning. The body only slides; the model under it turns at a rate that follows the speed, and tips over
/// more and more as the whirlix runs out of it.
/// </summary>
public sealed class WhirlixVisualSpinAnimator
{
    /// <summary>Slower spins, in degrees per second, count as none.</summary>
    private const float StillRate = 0.01f;

    private readonly Transform spin;
    private readonly Transform? tip;
    private readonly Quaternion spinRest;
    private readonly Quaternion tipRest;
    private (Quaternion Spin, Quaternion Tip)? stoppedPose;
    private float spinAngle;

    /// <summary>Takes the present pose of both as the pose at rest.</summary>
    public WhirlixVisualSpinAnimator(Transform spin, Transform? tip)
    {
        this.spin = spin;
        this.tip = tip;
        spinRest = spin.LocalRotation;
        tipRest = tip?.LocalRotation ?? Quaternion.Identity;
    }

    /// <summary>In degrees per second.</summary>
    public float SpinRate { get; private set; }

    /// <summary>In degrees from upright.</summary>
    public float TipAngle { get; private set; }

    public static float TipAngleForSpeed(float speedKmh, WhirlixPhase phase, WhirlixHandlingSO handling) => phase.IsMoving()
        ? MathF.Max(handling.MaxTipAngleDeg, 0) * (1 - Numbers.Clamp01(speedKmh / MathF.Max(handling.TipStartSpeedKmh, 0.01f)))
        : 0;

    /// <param name="floorRate">See <see cref="WhirlixVisualSpinRate.TargetSpinRate"/>.</param>
    /// <param name="heldTipAngle">The angle at which physics took over, once it has.</param>
    /// <param name="isUpright">The spin alone is drawn.</param>
    public void Tick(
        float speedKmh, WhirlixPhase phase, WhirlixHandlingSO handling, float delta, float floorRate, float? heldTipAngle, bool isUpright = false)
    {
        if (delta <= 0 || phase == WhirlixPhase.Attached)
            return;

        if (phase == WhirlixPhase.Stopped)
        {
            ApplyStoppedPose();
            return;
        }

        SpinRate = WhirlixVisualSpinRate.TargetSpinRate(speedKmh, phase, handling, floorRate);
        if (SpinRate >= StillRate)
            spinAngle = MathF.IEEERemainder(spinAngle + (SpinRate * delta), 360);

        TipAngle = heldTipAngle ?? EaseTip(isUpright ? 0 : TipAngleForSpeed(speedKmh, phase, handling), handling.StoppedTipRampRate, delta);
        ApplyPose();
    }

    /// <summary>Keeps the present pose for as long as the whirlix lies still.</summary>
    public void CaptureStoppedPose()
    {
        SpinRate = 0;
        stoppedPose = (spin.LocalRotation, tip?.LocalRotation ?? Quaternion.Identity);
    }

    /// <summary>Winds the whirlix up, as the launcher does while it is pulled.</summary>
    public void ResetToAngle(float degrees)
    {
        SpinRate = TipAngle = 0;
        spinAngle = MathF.Max(degrees, 0);
        ApplyPose();
    }

    public void ResetPose()
    {
        stoppedPose = null;
        ResetToAngle(0);
    }

    private float EaseTip(float target, float rate, float delta) =>
        rate > 0 ? Numbers.Lerp(TipAngle, target, Smoothing.Share(rate, delta)) : target;

    private void ApplyPose()
    {
        spin.LocalRotation = spinRest * Rotations.AngleAxis(spinAngle, Vector3.UnitY);
        if (tip is not null)
            tip.LocalRotation = tipRest * Rotations.AngleAxis(TipAngle, Vector3.UnitX);
    }

    private void ApplyStoppedPose()
    {
        if (stoppedPose is not { } pose)
            return;

        spin.LocalRotation = pose.Spin;
        if (tip is not null)
            tip.LocalRotation = pose.Tip;
    }
}
