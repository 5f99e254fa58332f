/*
 * Builds the idle screen in one pass: Build makes the interfaces of the offers, the launcher and
 * the run on one canvas and hangs on their objects the components that drive them. The private
 * helpers wire one area each. AddStates puts the IdleScreenController on root and hands it a
 * fading group for each state, and other components on root look the controller up there. Order
 * matters, since later children of the canvas lie above earlier ones.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using Game.Upgrades;
using Kestrun.Whirlix.UpgradePresentation;
using QL.Sound;
using QuestSystem;
using SpinnerEnergySystem;
using Tutorial;
using UI.IncomeBoostButton;
using UI.Screens;
using UI.Screens.IdleScreen;

namespace Game.Idle;

[UIAsset("UIAssets-UI-Assets", "IdleScreen")]
public sealed class IdleScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        // First, so that every button lies above it.
        FloatingJoystick.Add(root.Transform).Object.IsActiveSelf = false;
        var hud = new IdleHud(screen);
        root.Add<CanvasGroup>();
        hud.Balances.Follow(ScreenType.Idle);
        hud.SmallBalances.Follow(ScreenType.Idle);
        // The label also writes back to the hud: HasRound turns false when the round has no name.
        // The empty term of Round is only a start, as LevelNumberLabel sets it each time it shows.
        hud.Level.Object.Add(new LevelNumberLabel
        {
            Hud = hud,
            Text = hud.Level.Says("Generic/Level", isUpperCase: true),
            Round = hud.Round.Says("", isUpperCase: true),
        });
        hud.Offers.Object.Add(new BestDistanceLabel { Hud = hud, Text = hud.Best.Says("Run/Best") });
        hud.Power.Object.Add<PowerIndicator>();
        hud.PowerButton.OpensInfo("Info/UpgradesTitle", "Info/Upgrades", "upgrade");
        hud.PartName.Object.Add<UpgradePartNameOverlayPresenter>();
        hud.Settings.Button.Opens(ScreenType.Settings);
        // LevelNews picks the term and switches text and plate together, so the text starts empty.
        hud.News.Object.Add(new LevelNews { Text = hud.News.Says(""), Plate = hud.NewsPlate });
        hud.Hint.Says("Run/PullHint", isUpperCase: true);
        hud.Hint.Object.Add<TapToStartPanel>();
        AddEnergy(hud);
        AddChest(hud);
        AddBooster(hud);
        AddQuests(hud);
        // Players tap on while a new part is shown, and know where the cards are.
        hud.Bottom.Object.Add(new CanvasGroup { KeepsPointer = true });
        hud.Bottom.Object.Add(new MiniPanel { Panel = PanelType.Upgrade });
        hud.Bottom.Object.Add<BottomPanelController>();
        hud.Upgrades.Sell();
        AddTutorials(hud.Upgrades);
        var launch = new LaunchHud(screen);
        // AddRun is an argument, so the interface of the run is made before AddStates begins, but
        // after that of the launcher, and lies above it.
        AddStates(root, hud, launch, AddRun(screen));
        AddEntries(hud, launch);
        root.Add(new SpinnerQuestTracker { View = SpinnerQuestView.Add(screen, hud.Quests.Button) });
        EarnedCoins.Add(WindowSide.Left(screen));
        RunEndBanner.Add(screen);
        UpgradeGains.Add(screen);
        // IdleWindSoundBridge and PlayKeys require the IdleScreenController of this object in
        // OnCreated, so AddStates has to come before them.
        root.Add<IdleWindSoundBridge>();
        // It gets the button because it sets its key anew in each frame: Escape during a run, none
        // otherwise.
        root.Add(new PlayKeys { Settings = hud.Settings.Button });
        root.Add<AwayPause>();
        root.Add<FamiliarDevice>();
        root.Add(new WinConfetti { Confetti = Confetti.Add(screen) });
        root.Add<UIScreen>();
    }

    private static void AddEnergy(IdleHud hud)
    {
        hud.Energy.Button.Opens(ScreenType.EnergyScreen);
        hud.EnergyPlace.Object.Add(new IdleScreenEnergyHud { Pill = hud.Energy });
        hud.Energy.Object.Add(new EnergyTutorialStep
        {
            TutorialType = TutorialType.EnergySystem, TargetButton = hud.Energy.Button, HighlightTarget = hud.Energy.Pill.Rect,
        });
    }

    private static void AddChest(IdleHud hud)
    {
        // The ! only quiets the compiler: this relies on IdleHud making the chest button with a
        // caption.
        hud.Chest.Caption!.Says("Generic/Claim", isUpperCase: true);
        hud.Chest.Button.Opens(ScreenType.Chest);
        hud.Chest.Object.Add(new IdleChestButtonPresenter { Button = hud.Chest });
    }

    private static void AddBooster(IdleHud hud)
    {
        hud.Booster.Info.OpensInfo(static () => new InfoText("Info/Booster", "Idle/Boost", "rocket", HasDiamondPrice: true));
        hud.Booster.Object.Add(new SpinnerBoosterUpgradeButton { Card = hud.Booster });
        hud.RightButtons.Object.Add(new IncomeBoostButton { Block = hud.IncomeBoost });
    }

    private static void AddQuests(IdleHud hud)
    {
        hud.Quests.Caption!.Says("Idle/Quests", isUpperCase: true);
        hud.Quests.Button.Opens(ScreenType.QuestList);
        hud.Quests.Object.Add(new SpinnerQuestListButtonPresenter { Button = hud.Quests });
        AddLight(hud.Upgrades.Launcher, ProgressType.UpgradeLauncher);
        AddLight(hud.Upgrades.Whirlix, ProgressType.UpgradeSpinner);
        AddLight(hud.Upgrades.Income, ProgressType.UpgradeIncome);
        SpinnerQuestHighlight.Add(hud.Chest.Rect, radius: 46, [ProgressType.Chest]);
        var shop = hud.Balances.Diamonds.More!;
        SpinnerQuestHighlight.Add(shop.Rect, radius: 20, [ProgressType.GemAds], shop);

        // Each card answers to its own upgrade and to three goals shared by all the cards:
        // UpgradeSpinner concerns the whirlix card alone, SpendGold all three.
        static void AddLight(UpgradeCard card, ProgressType upgrade) => SpinnerQuestHighlight.Add(
            card.Rect, radius: 48, [upgrade, ProgressType.UpgradeTotal, ProgressType.SpendMoney, ProgressType.SpendGold]);
    }

    /// <summary>Leads to the first upgrade, and tells what more of them bring.</summary>
    private static void AddTutorials(UpgradePanel upgrades)
    {
        var whirlix = upgrades.Whirlix;
        whirlix.Object.Add(new UpgradeSumTutorialStep
        {
            TutorialType = TutorialType.FirstUpgrade,
            Sum = 3,
            Wanted = ThreeButtonUpgradeType.SPINNER,
            TargetButton = whirlix.Button,
            HighlightTarget = whirlix.Rect,
            Pointed = whirlix.Price.Rect,
            Others = [upgrades.Launcher.Rect, upgrades.Income.Rect],
        });
        // Both steps sit on the same card and are told apart by TutorialType and Sum. This one
        // sets no Wanted, Pointed or Others, so those keep their defaults.
        whirlix.Object.Add(new UpgradeSumTutorialStep
        {
            TutorialType = TutorialType.TabDependentTuning, Sum = 6, TargetButton = whirlix.Button, HighlightTarget = whirlix.Rect,
        });
    }

    private static RunHud AddRun(UiRect screen)
    {
        var run = new RunHud(screen);
        run.Airtime.Title.Says("Run/Airtime", isUpperCase: true);
        run.Boost.Caption.Says("Idle/Boost", isUpperCase: true);
        // It sits on the root of the run and not on the boost button, because it switches the
        // button's object on and off in each frame and must go on running while that is off.
        run.Root.Object.Add(new PlayerBoostIngameButton { Boost = run.Boost });
        run.Speed.Unit.Object.Add<SpeedUnitIndicator>();
        run.Root.Object.Add(new RunFigures { Hud = run });
        return run;
    }

    /// <summary>
    /// Each state has a group on the root of its own interface, so the controller can fade one
    /// without touching the others. The energy gets a separate group for the same reason.
    /// </summary>
    private static void AddStates(SceneObject root, IdleHud hud, LaunchHud launch, RunHud run) => root.Add(new IdleScreenController
    {
        Offers = hud.Offers.Object.Add<FadingGroup>(),
        Launch = launch.Root.Object.Add<FadingGroup>(),
        Run = run.Root.Object.Add<FadingGroup>(),
        Back = launch.Back.Button,
        Retry = launch.Retry.Button,
        Restart = run.Restart,
        Balances = hud.Balances,
        Energy = hud.EnergyPlace.Object.Add<FadingGroup>(),
    });

    private static void AddEntries(IdleHud hud, LaunchHud launch)
    {
        // Each part comes from its own side: the cards from below, the button columns from left
        // and right. The slides hang on the same objects as the fading groups of AddStates.
        hud.Offers.Object.BringsIn(
            (hud.Upgrades.Launcher.Rect, SlideDirection.FromBottom),
            (hud.Upgrades.Whirlix.Rect, SlideDirection.FromBottom),
            (hud.Upgrades.Income.Rect, SlideDirection.FromBottom),
            (hud.LeftButtons, SlideDirection.FromLeft),
            (hud.RightButtons, SlideDirection.FromRight));
        launch.Root.Object.BringsIn((launch.Back.Rect, SlideDirection.FromLeft), (launch.Retry.Rect, SlideDirection.FromRight));
    }
}
