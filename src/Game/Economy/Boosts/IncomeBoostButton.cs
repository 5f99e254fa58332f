using Boosters;
using Engine.Localization;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Managers.Ads;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Screens;

namespace UI.IncomeBoostButton;

/// <summary>Leads to the <see cref="IncomeBoostOffer"/> as long as there are adverts, and shows how long it lasts.</summary>
public sealed class IncomeBoostButton : Component, IFrameUpdate
{
    /// <summary>On the first level: before that, players learn what coins and upgrades are.</summary>
    private const int FewestUpgrades = 7;

    private Texts texts = null!;
    private (int Seconds, bool IsOffered, bool CanWatch) shown;
    private bool isBeginner;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    [Inject]
    public AdvertSupply Adverts { get; set; } = null!;

    [Inject]
    public IFirstLevelUpgradeTotal Upgrades { get; set; } = null!;

    /// <summary>Whoever begins again on the first level is no beginner.</summary>
    [Inject("ReachedMaxLevelID")]
    public GenericParameter<int> ReachedLevel { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public required IncomeBoostBlock Block { get; init; }

    /// <summary>What the button depends on; the seconds are -1 while no boost lasts.</summary>
    private (int Seconds, bool IsOffered, bool CanWatch) Now => (
        Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining) ? (int)remaining.TotalSeconds : -1,
        !isBeginner && Adverts.HasRewarded(),
        AdService.IsRewardedReady());

    public void FrameUpdate()
    {
        if (Now != shown)
            Refresh();
    }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        Block.Button.Opens(ScreenType.Booster);
    }

    protected override void OnEnabled()
    {
        texts.LanguageChanged += Refresh;
        isBeginner = ReachedLevel.Value <= 1 && Upgrades.GetFirstLevelUpgradeTotal() < FewestUpgrades;
        Refresh();
    }

    protected override void OnDisabled() => texts.LanguageChanged -= Refresh;

    private void Refresh()
    {
        shown = Now;
        var isRunning = shown.Seconds >= 0;
        Block.Object.IsActiveSelf = isRunning || shown.IsOffered;
        Block.Show(
            GameUtility.FormatMultiplier(Boosts.FactorOf(BoostType.IncomeBoost)),
            isRunning ? GameUtility.FormatDurationShort(TimeSpan.FromSeconds(shown.Seconds)) : $"+{GameUtility.FormatDurationShort(IncomeBoostOffer.DurationFrom(Settings))}",
            isRunning ? Boosts.RemainingShareOf(BoostType.IncomeBoost) : null,
            shown.CanWatch);
    }
}
