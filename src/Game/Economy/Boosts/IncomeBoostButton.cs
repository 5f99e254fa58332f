using Boosters;
using Engine.UI;
using Game.Economy;
using Game.UI;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace UI.IncomeBoostButton;

/// <summary>Gives more income for an advert, as long as there are adverts, and shows how long it lasts. Another advert makes it last longer.</summary>
public sealed class IncomeBoostButton : Component, IFrameUpdate
{
    /// <summary>On top of what the settings say.</summary>
    private const float ExtraMinutes = 60;

    private (int Seconds, bool CanWatch) shown;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    [Inject("adName")]
    public GenericParameter<string> AdvertName { get; set; } = null!;

    public AdvertOffer Advert { get; init; } = new("default");

    public required IncomeBoostBlock Block { get; init; }

    private TimeSpan Duration => TimeSpan.FromMinutes(Settings.GetIncomeBoostSettings().DurationMinutes + ExtraMinutes);

    public void FrameUpdate()
    {
        var isRunning = Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining);
        var now = (isRunning ? (int)remaining.TotalSeconds : -1, Advert.CanWatch);
        if (now != shown)
            Refresh(now, remaining);
    }

    protected override void OnCreated() => Block.Button.Clicked += () => Watch().Forget("The advert for more income");

    protected override void OnEnabled()
    {
        shown = (-2, false);
        FrameUpdate();
    }

    private async Task Watch()
    {
        if (!await Advert.WatchAsync())
            return;

        AdvertName.Value = "rwIdleIncomex2";
        Boosts.Extend(BoostType.IncomeBoost, Duration);
        SoundService.Play(SoundPresetId.Success);
        GameEvents.IncomeBoostActivated.Raise();
    }

    private void Refresh((int Seconds, bool CanWatch) now, TimeSpan remaining)
    {
        shown = now;
        var isRunning = now.Seconds >= 0;
        Block.Object.IsActiveSelf = isRunning || now.CanWatch;
        Block.Show(
            GameUtility.FormatMultiplier(Boosts.FactorOf(BoostType.IncomeBoost)),
            isRunning ? GameUtility.FormatDurationShort(remaining) : $"+{GameUtility.FormatDurationShort(Duration)}",
            isRunning ? Boosts.RemainingShareOf(BoostType.IncomeBoost) : null,
            now.CanWatch);
    }
}
