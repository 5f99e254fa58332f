using Game.Flow;
using Game.World;
using ImGuiNET;
using Scriptables;

namespace Game.Debug.Overlays;

/// <summary>Puts the launcher anywhere on the course, until the next start.</summary>
public sealed class SetTestLauncherPositionDebugOverlay : DebugOverlay
{
    private const uint LongestNumber = 20;

    private string worldX = "";
    private string worldZ = "";
    private float alongRoad;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    protected override string Title => "Set Test Launcher Position";

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Write(TestLauncherPositioner.GetPlace(World));
    }

    protected override void Draw()
    {
        if (World.FindFirst<LevelCourse>()?.Land is { } course)
        {
            ImGui.SetNextItemWidth(14 * ImGui.GetFontSize());
            if (ImGui.SliderFloat("##Road", ref alongRoad, 0, course.Length, "Along the road: %.0f m", ImGuiSliderFlags.AlwaysClamp))
                Write(new Vector2(course.Line.At(alongRoad).X, alongRoad));

            // On the way there each place would have to be built.
            if (ImGui.IsItemDeactivatedAfterEdit())
                Put(Read());
        }

        NextField();
        ImGui.InputText("World X", ref worldX, LongestNumber);
        NextField();
        ImGui.InputText("World Z", ref worldZ, LongestNumber);
        ImGui.TextDisabled("The height snaps to the ground");
        if (DrawApply() && Read() is { } typed)
        {
            Put(typed);
            Close();
        }

        ImGui.SameLine();
        if (!DrawButton("Reset"))
            return;

        Put(null);
        Close();
    }

    /// <summary>With a point or a comma, as people type.</summary>
    private static float? Read(string text) =>
        float.TryParse(text.Replace(',', '.'), CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;

    /// <summary>Behind the start of the road the goal would be out of reach.</summary>
    private Vector2? Read() => Read(worldX) is { } x && Read(worldZ) is { } z ? new Vector2(x, MathF.Max(z, 0)) : null;

    private void Write(Vector2 place) =>
        (worldX, worldZ, alongRoad) =
            (place.X.ToString("0.###", CultureInfo.InvariantCulture), place.Y.ToString("0.###", CultureInfo.InvariantCulture), place.Y);

    /// <summary>Other levels put the launcher there as well.</summary>
    private void Put(Vector2? wanted)
    {
        Settings.TestLauncherPosition = wanted;
        TestLauncherPositioner.Apply(World, wanted);
    }
}
