using BrenvicV3;
using Builders;
using Engine.Input;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Managers.Ads;
using QuestSystem;
using RemoteConfig;
using Scriptables;
using SpinnerEnergySystem;
using Utilities;

namespace Game.Debug.Commands;

/// <summary>What the game itself offers in the debug console. It is made when the console first comes, so nobody else pays for it.</summary>
public sealed class DebugConsoleOptions(
    GameWorld world,
    CurrencyWallet wallet,
    SpinnerQuestProgressService questProgress,
    SpinnerQuestManager quests,
    SpinnerQuestDay questDay,
    LevelAdvanceCoordinator levels,
    ILevelRunCompletionProvider completion,
    LevelReloader reloader,
    UpgradeLevelDebugTools upgradeLevels,
    UpgradeSales upgrades,
    TestManager autoBot,
    SpinnerEnergyManager energy,
    GameSetttingsSO settings,
    QualityController quality,
    IRemoteConfig remote,
    IAdIntervalResolver adInterval)
{
    private const double MuchMoney = 1e19;
    private const double MuchGold = 100_000;
    private const int MostUpgradesAtOnce = 39;

    public void Register()
    {
        if (BrenvicAPI.Debug is not { } entries)
            return;

        AddOptions(entries);
        AddTools(entries);
        AddInfos(entries);
    }

    /// <summary>They stay in this order.</summary>
    private void AddOptions(DebugEntries entries)
    {
        (string Name, Action Run)[] options =
        [
            ("Clear Data", () => world.FindFirst<ModeSwitcher>()?.ClearData()),
            ("Add Soft Currency", () => wallet.Money.Add(MuchMoney)),
            ("Reset Soft Currency", () => wallet.Money.Spend(wallet.Money.Balance)),
            ("Add Hard Currency", () => wallet.Gold.Add(MuchGold)),
            ("Reset Hard Currency", () => wallet.Gold.Spend(wallet.Gold.Balance)),
            ("Change Haptic Log State", static () => GameEvents.ToggleHapticLogs.Raise()),
            ("Get Platform Auth Token", static () => GameLog.Warning("[Debug] This installation has no outside platform that gives tokens.")),
            ("CompleteQuests", CompleteQuests),
            ("Complete Available Quests", quests.CompleteAvailableQuests),
            ("Force Quest Daily Reset", questDay.Begin),
            ("Previous Spinner Level", () => levels.RetreatNow(ScreenType.Idle)),
            ("Next Spinner Level", GoToNextLevel),
            ("Max Spinner + Launcher", upgradeLevels.Apply),
            ("Set Spinner Level", Toggle<SetSpinnerLauncherLevelsDebugOverlay>),
            ("Set Test Launcher Position", Toggle<SetTestLauncherPositionDebugOverlay>),
            ("Toggle Energy System Test Area", Toggle<EnergyTestArea>),
            ("Add Energy", energy.RefillToFull),
            ("Reset Energy", energy.ResetToZero),
            ("Toggle Skip Upgrade Presentation", SkipUpgradePresentation),
            ("FPS/Surface Overlay", Toggle<WhirlixSurfaceDebugOverlay>),
            ("Toggle Quality Overlay", Toggle<QualityDebugOverlay>),
            ("Handling Steer Overlay", Toggle<WhirlixHandlingSteerDebugOverlay>),
            ("Toggle Spin Blur", ToggleSpinBlur),
        ];
        foreach (var (place, (name, run)) in options.Index())
            entries.Set(new DebugMethod(name, DebugConsole.MainGroup, run) { Priority = place });
    }

    private void AddTools(DebugEntries entries)
    {
        Add("", "Graphic Tuner", Toggle<RuntimeGraphicsTuner>);
        Add("", "Track Overlay", Toggle<AForceDebugOverlay>);
        Add("", "Reload Level", reloader.Reload, new HotkeyCombo(HotkeyModifier.Alt, Key.L));
        Add("", "Lock Debug Console", () => world.FindFirst<DebugConsole>()?.Lock());
        Add("TEST", "Activate AutoBot (Reset=true)", autoBot.ActivateAutoBotWithReset, new HotkeyCombo(HotkeyModifier.Shift, Key.F1));
        Add("TEST", "Deactivate AutoBot", autoBot.DeactivateAutoBot, new HotkeyCombo(HotkeyModifier.Shift, Key.F2));
        Add("TEST", "Activate AutoBot (Reset=false)", autoBot.ActivateAutoBotWithoutReset, new HotkeyCombo(HotkeyModifier.Shift, Key.F3));
        Add("TEST", "Debug AutoBot's Current UpgradeID", autoBot.LogCurrentUpgradeId, new HotkeyCombo(HotkeyModifier.Shift, Key.F4));
        Add("SCREEN ANIMATOR", "Play Current Screen's Animation", ReplayScreen, new HotkeyCombo(HotkeyModifier.Alt, Key.R));
        Add("UPGRADE", "Max Out Upgrade Buttons", MaxOutUpgrades, new HotkeyCombo(HotkeyModifier.Alt, Key.U));

        void Add(string category, string name, Action run, HotkeyCombo? hotkey = null) =>
            entries.Set(new DebugMethod(name, category, run) { Hotkey = hotkey });
    }

    private void AddInfos(DebugEntries entries)
    {
        Add("System", "Device Quality", () => $"{quality.CurrentTier} / {quality.CurrentBand}");
        Add("Ads", "adIntervalAb enrolled", () => YesOrNo(adInterval.IsEnrolled()));
        Add("Ads", "adIntervalAb", adInterval.GetVariant);
        Add("Ads", "adInterval (remote)", () => $"{remote.GetValue("adInterval", AdIntervalResolver.DefaultSeconds):F0}s");
        Add("Ads", "Interstitial interval (effective)", () => $"{adInterval.GetIntervalSeconds():F0}s");
        Add("Ads", "Seconds since last ad", static () => $"{BrenvicAPI.AdvertCounters?.SecondsAfterLastAd:F0}s");
        Add("Ads", "Interval gate open", static () => YesOrNo(AdService.IsIntervalElapsed()));

        void Add(string title, string name, Func<string> value) => entries.Add(new DebugInfo(name, title, value));

        static string YesOrNo(bool value) => value ? "yes" : "no";
    }

    private void Toggle<T>() where T : DebugOverlay, new() => DebugOverlay.Toggle<T>(world);

    /// <summary>As if the player had done all this today.</summary>
    private void CompleteQuests()
    {
        questProgress.Add(ProgressType.SpendGold, 10_000);
        foreach (var upgrade in (ReadOnlySpan<ProgressType>)[ProgressType.UpgradeLauncher, ProgressType.UpgradeSpinner, ProgressType.UpgradeIncome])
            questProgress.Add(upgrade, 100);

        questProgress.Add(ProgressType.UpgradeTotal, 300);
        questProgress.Add(ProgressType.Chest, 50);
    }

    private void GoToNextLevel()
    {
        completion.MarkCompleted();
        levels.AdvanceNow(ScreenType.Idle);
    }

    private void SkipUpgradePresentation()
    {
        settings.ShouldSkipUpgradePresentation = !settings.ShouldSkipUpgradePresentation;
        TellSwitch("Upgrades are shown", !settings.ShouldSkipUpgradePresentation);
    }

    private void ToggleSpinBlur()
    {
        if (CurrentWhirlix.Instance.Controller?.Object.GetInChildren<WhirlixSpinnerSpinBlurController>(includeInactive: true) is not { } blur)
            return;

        blur.SetBlurEnabled(!blur.BlurEnabled);
        TellSwitch("Spin blur", blur.BlurEnabled);
    }

    private static void TellSwitch(string subject, bool isOn) => GameLog.Info($"[Debug] {subject}: {(isOn ? "on" : "off")}.");

    private void ReplayScreen()
    {
        foreach (var animator in world.FindAll<ScreenAnimator>())
            animator.TestReplay();
    }

    private void MaxOutUpgrades()
    {
        foreach (var type in Enum.GetValues<ThreeButtonUpgradeType>())
        {
            for (var i = 0; i < MostUpgradesAtOnce && !upgrades.IsComplete(type); i++)
                upgrades.Give(type);
        }
    }
}
