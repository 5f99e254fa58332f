using Game.UI;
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
            Pill.Pop();

        shown = now;
        Pill.Show(count, Energy.TimeToNext is { } time ? GameUtility.FormatClock(time) : "");
    }

    protected override void OnEnabled()
    {
        Counters.Register(RewardType.Energy, ScreenType.Idle, Pill.Pill.Icon.Rect);
        Energy.LaunchRefused += Refuse;
    }

    protected override void OnDisabled() => Energy.LaunchRefused -= Refuse;

    private void Refuse()
    {
        SoundService.Play(SoundPresetId.Locked);
        Pill.Refuse();
    }
}
