/*
 * Offers overlays and actions for work on levels, prices and screens. The services behind them are
 * injected, while scene objects such as the console and the screen animators are searched for at
 * each press, since they may come and go. The local Add wraps each action in a DebugMethod with an
 * optional hotkey.
 */
using BrenvicV3;
using Engine.Input;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Game.Debug.Tools.Painting;
using Game.Economy;
using Game.UI;

namespace Game.Debug.Commands;

/// <summary>Tools of those who make levels, balance prices or animate screens.</summary>
public sealed class ToolOptions(GameWorld world, FileReloader reloader, TestManager autoBot, UpgradeSales upgrades) : IConsoleOptions
{
    private const int MostUpgradesAtOnce = 39;

    public void AddTo(DebugEntries entries)
    {
        entries.Set(DebugOverlay.Option<RuntimeGraphicsTuner>("Graphic Tuner", world, ""));
        entries.Set(DebugOverlay.Option<AForceDebugOverlay>("Track Overlay", world, ""));
        entries.Set(DebugOverlay.Option<GrassBrushDebugOverlay>("Grass Brush", world, ""));
        // The window shows an empty category under the heading "General".
        Add("", "Read Files Anew", reloader.ReadAnew, new HotkeyCombo(HotkeyModifier.Alt, Key.L));
        Add("", "Reload Level", reloader.Reload);
        // Lock destroys the console that holds this button. The window runs a pressed method only
        // after its drawing has ended, so that is no trouble for the frame.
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

    private void ReplayScreen()
    {
        // Replays each animator that the world finds, even if several screens have one.
        foreach (var animator in world.FindAll<ScreenAnimator>())
            animator.TestReplay();
    }

    private void MaxOutUpgrades()
    {
        foreach (var type in Enum.GetValues<ThreeButtonUpgradeType>())
        {
            // Stops at completion or after 39 gifts, whichever comes first: a type that lacks 12
            // gets 12, and one that lacks 50 needs a second press. The cap also ends the loop if a
            // gift changes nothing.
            for (var i = 0; i < MostUpgradesAtOnce && !upgrades.IsComplete(type); i++)
                upgrades.Give(type);
        }
    }
}
