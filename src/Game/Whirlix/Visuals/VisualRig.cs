namespace Kestrun.Whirlix;

/// <summary>Finds the pivots of the model that spin and tip, and moves them after each frame.</summary>
public sealed class VisualRig(Transform whirlix) : RunPart
{
    private const string PartsRoot = "UpgradeableParts";
    private const string PartsPivot = PartsRoot + "/MotionOffsetPivot";
    private const string TipName = "VisualTipPivot";

    private WhirlixVisualSpinAnimator? animator;
    private float? heldTipAngle;
    private float heldSpinRate;

    /// <summary>How far the launcher has wound the whirlix up, in degrees.</summary>
    public float WindUpDegrees { get; set; }

    /// <summary>In degrees per second.</summary>
    public float SpinRate => animator?.SpinRate ?? 0;

    /// <summary>All that is drawn of the whirlix. Tricks turn it.</summary>
    public Transform? Parts { get; private set; }

    /// <summary>What effects shake and lift, so that they don't disturb spin, tip or physics.</summary>
    public Transform MotionOffsetPivot => whirlix.Find(PartsPivot) ?? whirlix;

    /// <summary>Looks at the model, new or dressed anew, and takes its pose as the one at rest.</summary>
    public void Bind()
    {
        Reset();
        Parts = whirlix.Find(PartsRoot);
        animator = whirlix.Find(PartsPivot + "/VisualSpinPivot") is { } spin
            ? new WhirlixVisualSpinAnimator(spin, EnsureTipPivot(spin))
            : null;
    }

    /// <param name="phase">While a failed whirlix coasts on, this is still <see cref="WhirlixPhase.Spinning"/>.</param>
    /// <param name="isUpright">Something else leans the whirlix.</param>
    public void Tick(float speedKmh, WhirlixPhase phase, WhirlixHandlingSO handling, float delta, bool isUpright)
    {
        if (phase == WhirlixPhase.Attached)
            animator?.ResetToAngle(WindUpDegrees);
        else
            animator?.Tick(speedKmh, phase, handling, delta, heldSpinRate, heldTipAngle, isUpright);
    }

    /// <summary>From now on physics tips the body; the drawn tip and the spin stay as they are.</summary>
    public void HoldTip()
    {
        heldTipAngle = animator?.TipAngle;
        heldSpinRate = SpinRate;
    }

    /// <summary>The drawn tip follows the speed again, from where it was held.</summary>
    public void ReleaseTip()
    {
        heldTipAngle = null;
        heldSpinRate = 0;
    }

    public void CaptureStoppedPose() => animator?.CaptureStoppedPose();

    public override void Reset()
    {
        ReleaseTip();
        animator?.ResetPose();
    }

    /// <summary>Models may bring the pivot; otherwise one is put between the spin and all that it carries.</summary>
    private static Transform EnsureTipPivot(Transform spin)
    {
        if (spin.Find(TipName) is { } existing)
            return existing;

        var tip = new SceneObject(TipName, spin).Transform;
        while (spin.Children[0] != tip)
            spin.Children[0].SetParent(tip, keepWorldPose: false);

        return tip;
    }
}
