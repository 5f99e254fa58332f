using Game.UI;
using QL.Haptic;
using QL.Sound;
using SpinnerChest;

namespace UI.Screens.IdleScreen;

/// <summary>Keeps the countdown to the free chest going, and shows on its button when it can be opened.</summary>
public sealed class IdleChestButtonPresenter : Component, IFrameUpdate
{
    private int shown = -1;

    [Inject]
    public IdleChestCooldownTimer Timer { get; set; } = null!;

    public required IconButton Button { get; init; }

    public void FrameUpdate()
    {
        Timer.EnsureStarted();
        // The last second is still one to wait for.
        var seconds = Timer.IsReady ? 0 : 1 + (int)Timer.Remaining.TotalSeconds;
        if (seconds == shown)
            return;

        if (seconds == 0 && shown > 0)
            Call();

        shown = seconds;
        Button.TimeToWait = seconds > 0 ? GameUtility.FormatClock(TimeSpan.FromSeconds(seconds)) : "";
        Button.Badge = seconds > 0 ? "" : "!";
    }

    /// <summary>The player has seen it count down, now or before the last run.</summary>
    private static void Call()
    {
        HapticService.PlayPreset(HapticPresetId.ChestReadyMedium);
        SoundService.Play(SoundPresetId.ChestReady);
    }
}
