/*
 * Builds the screen that serves both the wait at the launcher and the run. One canvas carries an
 * IdleHud and, added after it, a RunHud; the pieces they expose are then given localized texts and
 * the components that drive them. IdleScreenCounters receives the level and best labels, an
 * UpgradeSeller goes on each card, and IdleScreenModes gets the run interface with the objects
 * that belong between runs.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using Kestrun.Whirlix.UpgradePresentation;
using global::UI.Screens;

namespace Game.Templates;

[UIAsset("UIAssets-UI-Assets", "IdleScreen")]
public sealed class IdleScreen : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        // First, so that every button lies above it.
        FloatingJoystick.Add(root.Transform).Object.IsActiveSelf = false;
        var hud = new IdleHud(screen);
        root.Add<CanvasGroup>();
        var level = hud.Level.Object.Add(new LocalizedLabel { Term = "Generic/Level", IsUpperCase = true });
        var best = hud.Best.Object.Add(new LocalizedLabel { Term = "Run/Best" });
        root.Add(new IdleScreenCounters { Hud = hud, Level = level, Best = best });
        hud.PartName.Object.Add<UpgradePartNameOverlayPresenter>();
        hud.Settings.Button.Opens(ScreenType.Settings);
        AddSeller(ThreeButtonUpgradeType.LAUNCHER, hud.Launcher, "Generic/Launcher");
        AddSeller(ThreeButtonUpgradeType.SPINNER, hud.Whirlix, "Generic/Spinner");
        AddSeller(ThreeButtonUpgradeType.INCOME, hud.Income, "Generic/Income");
        AddModes(root, hud, new RunHud(screen));
        root.Add(new UIScreen { SkipRootScaleOnShow = true });
    }

    /// <summary>
    /// The upper-case name that IdleHud gave the card as a title is only a start; the term added
    /// here provides the localized one.
    /// </summary>
    private static void AddSeller(ThreeButtonUpgradeType type, UpgradeCard card, string title)
    {
        card.Title.Object.Add(new LocalizedLabel { Term = title, IsUpperCase = true });
        card.Object.Add(new UpgradeSeller { Type = type, Card = card });
    }

    /// <summary>
    /// Needs an IdleHud whose Gems pill was made with a More button, as its constructor does.
    /// </summary>
    private static void AddModes(SceneObject root, IdleHud hud, RunHud run)
    {
        // Nothing stands behind these yet.
        foreach (var button in (Component[])[hud.Quests, hud.Chest, hud.Boost, hud.Energy, hud.Gems.More!])
            button.Object.IsActiveSelf = false;

        hud.Hint.Object.Add(new LocalizedLabel { Term = "Run/PullHint", IsUpperCase = true });
        run.Hint.Object.Add(new LocalizedLabel { Term = "Run/TapHint", IsUpperCase = true });
        // Two entries are parents: that of Best brings its pill and icon, that of the Launcher
        // card brings the whole bottom panel with the three cards.
        root.Add(new IdleScreenModes
        {
            BetweenRuns = [hud.Hint.Object, hud.PartName.Object, hud.Level.Object, hud.Best.Transform.Parent!.Object, hud.Launcher.Object.Transform.Parent!.Object],
            Run = run,
        });
    }
}
