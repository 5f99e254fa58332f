using Game.UI;
using QL.Haptic;
using QL.Sound;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>Keeps the pill of the idle screen at what the player has. What still flies there counts when it lands.</summary>
public sealed class IdleScreenEnergyHud : Component, IFrameUpdate
{
    private (int Count, int Seconds)? shown;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    public required EnergyPill Pill { get; init; }

    public void FrameUpdate()
    {
        Pill.Object.IsActiveSelf = Energy.IsActive;
        var count = Energy.CountWithout(Incoming);
        var now = (count, (int)(Energy.TimeToNext?.TotalSeconds ?? -1));
        if (now == shown)
            return;

        if (shown is { } before && before.Count != count)
        {
            Pill.Pop();
            if (count < before.Count)
                SoundService.Play(SoundPresetId.EnergyUse);
        }

        shown = now;
        Pill.Show(count, Energy.TimeToNext is { } time ? GameUtility.FormatClock(time) : "");
    }

    protected override void OnEnabled()
    {
        Counters.Register(RewardType.Energy, ScreenType.Idle, Pill.Pill.Icon.Rect);
        Energy.LaunchRefused += Refuse;
        Energy.EnergyReturned += Welcome;
    }

    protected override void OnDisabled()
    {
        Energy.LaunchRefused -= Refuse;
        Energy.EnergyReturned -= Welcome;
    }

    private static void Welcome()
    {
        HapticService.PlayPreset(HapticPresetId.EnergyBackLight);
        SoundService.Play(SoundPresetId.EnergyBack);
    }

    private void Refuse()
    {
        HapticService.PlayPreset(HapticPresetId.EnergyRefusedMedium);
        SoundService.Play(SoundPresetId.EnergyRefused);
        Pill.Refuse();
    }
}
