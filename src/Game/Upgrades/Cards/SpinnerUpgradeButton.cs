using Engine.Localization;
using Game.Economy;
using Game.UI;
using Game.Upgrades;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Localization;
using Scriptables;

namespace UI.Screens;

/// <summary>The card of one upgrade: shows what it gives and what the next level costs, and sells that.</summary>
public sealed class SpinnerUpgradeButton : Component
{
    private Texts texts = null!;
    private AwaitedPurchase next = null!;
    private AwaitedPurchase nextForDiamonds = null!;
    private bool isHidden;
    private IncomeUpgradeFeedbackPresenter? income;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public ILevelSettingsProvider LevelSettings { get; set; } = null!;

    [Inject]
    public IWhirlixLaunchDisplayProvider Launch { get; set; } = null!;

    [Inject]
    public IWhirlixSpinDisplayProvider Spin { get; set; } = null!;

    [Inject]
    public IUpgradeablePartsProfileProvider Parts { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    private TestUpgradeTypes TestType => Type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => TestUpgradeTypes.Sling,
        ThreeButtonUpgradeType.SPINNER => TestUpgradeTypes.TopSpeed,
        _ => TestUpgradeTypes.Acceleration,
    };

    /// <summary>
    /// The picture of a device at an upgrade level. With all parts of a profile a whirlix looks as the next one begins; a launcher still has
    /// the colour of this one.
    /// </summary>
    public static string PictureOf(string device, int profile, int level) => (level / UpgradeCardFeedback.LevelsPerMilestone, device) switch
    {
        (0, _) => $"{device}-{profile}",
        (1, _) => $"{device}-{profile}-5",
        (_, "launcher") => $"{device}-{profile}-10",
        _ => $"{device}-{profile + 1}",
    };

    /// <summary>Buys the next level for coins, if the player can have it.</summary>
    /// <param name="isFirstTap">False for the repeats of a held card and for the bot, which don't wait for a scene.</param>
    public void Upgrade(bool isFirstTap)
    {
        if (Sales.IsLocked && Sales.CanPay(Type))
            next.Await(() => Upgrade(isFirstTap: true));
        else if (Sales.TryBuy(Type) && isFirstTap)
            income?.ShowMilestone(Sales.LevelOf(Type));
    }

    /// <summary>Gives the next level as a present.</summary>
    public void UpgradeForFree()
    {
        Sales.Give(Type);
        income?.ShowMilestone(Sales.LevelOf(Type));
    }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        income = Object.Get<IncomeUpgradeFeedbackPresenter>();
        next = Card.Button.Object.Add<AwaitedPurchase>();
        nextForDiamonds = Card.DiamondButton.Object.Add<AwaitedPurchase>();
        Card.DiamondButton.Clicked += UpgradeForDiamonds;
    }

    protected override void OnEnabled()
    {
        Sales.Changed += Refresh;
        texts.LanguageChanged += Refresh;
        SpeedUnit.Changed += Refresh;
        GameEvents.IncomeBoostActivated += Refresh;
        GameEvents.DebugUpgradeRequested += UpgradeIfAsked;
        if (income is not null)
            income.Revealed += Refresh;

        Refresh();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Refresh;
        texts.LanguageChanged -= Refresh;
        SpeedUnit.Changed -= Refresh;
        GameEvents.IncomeBoostActivated -= Refresh;
        GameEvents.DebugUpgradeRequested -= UpgradeIfAsked;
        if (income is not null)
            income.Revealed -= Refresh;
    }

    private void UpgradeIfAsked(TestUpgradeTypes upgrade)
    {
        if (upgrade == TestType)
            Upgrade(isFirstTap: false);
    }

    private void UpgradeForDiamonds()
    {
        // Nobody pays diamonds for a price that can't be seen.
        if (isHidden)
            Sales.Await();
        else if (Sales.IsLocked && Sales.CanPayDiamonds(Type))
            nextForDiamonds.Await(UpgradeForDiamonds);
        else if (Sales.TryBuyForDiamonds(Type))
            income?.ShowMilestone(Sales.LevelOf(Type));
    }

    private void Refresh()
    {
        // A scene hides the cards. They keep their figures meanwhile, so that these are seen to rise when the cards are back.
        var wasHidden = isHidden;
        isHidden = Sales.IsLocked && !Sales.IsAwaited;
        if (isHidden && wasHidden)
            return;

        var level = Sales.LevelOf(Type);
        Card.Level.Text = texts.Get("Generic/LevelShort", ("Level", level.ToString(CultureInfo.CurrentCulture)));
        if (Settings.TestMode)
            GameEvents.DebugUpgradeApplied.Raise(TestType, Sales.PriceOf(Type));

        if (PictureAt(level) is { } picture)
            Card.ShowPicture(picture);

        if (income is not { IsHoldingBack: true })
            Card.ShowValue(ValueAt(level));

        if (Sales.IsComplete(Type))
        {
            Card.ShowMaximum(texts.Get("Generic/Max").ToUpperLocalized(), texts.Get("Generic/ForThisLevel"));
            return;
        }

        Card.ShowPrice(RoundedNumberFormatter.Format(Sales.PriceOf(Type)), Sales.CanPay(Type));
        Card.ShowDiamondPrice(Price.OfUpgrade(Sales.DiamondPriceOf(Type), Sales.CanPayDiamonds(Type)));
        // A tap there then brings the cards back, whatever the player has.
        Card.DiamondButton.Interactable |= isHidden;
    }

    /// <summary>The device as the player owns it. There is a picture of each as it begins a level, and with its first new part there.</summary>
    private string? PictureAt(int level) => Type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => PictureOf("launcher", Parts.GetLauncherProfile().Id, level),
        ThreeButtonUpgradeType.SPINNER => PictureOf("whirlix", Parts.GetSpinnerProfile().Id, level),
        _ => null,
    };

    private string ValueAt(int level) => Type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => Launch.FormatLaunchPowerWithSpeed(Launch.GetLaunchDisplayData(level)),
        ThreeButtonUpgradeType.SPINNER => Spin.FormatSpinStats(Spin.GetSpinDisplayData(level)),
        _ => IncomeFormulas.FormatMultiplier(LevelSettings.CurrentIncomeMultiplier()),
    };
}
