using BrenvicV3;
using Builders;
using Engine.Input;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Game.Debug.Tools.Painting;
using Game.Economy;
using Game.Levels;
using Game.Presentation;
using Game.UI;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Managers;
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
    SpinnerQuestManager quests,
    LevelAdvanceCoordinator levels,
    ILevelDatabaseProvider database,
    ILevelRunCompletionProvider completion,
    IIdleVisualLevelCounter shownLevel,
    FileReloader reloader,
    UpgradeLevelDebugTools upgradeLevels,
    UpgradeSales upgrades,
    TestManager autoBot,
    SpinnerEnergyManager energy,
    GameSetttingsSO settings,
    WhirlixHandlingSO handling,
    QualityController quality,
    IRemoteConfig remote,
    IAdIntervalResolver adInterval)
{
    private const double MuchCoins = 1e19;
    private const double MuchDiamonds = 100_000;
    private const int MostUpgradesAtOnce = 39;
    private const float OrbitSeconds = 6;

    public void Register()
    {
        if (BrenvicAPI.Debug is not { } entries)
            return;

        AddOptions(entries);
        AddTools(entries);
        AddInfos(entries);
    }

    private static DebugMethod Option(string name, Action run) => new(name, DebugConsole.MainGroup, run);

    private static WhirlixSpinnerSpinBlurController? FindBlur() =>
        CurrentWhirlix.Instance.Controller?.Object.GetInChildren<WhirlixSpinnerSpinBlurController>(includeInactive: true);

    private static void ToggleSpinBlur()
    {
        if (FindBlur() is { } blur)
            blur.SetBlurEnabled(!blur.BlurEnabled);
    }

    private static void ToggleSound()
    {
        if (SoundManager.IsSuspended)
            SoundManager.ResumeAll();
        else
            SoundManager.SuspendAll();
    }

    private static async Task GetToken()
    {
        var token = await BrenvicAPI.RenewAuthToken();
        GameLog.Info($"[Debug] The cloud platform has given {(token.Length > 0 ? "a" : "no")} token.");
    }

    /// <summary>Also for those who have bought none.</summary>
    private static void Boost() => CurrentWhirlix.Instance.Controller?.Boost.TryStartBoost(bypassAvailability: true);

    private static void BreakWhirlix()
    {
        if (CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix)
            whirlix.Disassemble(whirlix.Velocity, whirlix.Velocity);
    }

    /// <summary>They stay in this order.</summary>
    private void AddOptions(DebugEntries entries)
    {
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
            Option("Previous Spinner Level", GoToPreviousLevel),
            Option("Next Spinner Level", GoToNextLevel),
            Option("Max Spinner + Launcher", upgradeLevels.Apply),
            Overlay<SetSpinnerLauncherLevelsDebugOverlay>("Set Spinner Level"),
            Overlay<SetTestLauncherPositionDebugOverlay>("Set Test Launcher Position"),
            Option("Toggle Energy System Test Area", ToggleEnergyTestArea) with { IsOn = () => DebugOverlay.IsShown<EnergyTestArea>(world) },
            Option("Add Energy", energy.RefillToFull),
            Option("Reset Energy", energy.ResetToZero),
            Option("Toggle Skip Upgrade Presentation", () => settings.ShouldSkipUpgradePresentation = !settings.ShouldSkipUpgradePresentation) with
            {
                IsOn = () => settings.ShouldSkipUpgradePresentation,
            },
            Overlay<WhirlixSurfaceDebugOverlay>("FPS/Surface Overlay"),
            Overlay<QualityDebugOverlay>("Toggle Quality Overlay"),
            Overlay<WhirlixHandlingSteerDebugOverlay>("Handling Steer Overlay"),
            Option("Toggle Spin Blur", ToggleSpinBlur) with { IsOn = static () => FindBlur()?.BlurEnabled == true },
        ];
        foreach (var (place, option) in options.Index())
            entries.Set(option with { Priority = place });
    }

    private void AddTools(DebugEntries entries)
    {
        entries.Set(Overlay<RuntimeGraphicsTuner>("Graphic Tuner", ""));
        entries.Set(Overlay<AForceDebugOverlay>("Track Overlay", ""));
        entries.Set(Overlay<GrassBrushDebugOverlay>("Grass Brush", ""));
        Add("", "Read Files Anew", reloader.ReadAnew, new HotkeyCombo(HotkeyModifier.Alt, Key.L));
        Add("", "Reload Level", reloader.Reload);
        Add("", "Lock Debug Console", () => world.FindFirst<DebugConsole>()?.Lock());
        Add("TEST", "Activate AutoBot (Reset=true)", autoBot.ActivateAutoBotWithReset, new HotkeyCombo(HotkeyModifier.Shift, Key.F1));
        Add("TEST", "Deactivate AutoBot", autoBot.DeactivateAutoBot, new HotkeyCombo(HotkeyModifier.Shift, Key.F2));
        Add("TEST", "Activate AutoBot (Reset=false)", autoBot.ActivateAutoBotWithoutReset, new HotkeyCombo(HotkeyModifier.Shift, Key.F3));
        Add("TEST", "Debug AutoBot's Current UpgradeID", autoBot.LogCurrentUpgradeId, new HotkeyCombo(HotkeyModifier.Shift, Key.F4));
        Add("SCREEN ANIMATOR", "Play Current Screen's Animation", ReplayScreen, new HotkeyCombo(HotkeyModifier.Alt, Key.R));
        Add("UPGRADE", "Max Out Upgrade Buttons", MaxOutUpgrades, new HotkeyCombo(HotkeyModifier.Alt, Key.U));
        Add("RUN", "Watch from Afar", WatchFromAfar, new HotkeyCombo(HotkeyModifier.None, Key.V));
        Add("RUN", "Fly around Launcher", FlyAroundLauncher, new HotkeyCombo(HotkeyModifier.None, Key.O));
        Add("RUN", "Toggle Sound", ToggleSound, new HotkeyCombo(HotkeyModifier.None, Key.M), static () => !SoundManager.IsSuspended);
        Add("RUN", "Boost", Boost, handling.EnableDevPlayerBoostKey ? new HotkeyCombo(HotkeyModifier.None, Key.B) : null);
        Add("RUN", "Break Whirlix", BreakWhirlix, handling.EnableDevDisassemblyKey ? new HotkeyCombo(HotkeyModifier.None, Key.X) : null);

        Add("QUALITY", "Back to Automatic Quality", quality.ClearUserTierOverride);
        foreach (var tier in Enum.GetValues<QualityLevel>())
            Add("QUALITY", $"Base Tier {tier}", () => quality.SetBaseTierManually(tier), isOn: () => quality.BaseTier == tier);

        Add("QUALITY", "Offer Low, Medium and High", quality.ApplyEditorQaAllowedWindow);

        void Add(string category, string name, Action run, HotkeyCombo? hotkey = null, Func<bool>? isOn = null) =>
            entries.Set(new DebugMethod(name, category, run) { Hotkey = hotkey, IsOn = isOn });
    }

    private void AddInfos(DebugEntries entries)
    {
        Add("System", "Device Quality", () => $"{quality.CurrentTier} / {quality.GetCurrentAllowedBand()}");
        Add("Ads", "adIntervalAb enrolled", () => YesOrNo(adInterval.IsEnrolled()));
        Add("Ads", "adIntervalAb", adInterval.GetVariant);
        Add("Ads", "adInterval (remote)", () => $"{remote.GetValue("adInterval", AdIntervalResolver.DefaultSeconds):F0}s");
        Add("Ads", "Interstitial interval (effective)", () => $"{adInterval.GetIntervalSeconds():F0}s");
        Add("Ads", "Seconds since last ad", static () => $"{BrenvicAPI.SecondsAfterLastAd:F0}s");
        Add("Ads", "Interval gate open", static () => YesOrNo(AdService.IsIntervalElapsed()));

        void Add(string title, string name, Func<string> value) => entries.Set(new DebugInfo(name, title, value));

        static string YesOrNo(bool value) => value ? "yes" : "no";
    }

    private DebugMethod Overlay<T>(string name, string category = DebugConsole.MainGroup) where T : DebugOverlay, new() =>
        new(name, category, () => DebugOverlay.Toggle<T>(world)) { IsOn = () => DebugOverlay.IsShown<T>(world) };

    private void ToggleEnergyTestArea() => GameEvents.ShowEnergyTestArea.Raise(!DebugOverlay.IsShown<EnergyTestArea>(world));

    private void GoToNextLevel() => reloader.GoTo(database.GetNextLevelInGroup(), () =>
    {
        completion.MarkCompleted();
        levels.AdvanceNow(ScreenType.Idle);
    });

    private void GoToPreviousLevel() => reloader.GoTo(database.GetPreviousLevelInGroup(), () =>
    {
        if (levels.RetreatNow(ScreenType.Idle))
            shownLevel.Decrement();
    });

    private void WatchFromAfar()
    {
        if (world.FindFirst<WhirlixIdleCameraController>() is { } cameras)
            IdleCameras.ToggleFarView(cameras);
    }

    private void FlyAroundLauncher()
    {
        if (world.FindFirst<WhirlixIdleCameraController>() is { Brain.Enabled: true } cameras)
            cameras.RunOrbitWarmupAsync(OrbitSeconds, 360, cameras.Transform, cameras.DestroyToken).Forget("The flight around the launcher");
    }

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
