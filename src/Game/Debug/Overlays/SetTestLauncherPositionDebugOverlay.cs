using Game.Flow;
using Game.World;
using ImGuiNET;
using Scriptables;

namespace Game.Debug.Overlays;

/// <summary>Puts the launcher anywhere on the course, until the next start.</summary>
public sealed class SetTestLauncherPositionDebugOverlay : DebugOverlay
{
    private Vector2 place;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    protected override string Title => "Set Test Launcher Position";

    protected override void OnEnabled()
    {
        base.OnEnabled();
        place = TestLauncherPositioner.GetPlace(World);
    }

    protected override void Draw()
    {
        if (World.FindFirst<LevelCourse>()?.Ground is { } course)
        {
            ImGui.TextUnformatted("Along the road");
            ImGui.SetNextItemWidth(18 * ImGui.GetFontSize());
            if (ImGui.SliderFloat("##Road", ref place.Y, 0, course.Length, "%.0f m", ImGuiSliderFlags.AlwaysClamp))
                place.X = course.Line.At(place.Y).X;

            // On the way there each place would have to be built.
            if (ImGui.IsItemDeactivatedAfterEdit())
                Put(place);
        }

        NextField();
        ImGui.InputFloat("World X", ref place.X, 1, 10, "%.1f");
        NextField();
        ImGui.InputFloat("World Z", ref place.Y, 10, 100, "%.1f");
        ImGui.TextDisabled("The height snaps to the ground");
        if (DrawApply())
        {
            Put(place);
            Close();
        }

        ImGui.SameLine();
        if (!ImGui.Button("Reset", new Vector2(6, 2) * ImGui.GetFontSize()))
            return;

        Put(null);
        Close();
    }

    /// <summary>Other levels put the launcher there as well.</summary>
    private void Put(Vector2? wanted)
    {
        Settings.TestLauncherPosition = wanted;
        TestLauncherPositioner.Apply(World, wanted);
    }
}
