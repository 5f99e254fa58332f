/*
 * Shows the income boost as one button that either counts down the running boost or offers more
 * time for an advert. FrameUpdate compares the state with the one last drawn and redraws only on a
 * difference. A click goes through Watch to Give, which extends the boost, saves and raises an
 * event. Time left on disabling can be kept in rested, and the next enabling starts the boost with
 * it again.
 */
using Boosters;
using Engine.Content;
using Engine.Localization;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Managers.Ads;
using QL.Haptic;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace UI.IncomeBoostButton;

/// <summary>Gives more income for an advert, while there are adverts, and shows how long it lasts. Another advert makes it last longer.</summary>
public sealed class IncomeBoostButton : Component, IFrameUpdate
{
    private Texts texts = null!;
    /// <summary>
    /// The state last drawn. Seconds are cut to whole ones, so 59.9 and 59.2 both give 59 and a
    /// countdown alone redraws once a second.
    /// </summary>
    private (int Seconds, bool IsOffered, bool CanWatch) shown;
    private bool isBeginner;

    /// <summary>What was left when the button went.</summary>
    private TimeSpan rested;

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

    [Inject]
    public SettingsStore Files { get; set; } = null!;

    public required IncomeBoostBlock Block { get; init; }

    private TimeSpan Duration => TimeSpan.FromMinutes(Settings.GetIncomeBoostSettings().DurationMinutes);

    /// <summary>Designers have listed the boost, as one that ends. Otherwise an advert would bring nothing.</summary>
    private bool CanStart => Boosts.GetBoost(BoostType.IncomeBoost) is { Infinite: false };

    /// <summary>What the button depends on; the seconds are -1 while no boost lasts.</summary>
    private (int Seconds, bool IsOffered, bool CanWatch) Now => (
        CanStart && Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining) ? (int)remaining.TotalSeconds : -1,
        CanStart && !isBeginner && Adverts.HasRewarded(),
        AdService.IsRewardedReady());

    public void FrameUpdate()
    {
        if (Now != shown)
            Refresh();
    }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        // Watch returns a task that nothing here awaits, so Forget takes it over with a name.
        Block.Button.Clicked += () => Watch().Forget("The advert for more income");
    }

    protected override void OnEnabled()
    {
        texts.LanguageChanged += Refresh;
        Files.Changed += LookAnew;
        GameEvents.IncomeBoostSetup += SetUp;
        SetUp();
    }

    protected override void OnDisabled()
    {
        texts.LanguageChanged -= Refresh;
        Files.Changed -= LookAnew;
        GameEvents.IncomeBoostSetup -= SetUp;
        // Without the setting rested stays zero, and GoOn then leaves the boost as it is.
        if (Settings.IncomeBoostRestsWhileHidden && CanStart)
            Boosts.TryGetRemaining(BoostType.IncomeBoost, out rested);
    }

    private void SetUp()
    {
        GoOn();
        LookAnew();
    }

    /// <summary>Somebody else may have given more time meanwhile.</summary>
    private void GoOn()
    {
        Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining);
        // With 10 minutes kept and 4 still running, the boost starts again at 10. Had it been
        // extended to 30 meanwhile, it stays at 30.
        if (CanStart && rested > remaining)
            Boosts.Start(BoostType.IncomeBoost, rested);

        // The setup event runs this method too, so a kept time must count only once.
        rested = TimeSpan.Zero;
    }

    private async Task Watch()
    {
        if (!await AdService.ShowRewarded(Advert.rwIdleIncomex2, give: Give))
            return;

        HapticService.PlayPreset(HapticPresetId.RewardReceivedMedium);
        SoundService.Play(SoundPresetId.TimedBoostStart);
    }

    private void Give()
    {
        // Time is added before the save, and listeners hear of it last, when both are done.
        Boosts.Extend(BoostType.IncomeBoost, Duration);
        SaveStore.WriteNow();
        GameEvents.IncomeBoostActivated.Raise();
    }

    private void LookAnew()
    {
        // With a minimum of 5, a player on level 1 with 4 upgrades is a beginner, but not with 5,
        // nor with any number from level 2 on. This takes away only the offer; a running boost
        // still shows.
        isBeginner = ReachedLevel.Value <= 1 && Upgrades.GetFirstLevelUpgradeTotal() < Settings.IncomeBoostMinLevel1UpgradeTotal;
        Refresh();
    }

    private void Refresh()
    {
        shown = Now;
        // Zero still counts as running, as in the last part of a second; only -1 means that no
        // boost lasts.
        var isRunning = shown.Seconds >= 0;
        Block.Object.IsActiveSelf = isRunning || shown.IsOffered;
        Block.Show(
            GameUtility.FormatMultiplier(Boosts.FactorOf(BoostType.IncomeBoost)),
            isRunning ? GameUtility.FormatDurationShort(TimeSpan.FromSeconds(shown.Seconds)) : $"+{GameUtility.FormatDurationShort(Duration)}",
            isRunning ? Boosts.RemainingShareOf(BoostType.IncomeBoost) : null,
            shown.CanWatch);
    }
}
