/*
 * Draws a small window whose lists and buttons do the same as the keys. It keeps no choice of its
 * own: each Draw reads the current places from the switcher and the thrower, lets ImGui edit local
 * copies, and hands back what has changed. Only the names in the lists are kept, read once at the
 * start.
 */
using Game.Debug.Overlays;
using ImGuiNET;

namespace Game.Debug.Tools.Showcase;

/// <summary>Tells the keys of the showcase, and does the same for the mouse. It also chooses which particles a click throws up.</summary>
internal sealed class ShowcasePanel(ShowcaseSwitcher switcher, ShowcaseOrbitCamera camera, ClickRaycastParticleTester thrower) : DebugOverlay
{
    /// <summary>Of an open list.</summary>
    private const int MostAtOnce = 25;

    private string[] exhibits = [];
    private string[] levels = [];
    private string[] effects = [];

    protected override string Title => "Showcase";

    protected override void OnStarted()
    {
        // Read here because the switcher fills its exhibits and level count in its own OnCreated.
        exhibits = [.. switcher.All.Select(static exhibit => exhibit.Name)];
        levels = [.. Enumerable.Range(1, switcher.Levels).Select(static level => $"{level}")];
        effects = [.. thrower.Effects.Select(static effect => effect.Root.Name)];
    }

    protected override void Draw()
    {
        // Lists count from 0, levels from 1: level 3 is place 2. The switcher takes steps, not
        // places, so picking place 4 then gives 4 + 1 - 3 = 2 steps onward.
        var (exhibit, level, effect) = (switcher.Shown, switcher.Level - 1, thrower.Chosen);
        if (Choose("Shown: 1, 2", exhibits, ref exhibit))
            switcher.SwitchSubShowcase(exhibit - switcher.Shown);

        if (Choose("Level: Left, Right", levels, ref level))
            switcher.SwitchShowcase(level + 1 - switcher.Level);

        if (Choose("Thrown: click", effects, ref effect))
            thrower.Chosen = effect;

        if (ImGui.Button("Front (F)"))
            camera.LookFromFront();

        ImGui.SameLine();
        if (ImGui.Button("Side (S)"))
            camera.LookFromSide();

        ImGui.SameLine();
        if (ImGui.Button("Top (T)"))
            camera.LookFromTop();

        ImGui.TextUnformatted("Right button turns, middle button moves, wheel zooms");
    }

    /// <summary>
    /// True only in the frame in which another name is picked, with its place in the ref argument.
    /// The width follows the font size.
    /// </summary>
    private static bool Choose(string label, string[] names, ref int place)
    {
        ImGui.SetNextItemWidth(13.5f * ImGui.GetFontSize());
        return ImGui.Combo(label, ref place, names, names.Length, MostAtOnce);
    }
}
