/*
 * Counts frames while enabled and draws the resulting text through the debug windows. FrameUpdate
 * gathers frame times and renews the text once per UpdateInterval, while Draw only shows the last
 * text. Enabling also raises the target frame rate of the whole application, and disabling puts
 * the former one back.
 */
using Engine.Platform;
using Engine.UI;
using ImGuiNET;

namespace Game.Debug.Walk;

/// <summary>Shows the frame rate in a corner, and lets it rise above the usual one.</summary>
public sealed class FpsDisplay : Component, IFrameUpdate
{
    private const int WantedRate = 120;

    private readonly FrameRates rates = new();
    private string text = "";
    private int usual;

    public bool ShowFps { get; set; } = true;

    public float UpdateInterval { get; set; } = 0.25f;

    public Vector2 ScreenPosition { get; set; } = new(12, 12);

    public Vector2 LabelSize { get; set; } = new(200, 32);

    /// <summary>Pixels, in a window of the usual size.</summary>
    public int FontSize { get; set; } = 18;

    public Color TextColor { get; set; } = Color.White;

    public void FrameUpdate()
    {
        // Unscaled time, so that slow motion does not distort the rate. At 120 frames a second, an
        // interval of 0.25 s covers about 30 frames.
        rates.Add(World.Clock.UnscaledDelta);
        if (rates.Seconds < UpdateInterval)
            return;

        text = rates.ToString();
        rates.Clear();
    }

    protected override void OnEnabled()
    {
        var application = World.Get<Application>();
        (usual, application.TargetFrameRate) = (application.TargetFrameRate, WantedRate);
        World.Get<DebugWindows>().Drawing += Draw;
    }

    protected override void OnDisabled()
    {
        World.Get<Application>().TargetFrameRate = usual;
        World.Get<DebugWindows>().Drawing -= Draw;
    }

    private void Draw()
    {
        // Hides the text only: counting and the raised target rate go on. Leaving before BeginArea
        // keeps it paired with End.
        if (!ShowFps)
            return;

        DebugWindows.BeginArea("Frame rate", ScreenPosition, LabelSize, takesPointer: false);
        ImGui.SetWindowFontScale(FontSize / DebugWindows.UsualLetter);
        ImGui.PushStyleColor(ImGuiCol.Text, (Vector4)TextColor);
        ImGui.TextUnformatted(text);
        ImGui.PopStyleColor();
        ImGui.End();
    }
}
