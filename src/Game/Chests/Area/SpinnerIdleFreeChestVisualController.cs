using QL.Haptic;
using QL.Sound;

namespace SpinnerChest.Idle;

/// <summary>
/// The chest itself. It waits and wants to be opened; then it leaps, its lid flies up, and light and coins burst out. The next
/// one waits again.
/// </summary>
public sealed class SpinnerIdleFreeChestVisualController : Component, IFrameUpdate
{
    /// <summary>From the pose in which the tap finds it.</summary>
    private const float BlendSeconds = 0.08f;

    /// <summary>Of the lid, in degrees, for something to be seen inside.</summary>
    private const float LeastGap = 0.5f;

    private Transform lid = null!;
    private Quaternion rest;
    private ChestEffects effects = null!;
    private ChestTreasure treasure = null!;
    private ChestLight light = null!;
    private ChestPose shown;
    private ChestPose before;
    private float time;

    public bool IsOpen { get; private set; }

    /// <summary>Light comes out of it, from the burst on.</summary>
    public bool IsLit { get; private set; }

    /// <summary>1 in the moment of the burst, and soon 0 again.</summary>
    public float Flash { get; private set; }

    public void FrameUpdate()
    {
        var last = time;
        time += World.Clock.Delta;
        if (IsOpen)
        {
            var sinceBurst = time - ChestPose.BurstSeconds;
            IsLit = sinceBurst >= 0;
            Flash = IsLit ? MathF.Exp(-5 * sinceBurst) : 0;
            Show(ChestPose.Lerp(before, ChestPose.Opening(time), time / BlendSeconds));
            treasure.Show(isSeen: shown.LidDegrees > LeastGap, sinceBurst);
            if (IsLit && last < ChestPose.BurstSeconds)
                Burst();
        }
        else
        {
            Show(ChestPose.Waiting(time));
            treasure.Show(isSeen: shown.LidDegrees > LeastGap, seconds: 0);
            if (Rounds(time) > Rounds(last))
                effects.Glint();

            if (ChestPose.LandingBetween(last, time) is > 0 and var force)
                Land(force);
        }
    }

    protected override void OnCreated()
    {
        lid = Transform.Find("Lid") ?? throw new InvalidOperationException("The chest has no lid.");
        rest = Transform.LocalRotation;
        effects = new ChestEffects(Transform.Parent!);
        treasure = new ChestTreasure(Transform);
        light = new ChestLight(Transform, lid);
    }

    protected override void OnEnabled()
    {
        GameEvents.ChestAreaEntered += ShowNext;
        GameEvents.ChestOpening += Open;
        Wait();
    }

    protected override void OnDisabled()
    {
        GameEvents.ChestAreaEntered -= ShowNext;
        GameEvents.ChestOpening -= Open;
    }

    /// <summary>How often it has rattled.</summary>
    private static int Rounds(float seconds) => (int)MathF.Floor((seconds - ChestPose.RattleSeconds) / ChestPose.WaitingRound) + 1;

    private static void Land(float force)
    {
        HapticService.PlayPreset(HapticPresetId.ChestLandLight);
        SoundService.Play(SoundPresetId.ChestLand, force);
    }

    /// <summary>One that waits already may be announced again.</summary>
    private void ShowNext()
    {
        if (IsOpen)
            Wait();
    }

    private void Wait()
    {
        (IsOpen, IsLit, Flash, time) = (false, false, 0, 0);
        effects.Clear();
        Show(ChestPose.Waiting(0));
        treasure.Show(isSeen: false, seconds: 0);
    }

    private void Open()
    {
        effects.Clear();
        (IsOpen, before, time) = (true, shown, 0);
        HapticService.PlayPreset(HapticPresetId.ChestOpen);
        SoundService.Play(SoundPresetId.ChestOpen);
    }

    private void Burst()
    {
        effects.Burst();
        HapticService.PlayPreset(HapticPresetId.ChestBurstHeavy);
        SoundService.Play(SoundPresetId.FinishCoinBlast);
    }

    private void Show(ChestPose pose)
    {
        shown = pose;
        var width = 1 / MathF.Sqrt(pose.Stretch);
        Transform.SetLocalPose(new Vector3(0, pose.Lift, 0), rest * Rotations.FromEuler(0, 0, pose.LeanDegrees));
        Transform.LocalScale = new Vector3(width, pose.Stretch, width);
        lid.LocalRotation = Rotations.FromEuler(pose.LidDegrees, 0, 0);
        light.Show(IsLit ? 1 + Flash : 0, pose.Lift);
    }
}
