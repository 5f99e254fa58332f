/*
 * Fills a text window through its base class, which calls Describe at intervals and draws the kept
 * text in between. FrameUpdate adds the time of each frame to frames; Describe prints that and
 * clears it, so each text covers the frames since the one before. Below the text, Draw adds a
 * checkbox that puts a WhirlixSurfaceDebugListener on the whirlix or removes it, and a handle that
 * changes scale.
 */
using System.Text;
using Engine.Preferences;
using ImGuiNET;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Debug.Overlays;

/// <summary>Shows the frame rate, what the whirlix runs on, and what that does to it. The mouse pulls its lower corner to make it larger.</summary>
public sealed class WhirlixSurfaceDebugOverlay : DebugReadout, IFrameUpdate
{
    private const string ScaleKey = "WhirlixSurfaceDebugOverlay.Scale";
    private const float LeastScale = 0.8f;
    private const float MostScale = 2.5f;

    private readonly FrameRates frames = new();
    private PreferenceStore preferences = null!;
    private float scale;

    protected override string Title => "FPS/Surface";

    /// <summary>
    /// Describe writes five lines after the frame rate, which leaves two for the frame rate itself
    /// and for wrapped text. The base class reserves just this height, so further lines would run
    /// into the checkbox.
    /// </summary>
    protected override int Lines => 7;

    public void FrameUpdate() => frames.Add(World.Clock.UnscaledDelta);

    protected override void OnCreated()
    {
        preferences = World.Get<PreferenceStore>();
        // One when nothing is stored. The clamp also keeps zero out, by which DrawHandle would
        // divide.
        scale = Math.Clamp(preferences.GetFloat(ScaleKey, 1), LeastScale, MostScale);
    }

    protected override void Draw()
    {
        // Has to come first, because the text, the room for it and the handle are all measured in
        // the font size it sets.
        ImGui.SetWindowFontScale(scale);
        base.Draw();
        DrawLogSwitch(CurrentWhirlix.Instance.Controller?.Object);
        DrawHandle();
    }

    protected override string Describe()
    {
        var text = new StringBuilder().Append(frames);
        frames.Clear();
        if (CurrentWhirlix.Instance.Controller is not { } whirlix)
            return text.Append("\nNo whirlix").ToString();

        var (committed, live) = (whirlix.CurrentSurfaceType, whirlix.CurrentSurfaceSample.Type);
        text.Append($"\nSurface: {committed}");
        if (live != committed)
            text.Append($" Live: {live}");

        var effects = whirlix.Object.GetAllInChildren<WhirlixSurfaceParticleFxController>();
        // The first binding that lists the committed surface, playing or not; the line after it
        // names what really plays, for whatever surface.
        var bound = effects.SelectMany(static each => each.Bindings).FirstOrDefault(binding => binding.Surfaces.Contains(committed));
        text.Append($"\nFX bound: {bound?.Root.Name ?? "none"}");
        var playing = effects.SelectMany(static each => each.Playing).Select(static each => $"{each.Name} {each.Intensity:0.##}");
        text.Append($"\nFX on: {string.Join(", ", playing.DefaultIfEmpty("none"))}");
        return text.Append('\n').Append(Describe(whirlix.Terrain.DisplayData)).ToString();
    }

    private static string Describe(in WhirlixTerrainPhysicsDisplayData physics)
    {
        var (current, target, friction) = (physics.CurrentDynamicFriction, physics.TargetDynamicFriction, physics.Friction);
        var blend = Numbers.Approximately(current, target) ? "" : " (lerp)";
        return $"dyn {current:0.###} → {target:0.###}{blend}\n"
            + $"base {friction.Base:0.###} × {friction.Multiplier:0.###} + stop {physics.StoppedFrictionExtra:0.###}";
    }

    /// <summary>The listener hangs on the whirlix, and goes with it.</summary>
    private static void DrawLogSwitch(SceneObject? whirlix)
    {
        // The listener itself is the state of the checkbox, so there is no flag to fall out of
        // step. Without a whirlix a click adds nothing, and the box is empty again in the next
        // frame.
        var listener = whirlix?.Get<WhirlixSurfaceDebugListener>();
        var isOn = listener is not null;
        if (!ImGui.Checkbox("Log", ref isOn))
            return;

        if (isOn)
            whirlix?.Add<WhirlixSurfaceDebugListener>();
        else
            listener!.Destroy();
    }

    private void DrawHandle()
    {
        var letter = ImGui.GetFontSize();
        var left = ImGui.GetStyle().WindowPadding.X;
        // On the line of the checkbox, one letter wide, so that it ends where the text's width
        // ends.
        ImGui.SameLine(left + ((Width - 1) * letter));
        ImGui.InvisibleButton("Size", new Vector2(letter));
        var corner = ImGui.GetItemRectMax();
        ImGui.GetWindowDrawList().AddTriangleFilled(
            corner, corner - new Vector2(letter, 0), corner - new Vector2(0, letter), ImGui.GetColorU32(ImGuiCol.ResizeGripHovered));
        // The letter already contains the scale, so dividing by it gives the width at scale 1.
        // With a letter of 20 at scale 2 that is 11.5 × 20 / 2 = 115, and a mouse 172.5 from the
        // left edge of the text makes the scale 1.5.
        if (ImGui.IsItemActive())
            scale = Math.Clamp((ImGui.GetMousePos().X - ImGui.GetWindowPos().X - left) / (Width * letter / scale), LeastScale, MostScale);

        // Stored once, on letting go, and not in each frame of the pull.
        if (ImGui.IsItemDeactivated())
            preferences.SetFloat(ScaleKey, scale);
    }
}
