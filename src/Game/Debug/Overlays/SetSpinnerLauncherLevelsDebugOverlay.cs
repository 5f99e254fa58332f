/*
 * Edits copies of two upgrade levels: OnEnabled reads the current ones into the fields, Draw lets
 * ImGui change them, and only Apply hands them to Tools and closes the window. Closed by its
 * title, it drops what was typed.
 */
using Game.Debug.Tools;
using Game.Levels;
using ImGuiNET;
using Kestrun.Whirlix;

namespace Game.Debug.Overlays;

/// <summary>Sets the upgrade levels of whirlix and launcher.</summary>
public sealed class SetSpinnerLauncherLevelsDebugOverlay : DebugOverlay
{
    private int whirlix;
    private int launcher;

    [Inject]
    public UpgradeLevelDebugTools Tools { get; set; } = null!;

    [Inject]
    public UpgradeLevels Levels { get; set; } = null!;

    protected override string Title => "Set Spinner Level";

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (whirlix, launcher) = (Levels[WhirlixUpgradeChannel.Spinner], Levels[WhirlixUpgradeChannel.Launcher]);
    }

    protected override void Draw()
    {
        ImGui.TextUnformatted($"Max upgrade level: {Tools.GetMaxLevel()}");
        NextField();
        ImGui.InputInt("Spinner (CarUpgradeLevel)", ref whirlix);
        NextField();
        ImGui.InputInt("Launcher (SlingUpgradeLevel)", ref launcher);
        if (!DrawApply())
            return;

        // The launcher goes first here, unlike in the fields and the window. Both are int, so the
        // compiler would not notice a swap.
        Tools.SetLevels(launcher, whirlix);
        Close();
    }
}
