using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using Kestrun.Whirlix.UpgradePresentation;
using UI.Screens;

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
        hud.Level.Object.Add(new LevelNumberLabel { Text = hud.Level.Says("Generic/Level", isUpperCase: true) });
        hud.Best.Object.Add(new BestDistanceLabel { Text = hud.Best.Says("Run/Best") });
        hud.Power.Object.Add<PowerIndicator>();
        hud.PartName.Object.Add<UpgradePartNameOverlayPresenter>();
        hud.Settings.Button.Opens(ScreenType.Settings);
        hud.Hint.Says("Run/PullHint", isUpperCase: true);
        AddSideButtons(hud);
        hud.Bottom.Object.Add(new MiniPanel { Panel = PanelType.Upgrade });
        hud.Bottom.Object.Add<BottomPanelController>();
        hud.Upgrades.Sell();
        AddModes(root, hud, new RunHud(screen));
        root.Add(new UIScreen { SkipRootScaleOnShow = true });
    }

    private static void AddSideButtons(IdleHud hud)
    {
        hud.Quests.Caption!.Says("Idle/Quests", isUpperCase: true);
        hud.Chest.Caption!.Says("Idle/Chest", isUpperCase: true);
        hud.Boost.Caption!.Says("Idle/Boost", isUpperCase: true);
        // Nothing stands behind these yet.
        foreach (var button in (Component[])[hud.Quests, hud.Chest, hud.Boost, hud.Energy])
            button.Object.IsActiveSelf = false;
    }

    private static void AddModes(SceneObject root, IdleHud hud, RunHud run)
    {
        run.BoostCaption.Says("Idle/Boost", isUpperCase: true);
        // Nothing stands behind it yet.
        run.Boost.Object.IsActiveSelf = false;
        root.Add(new IdleScreenModes
        {
            Offers = hud.Offers.Object,
            PullHint = hud.Hint.Object,
            Back = hud.Back.Button,
            Balances = hud.Balances,
            Run = run,
            BestText = run.Best.Says("Run/Best"),
            SpeedUnit = run.Speed.Unit.Object.Add<SpeedUnitIndicator>(),
        });
    }
}
