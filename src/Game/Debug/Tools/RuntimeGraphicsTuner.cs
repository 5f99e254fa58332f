/*
 * Lets sliders and switches write straight into the pipeline settings that the scene holds, so
 * there is nothing to apply afterwards. Reset puts a copy of the current preset's settings there,
 * and Draw edits that copy frame by frame. Copy goes the other way: Found makes a preset of the
 * tuned values, and QualityPresetText writes it to the clipboard. The preset itself must stay
 * untouched, since Reset, Found and the check for a new tier all compare with it or start from it.
 */
using Engine.Graphics;
using Engine.Platform;
using Game.Debug.Overlays;
using ImGuiNET;
using Utilities;

namespace Game.Debug.Tools;

/// <summary>
/// "Graphic Tuner": changes what a picture may cost while the game runs, and copies what was found as a row of <c>QualityPresets.json</c>.
/// The next tier that is chosen knows nothing of it.
/// </summary>
public sealed class RuntimeGraphicsTuner : DebugOverlay
{
    private static readonly Vector4 Good = new(0, 1, 0, 1);
    private static readonly Vector4 Poor = new(1, 0.65f, 0, 1);
    private static readonly Vector4 Bad = new(1, 0, 0, 1);

    private static readonly int[] Samples = [1, 2, 4, 8];
    private static readonly int[] MapSizes = [256, 512, 1024, 2048, 4096];
    private static readonly int[] Cascades = [1, 2, 4];

    /// <summary>
    /// Filled by OnCreated, which has to run before the first Draw.
    /// </summary>
    private RenderScene scene = null!;

    protected override string Title => "Graphic Tuner";

    [Inject]
    public QualityController Quality { get; set; } = null!;

    protected override void OnCreated() => scene = RenderScene.Of(World);

    /// <summary>
    /// Reset leaves a copy in the scene, so finding the preset's very own object there means that
    /// somebody else has put it in. It is replaced before any control can write into it.
    /// </summary>
    protected override void Draw()
    {
        // A tier has just been chosen.
        if (ReferenceEquals(scene.Pipeline, Quality.Preset.Pipeline))
            Reset();

        ImGui.PushItemWidth(9 * ImGui.GetFontSize());
        var rate = ImGui.GetIO().Framerate;
        ImGui.AlignTextToFramePadding();
        ImGui.TextColored(ColorOf(rate), $"{rate:0.0} FPS");
        ImGui.SameLine();
        ImGui.Text($"{Quality.CurrentTier}");
        ImGui.SameLine();
        if (ImGui.Button("Copy"))
            World.Get<Application>().Clipboard.Text = QualityPresetText.Write(Quality.CurrentTier, Found());

        ImGui.SameLine();
        if (ImGui.Button("Reset"))
            Reset();

        // Read only after both places that may call Reset, because Reset puts another object into
        // the scene. Taken earlier, the sliders would change settings that are no longer shown.
        var tuned = scene.Pipeline;
        // A closed header returns false, so the values of its section stay as they are.
        if (ImGui.CollapsingHeader("Resolution", ImGuiTreeNodeFlags.DefaultOpen))
            TuneResolution(tuned);

        if (ImGui.CollapsingHeader("Shadows", ImGuiTreeNodeFlags.DefaultOpen))
            TuneShadows(tuned);

        if (ImGui.CollapsingHeader("Reflections"))
            TuneReflections(tuned);

        if (ImGui.CollapsingHeader("Detail"))
            TuneDetail(tuned);

        // Reset copies only the outer settings, and the grass inside may still be shared with the
        // preset. So a new object takes its place instead of being changed field by field.
        if (ImGui.CollapsingHeader("Grass"))
            tuned.Grass = Tune(tuned.Grass);

        ImGui.PopItemWidth();
    }

    /// <summary>
    /// The limits belong to the better side: 29.9 is Bad, 30 is Poor, 50 is Good.
    /// </summary>
    private static Vector4 ColorOf(float rate) => rate < 30 ? Bad : rate < 50 ? Poor : Good;

    private static void TuneResolution(PipelineSettings tuned)
    {
        tuned.RenderScale = Slide("Render scale", tuned.RenderScale, 0.1f, 2);
        tuned.DynamicResolutionScale = Slide("Dynamic scale", tuned.DynamicResolutionScale, 0.5f, 1.5f);
        tuned.Msaa = Choose("Samples a pixel", tuned.Msaa, Samples);
        tuned.SmoothEdges = Switch("Smooth edges", tuned.SmoothEdges);
    }

    private static void TuneShadows(PipelineSettings tuned)
    {
        tuned.MainLightShadows = Switch("Main light casts shadows", tuned.MainLightShadows);
        tuned.ShadowMapSize = Choose("Map size", tuned.ShadowMapSize, MapSizes);
        tuned.ShadowDistance = Slide("Distance", tuned.ShadowDistance, 0, 300, "%.0f m");
        tuned.ShadowCascades = Choose("Cascades", tuned.ShadowCascades, Cascades);
        tuned.CascadeBorder = Slide("Border", tuned.CascadeBorder, 0, 1);
        tuned.SoftShadows = Switch("Soft", tuned.SoftShadows);
        tuned.CoarseShadows = Switch("Of coarser models", tuned.CoarseShadows);
    }

    private static void TuneReflections(PipelineSettings tuned)
    {
        tuned.Reflections = Slide("Strength", tuned.Reflections, 0, 2);
        tuned.CustomReflections = Switch("Of the level's picture", tuned.CustomReflections);
    }

    private static void TuneDetail(PipelineSettings tuned)
    {
        tuned.LodBias = Slide("Detail reaches", tuned.LodBias, 0.1f, 4);
        tuned.MaximumLodLevel = Count("Finest level", tuned.MaximumLodLevel, 0, 3);
        tuned.LodCrossFade = Switch("Levels dissolve", tuned.LodCrossFade);
        tuned.ViewDistance = Slide("View distance", tuned.ViewDistance, 0.1f, 1);
        tuned.Particles = Slide("Particles", tuned.Particles, 0, 1);
        tuned.TextureMipLimit = Count("Textures halved", tuned.TextureMipLimit, 0, 3);
        tuned.CornerLight = Switch("Light at corners only", tuned.CornerLight);
        tuned.DepthTexture = Switch("Depth texture", tuned.DepthTexture);
    }

    /// <summary>
    /// Nothing is carried over from the old object by itself: a property that isn't listed here
    /// falls back to its default as soon as the section is open. The order of the lines is also the
    /// order of the controls.
    /// </summary>
    private static GrassDetail Tune(GrassDetail grass) => new()
    {
        Density = Slide("Density", grass.Density, 0, 20, "%.1f"),
        Near = Slide("Near", grass.Near, 1, 30, "%.1f m"),
        Thinning = Slide("Thinning", grass.Thinning, 0.5f, 3),
        Reach = Slide("Reach", grass.Reach, 10, 200, "%.0f m"),
        Blades = Count("Blades", grass.Blades, 1, 16),
        BladeWidth = Slide("Blade width", grass.BladeWidth, 0.01f, 0.2f, "%.3f m"),
        FineReach = Slide("Fine reach", grass.FineReach, 0, 60, "%.0f m"),
        Segments = Count("Segments", grass.Segments, 1, 3),
        ReceivesShadows = Switch("Receives shadows", grass.ReceivesShadows),
        CastsShadows = Switch("Casts shadows", grass.CastsShadows),
    };

    /// <summary>
    /// Properties can't be passed by reference, so the control changes the parameter and the caller
    /// stores what comes back, which is the old value if nobody moved it. AlwaysClamp holds typed
    /// numbers within the limits too.
    /// </summary>
    private static float Slide(string label, float value, float least, float most, string format = "%.2f")
    {
        ImGui.SliderFloat(label, ref value, least, most, format, ImGuiSliderFlags.AlwaysClamp);
        return value;
    }

    private static int Count(string label, int value, int least, int most)
    {
        ImGui.SliderInt(label, ref value, least, most, "%d", ImGuiSliderFlags.AlwaysClamp);
        return value;
    }

    private static bool Switch(string label, bool value)
    {
        ImGui.Checkbox(label, ref value);
        return value;
    }

    /// <summary>
    /// The slider moves over places in the list, not over the values: with 1, 2, 4, 8 and a value
    /// of 4 it stands at place 2, and moving it to 3 returns 8. A value that isn't listed stands at
    /// place 0, but is shown and kept until the slider moves.
    /// </summary>
    private static int Choose(string label, int value, int[] choices)
    {
        var place = Math.Max(0, Array.IndexOf(choices, value));
        // The text is the value itself instead of the place. NoInput prevents typing, since a
        // typed number would be taken as a place.
        return ImGui.SliderInt(label, ref place, 0, choices.Length - 1, $"{value}", ImGuiSliderFlags.NoInput) ? choices[place] : value;
    }

    /// <summary>What is tuned is a copy, so the preset stays as it was.</summary>
    private void Reset() => scene.Pipeline = Quality.Preset.Pipeline with { };

    /// <summary>Presets count pixels, not shares of some window.</summary>
    private QualityPreset Found()
    {
        var (tuned, size) = (scene.Pipeline, World.Get<Screen>().Size);
        var scale = tuned.RenderScale * tuned.DynamicResolutionScale;
        // While the product still equals the preset's render scale, its own count is kept, so the
        // window's size doesn't get into the row. Otherwise both sides of the picture are scaled:
        // 0.5 in a window of 1920 by 1080 gives 0.25 * 2.0736, rounded to 0.52.
        var megapixels = scale == Quality.Preset.Pipeline.RenderScale
            ? Quality.Preset.Megapixels
            : MathF.Round(scale * scale * size.X * size.Y / 1e6f, 2);
        // Megapixels now carry the scale, so both factors go back to 1. This happens in a copy,
        // and the running picture keeps its own.
        return Quality.Preset with { Megapixels = megapixels, Pipeline = tuned with { RenderScale = 1, DynamicResolutionScale = 1 } };
    }
}
