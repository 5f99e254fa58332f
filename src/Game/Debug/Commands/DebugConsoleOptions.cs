/*
 * Fills the console's main group with buttons that change progress, money, energy and quests or
 * switch overlays. AddTo builds the whole list first and then numbers it, so an option's place in
 * the list decides its priority. Options that can be on or off carry an IsOn delegate, which the
 * window asks at each drawing to colour the button. The current whirlix and the overlays are
 * looked up at the moment of use, not kept.
 */
using BrenvicV3;
using Builders;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using QuestSystem;
using Scriptables;
using SpinnerEnergySystem;

namespace Game.Debug.Commands;

/// <summary>The first group of the console: what the player has, how far they are, and what lies over the game.</summary>
public sealed class DebugConsoleOptions(
    GameWorld world,
    SpinnerQuestManager quests,
    LevelSwitch levels,
    UpgradeLevelDebugTools upgradeLevels,
    SpinnerEnergyManager energy,
    GameSetttingsSO settings) : IConsoleOptions
{
    /// <summary>
    /// More than a long can hold (about 9.2e18), so the amount has to stay a floating-point number.
    /// </summary>
    private const double MuchCoins = 1e19;
    private const double MuchDiamonds = 100_000;

    /// <summary>They stay in this order.</summary>
    public void AddTo(DebugEntries entries)
    {
        // Clear Data has a warning, so the window runs it only on a second press. The two currency
        // resets spend just what the player holds at that moment, so GetMoney and GetGold must
        // have a handler by then.
        DebugMethod[] options =
        [
            Option("Clear Data", () => world.FindFirst<ModeSwitcher>()?.ClearData()) with { Warning = "All progress gets lost" },
            Option("Add Soft Currency", static () => GameEvents.AddMoney.Raise(MuchCoins)),
            Option("Reset Soft Currency", static () => GameEvents.SpendMoney.Raise(GameEvents.GetMoney!())),
            Option("Add Hard Currency", static () => GameEvents.AddGold.Raise(MuchDiamonds)),
            Option("Reset Hard Currency", static () => GameEvents.SpendGold.Raise(GameEvents.GetGold!())),
            Option("Change Haptic Log State", static () => GameEvents.ToggleHapticLogs.Raise()),
            Option("Get Platform Auth Token", static () => GetToken().Forget("Asking the cloud platform for a token")),
            Option("CompleteQuests", static () => SpinnerQuestEvents.CompleteAllQuestsRequested.Raise()),
            Option("Complete Available Quests", quests.CompleteAvailableQuests),
            Option("Force Quest Daily Reset", static () => SpinnerQuestEvents.ForceDailyReset.Raise()),
            Option("Previous Spinner Level", levels.GoToPrevious),
            Option("Next Spinner Level", levels.GoToNext),
            Option("Max Spinner + Launcher", upgradeLevels.Apply),
            DebugOverlay.Option<SetSpinnerLauncherLevelsDebugOverlay>("Set Spinner Level", world),
            DebugOverlay.Option<SetTestLauncherPositionDebugOverlay>("Set Test Launcher Position", world),
            Option("Toggle Energy System Test Area", ToggleEnergyTestArea) with { IsOn = () => DebugOverlay.IsShown<EnergyTestArea>(world) },
            Option("Add Energy", energy.RefillToFull),
            Option("Reset Energy", energy.ResetToZero),
            Option("Toggle Skip Upgrade Presentation", () => settings.ShouldSkipUpgradePresentation = !settings.ShouldSkipUpgradePresentation) with
            {
                IsOn = () => settings.ShouldSkipUpgradePresentation,
            },
            DebugOverlay.Option<WhirlixSurfaceDebugOverlay>("FPS/Surface Overlay", world),
            DebugOverlay.Option<QualityDebugOverlay>("Toggle Quality Overlay", world),
            DebugOverlay.Option<WhirlixHandlingSteerDebugOverlay>("Handling Steer Overlay", world),
            Option("Toggle Spin Blur", ToggleSpinBlur) with { IsOn = static () => FindBlur()?.BlurEnabled == true },
        ];
        // Clear Data gets 0, Add Soft Currency 1 and so on. Overlay options come ready-made from
        // DebugOverlay, so the priority is set here for all alike.
        foreach (var (place, option) in options.Index())
            entries.Set(option with { Priority = place });
    }

    private static DebugMethod Option(string name, Action run) => new(name, DebugConsole.MainGroup, run);

    /// <summary>
    /// Null without a current controller, or if it has no such component below it. Inactive
    /// children are searched too.
    /// </summary>
    private static WhirlixSpinnerSpinBlurController? FindBlur() =>
        CurrentWhirlix.Instance.Controller?.Object.GetInChildren<WhirlixSpinnerSpinBlurController>(includeInactive: true);

    private static void ToggleSpinBlur()
    {
        if (FindBlur() is { } blur)
            blur.SetBlurEnabled(!blur.BlurEnabled);
    }

    private static async Task GetToken()
    {
        // The log tells only whether the token is empty, not its text, because the console shows
        // the last log line on screen.
        var token = await BrenvicAPI.RenewAuthToken();
        GameLog.Info($"[Debug] The cloud platform has given {(token.Length > 0 ? "a" : "no")} token.");
    }

    /// <summary>
    /// The event carries the wanted state: false if the area is shown now, true if not. The
    /// button's IsOn asks the same question, so colour and press agree.
    /// </summary>
    private void ToggleEnergyTestArea() => GameEvents.ShowEnergyTestArea.Raise(!DebugOverlay.IsShown<EnergyTestArea>(world));
}
