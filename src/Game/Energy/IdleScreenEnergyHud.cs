using QL.Haptic;
using QL.Sound;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>Keeps the pill of a screen at what the player has. What still flies there counts when it lands.</summary>
public sealed class IdleScreenEnergyHud : Component, IFrameUpdate
{
    private EnergyStatus? shown;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    public required EnergyPill Pill { get; init; }

    public ScreenType Screen { get; init; } = ScreenType.Idle;

    public void FrameUpdate()
    {
        var now = Energy.StatusWithout(Incoming);
        if (now == shown)
            return;

        if (shown is { } before && before.Count != now.Count)
        {
            Pill.Pop();
            if (now.Count < before.Count)
                SoundService.Play(SoundPresetId.EnergyUse);
        }

        shown = now;
        Pill.Show(now);
    }

    protected override void OnEnabled()
    {
        Counters.Register(RewardType.Energy, Screen, Pill.Pill.Icon.Rect);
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
