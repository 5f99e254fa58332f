/*
 * Paints and erases plants with the mouse through ImGui, frame by frame. Draw shows the controls
 * and, once a brush is chosen, lets DrawLand follow the mouse: a press begins a stroke, each frame
 * of holding adds the cells that the level's brush returns, and the release saves. FindLand gives
 * the place that both the circle and the brush use. Strokes wait in one list until LevelFile has
 * entered them, so after a failure they are tried again at the next release.
 */
using Engine.Content;
using Engine.Graphics;
using Engine.UI;
using Game.Debug.Overlays;
using Game.World;
using Game.World.Grass;
using ImGuiNET;

namespace Game.Debug.Tools.Painting;

/// <summary>Paints plants on the land and saves them in the level's file. While a brush is chosen, the mouse doesn't reach the game.</summary>
public sealed class GrassBrushDebugOverlay : DebugOverlay
{
    private const float FarthestMetres = 250;
    private const float LargestRadius = 10;
    private const int Corners = 48;

    private static readonly uint PaintColor = ImGui.ColorConvertFloat4ToU32(new Vector4(1, 1, 1, 0.9f));
    private static readonly uint EraseColor = ImGui.ColorConvertFloat4ToU32(new Vector4(1, 0.3f, 0.2f, 0.9f));

    private readonly Vector2[] circle = new Vector2[Corners];

    /// <summary>What is not yet in the file.</summary>
    private readonly List<Stroke> strokes = [];
    private string[] plants = [];
    private int plant;
    private float radius = 1.5f;
    private Brush brush;
    /// <summary>
    /// Where the brush was in the frame before, within the same press. Null at the start of a
    /// stroke and after a frame in which the mouse found no land.
    /// </summary>
    private Vector3? last;
    private string answer = "";

    private enum Brush
    {
        None,
        Paint,
        Erase,
    }

    protected override string Title => "Grass Brush";

    protected override void OnEnabled()
    {
        base.OnEnabled();
        plants = [.. World.Get<SettingsStore>().Keys<PlantKind>().Order()];
    }

    protected override void Draw()
    {
        if (World.FindFirst<LevelCourse>() is not { } level || !LevelFile.IsSource(World))
        {
            ImGui.TextUnformatted("It needs a level, and a game that runs from its source files.");
            return;
        }

        ImGui.SetNextItemWidth(14 * ImGui.GetFontSize());
        ImGui.Combo("Plant", ref plant, plants, plants.Length);
        ImGui.SetNextItemWidth(14 * ImGui.GetFontSize());
        ImGui.SliderFloat("Radius", ref radius, 0.1f, LargestRadius, "%.1f m", ImGuiSliderFlags.AlwaysClamp);
        foreach (var kind in Enum.GetValues<Brush>())
        {
            if (ImGui.RadioButton(kind.ToString(), brush == kind))
                brush = kind;

            // Each button keeps the line open for the next one, so NewLine has to end the row
            // after the loop.
            ImGui.SameLine();
        }

        ImGui.NewLine();
        DebugWindows.AddText(answer);
        if (brush != Brush.None)
            DrawLand(level);
    }

    /// <summary>An unseen window behind all others takes the mouse wherever none of them does.</summary>
    private void DrawLand(LevelCourse level)
    {
        const ImGuiWindowFlags unseen = ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.NoBackground | ImGuiWindowFlags.NoMove
            | ImGuiWindowFlags.NoSavedSettings | ImGuiWindowFlags.NoFocusOnAppearing | ImGuiWindowFlags.NoBringToFrontOnFocus;
        var size = ImGui.GetIO().DisplaySize;
        ImGui.SetNextWindowPos(Vector2.Zero);
        ImGui.SetNextWindowSize(size);
        ImGui.Begin("Land", unseen);
        ImGui.SetCursorPos(Vector2.Zero);
        ImGui.InvisibleButton("Brush", size);
        // An active item stays active until the button is released, so a stroke goes on even where
        // the mouse passes over another window.
        var place = ImGui.IsItemHovered() || ImGui.IsItemActive() ? FindLand(level) : null;
        if (place is { } at)
            DrawCircle(level, at);

        // This comes before Use, which takes the last stroke of the list. The level's name is kept
        // with the stroke, so one that waits after a failure still goes into its own file when
        // another level is shown.
        if (ImGui.IsItemActivated())
            strokes.Add(new Stroke(level.Object.Name, plants[plant], brush == Brush.Erase));

        if (ImGui.IsItemActive() && place is { } below)
            Use(level.Brush, strokes[^1], below);

        // Set only after Use, which needs the place of the frame before.
        last = ImGui.IsItemActive() ? place : null;
        if (ImGui.IsItemDeactivated())
            Save();

        ImGui.End();
    }

    private void Use(GrassBrush grass, Stroke stroke, Vector3 place) => stroke.Cells.AddRange(
        stroke.IsErasing ? grass.EraseAt(stroke.Plant, place, radius, last) : grass.PaintAt(stroke.Plant, place, radius, last));

    private void Save()
    {
        // A press that touched no cells, for instance one on the sky, must not cause the file to
        // be written.
        strokes.RemoveAll(static stroke => stroke.Cells.Count == 0);
        if (strokes.Count == 0)
            return;

        try
        {
            // The groups are gathered first, since the loop removes from the list. A level's
            // strokes leave it only after Enter has returned: if the second of two levels fails,
            // the first isn't entered twice, and the second is kept.
            foreach (var level in strokes.GroupBy(static stroke => stroke.Level).ToArray())
            {
                LevelFile.Enter(World, level.Key, level);
                strokes.RemoveAll(stroke => stroke.Level == level.Key);
                answer = $"Saved in {level.Key}.json";
            }
        }
        catch (Exception failure) when (failure is ContentException or IOException or UnauthorizedAccessException)
        {
            answer = "Not saved";
            DebugNote.Show(World, $"What was painted is not saved yet. The next stroke tries it again.\n\n{failure.Message}", isKept: true);
        }
    }

    /// <summary>The land below the mouse.</summary>
    private Vector3? FindLand(LevelCourse level)
    {
        if (RenderScene.Of(World).MainCamera is not { } camera)
            return null;

        var mouse = ImGui.GetIO().MousePos;
        // ImGui counts y from the top, the camera's ray from the bottom: at a height of 1080, a
        // mouse at 100 becomes 980.
        var ray = camera.ScreenRay(new Vector2(mouse.X, ImGui.GetIO().DisplaySize.Y - mouse.Y));
        var (near, step) = (0f, 0.5f);
        for (var far = step; far < FarthestMetres; far += step)
        {
            if (!IsBelowLand(far))
            {
                near = far;
                continue;
            }

            // The crossing lies between near, not below the land, and far, below it. Eight
            // halvings shrink the half metre between them to 0.5 / 256, about 2 mm.
            for (var i = 0; i < 8; i++)
                (near, far) = IsBelowLand((near + far) / 2) ? (near, (near + far) / 2) : ((near + far) / 2, far);

            return ray.Origin + (ray.Direction * far);
        }

        return null;

        bool IsBelowLand(float metres)
        {
            var place = ray.Origin + (ray.Direction * metres);
            return place.Y < level.Land.Height(place.X, place.Z);
        }
    }

    private void DrawCircle(LevelCourse level, Vector3 middle)
    {
        // There is a camera here, because FindLand gives no place without one.
        var (camera, size) = (RenderScene.Of(World).MainCamera!, ImGui.GetIO().DisplaySize);
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            var corner = middle + (new Vector3(sin, 0, cos) * radius);
            var seen = camera.WorldToViewport(corner with { Y = level.Land.Height(corner.X, corner.Z) });
            // A corner that isn't beyond the near plane has no usable place on the screen, so the
            // whole circle is left out for this frame.
            if (seen.Z <= camera.Near)
                return;

            // From shares of the view, counted from the bottom, to ImGui's pixels from the top:
            // 0.25 at a height of 1080 becomes 810.
            circle[i] = new Vector2(seen.X, 1 - seen.Y) * size;
        }

        ImGui.GetWindowDrawList().AddPolyline(
            ref circle[0], Corners, brush == Brush.Erase ? EraseColor : PaintColor, ImDrawFlags.Closed, ImGui.GetFontSize() / 8);
    }
}
