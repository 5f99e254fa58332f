/*
 * Draws ImGui windows over a large game button, whose click count shows whether a press on them
 * got through. OnCreated finds the windows and builds the button. While the component is enabled,
 * Draw answers the Drawing event, and the widgets write straight into the fields, which keep the
 * values between frames.
 */
using Engine.UI;
using Game.UI;
using ImGuiNET;

namespace Game.Debug.Gallery;

/// <summary>Debug windows over a button of the game, which must not feel what is pressed on them.</summary>
public sealed class DebugPage : UiComponent
{
    private readonly string[] tiers = ["low", "mid", "high"];
    private DebugWindows windows = null!;
    private float speed = 40;
    private int tier = 1;
    private bool isOn = true;
    private string name = "";

    protected override void OnCreated()
    {
        windows = World.Get<DebugWindows>();
        var block = Block.Add(Rect, "Below", Tone.Red);
        block.Rect.Around(540, 700, 900, 900);
        var label = block.Face.AddText("Text", "0", Theme.Text(250));
        label.Alignment = new Vector2(0.5f, 0.1f);
        var clicks = 0;
        block.AddControl<Button>().Clicked += () => label.Text = (++clicks).ToString();
    }

    /// <summary>
    /// Relies on OnCreated having set windows. OnDisabled takes off the same handler, so a disabled
    /// page draws nothing.
    /// </summary>
    protected override void OnEnabled() => windows.Drawing += Draw;

    protected override void OnDisabled() => windows.Drawing -= Draw;

    private void Draw()
    {
        // FirstUseEver applies only while ImGui knows no place for the window, so dragging it is
        // not undone in the next frame.
        ImGui.SetNextWindowPos(Ui.Space.ToPixels(new Vector2(140, 0)) with { Y = 150 }, ImGuiCond.FirstUseEver);
        ImGui.SetNextWindowSize(new Vector2(320, 300), ImGuiCond.FirstUseEver);
        ImGui.Begin("Tuner");
        ImGui.SliderFloat("Speed", ref speed, 0, 100);
        ImGui.Combo("Tier", ref tier, tiers, tiers.Length);
        ImGui.Checkbox("On", ref isOn);
        ImGui.InputText("Name", ref name, 40);
        // EndTable is due only if BeginTable returned true, unlike End, which must follow Begin
        // whatever it returned.
        if (ImGui.BeginTable("Table", 2, ImGuiTableFlags.Borders))
        {
            AddRow("Frame", World.Clock.FrameCount);
            AddRow("Step", World.Clock.StepCount);
            ImGui.EndTable();
        }

        ImGui.End();
        DebugWindows.BeginArea("Read-out", new Vector2(10, 10), new Vector2(200, 34), takesPointer: false);
        ImGui.Text($"{speed:F1} km/h");
        ImGui.End();
    }

    private static void AddRow(string name, long value)
    {
        ImGui.TableNextColumn();
        ImGui.Text(name);
        ImGui.TableNextColumn();
        ImGui.Text(value.ToString());
    }
}
