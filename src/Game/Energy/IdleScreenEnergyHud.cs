using QL.Sound;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>Keeps the pill of the idle screen at what the player has. What still flies there counts when it lands.</summary>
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

    public void FrameUpdate()
    {
        var now = Energy.StatusWithout(Incoming);
        if (now == shown)
            return;

        if (shown is { } before && before.Count != now.Count)
            Pill.Pop();

        shown = now;
        Pill.Show(now);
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
