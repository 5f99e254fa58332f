using System.Numerics;
using Engine.Platform;
using Engine.UI;
using ImGuiNET;

namespace BrenvicV3;

/// <summary>
/// The window that lists what the game reports to its maker, event by event, from the first of the session on. The debug console opens it.
/// It belongs to the services, and only developers have it.
/// </summary>
internal sealed class BrenvicEventDebugger : Component
{
    private const uint LongestSearch = 100;

    private string name = "";
    private string parameter = "";
    private bool showsEmbeddedOnly;
    private bool showsMeasurements;

    internal EventDebuggerCore Core { get; } = new();

    protected override void OnCreated() => BrenvicAPI.AddDebugMethod("Show BV Event Tracker", ShowWindow, "Brenvic");

    protected override void OnEnabled()
    {
        BrenvicAPI.OnEventTrack += Core.HandleEventTrack;
        BrenvicAPI.OnMeasurementEventTrack += Core.HandleMeasurementEventTrack;
    }

    protected override void OnDisabled()
    {
        BrenvicAPI.OnEventTrack -= Core.HandleEventTrack;
        BrenvicAPI.OnMeasurementEventTrack -= Core.HandleMeasurementEventTrack;
    }

    private void ShowWindow()
    {
        HideWindow();
        World.Get<DebugWindows>().Drawing += Draw;
    }

    private void HideWindow() => World.Get<DebugWindows>().Drawing -= Draw;

    private void Draw()
    {
        var isShown = true;
        DebugWindows.PlaceNext(isSecond: true);
        if (ImGui.Begin("Events", ref isShown))
        {
            ImGui.Checkbox("Embedded events only", ref showsEmbeddedOnly);
            ImGui.SameLine();
            ImGui.Checkbox("Measurement tokens", ref showsMeasurements);
            if (showsMeasurements)
                DrawMeasurements();
            else
                DrawEvents();
        }

        ImGui.End();
        if (!isShown)
            HideWindow();
    }

    private void DrawMeasurements()
    {
        ImGui.BeginChild("Measurements");
        var row = 0;
        foreach (var measurement in Core.Measurements)
        {
            ImGui.PushID(row++);
            if (ImGui.Button("Copy"))
                World.Get<Application>().Clipboard.Text = measurement.MeasurementToken;

            ImGui.PopID();
            ImGui.SameLine();
            DrawTime(measurement.Timestamp);
            DebugWindows.AddText(measurement.MeasurementToken);
        }

        ImGui.EndChild();
    }

    private void DrawEvents()
    {
        ImGui.SetNextItemWidth(-1);
        ImGui.InputTextWithHint("##Name", "Search events", ref name, LongestSearch);
        ImGui.SetNextItemWidth(-1);
        ImGui.InputTextWithHint("##Parameter", "Search parameters", ref parameter, LongestSearch);
        var hasNews = Core.FilterEvents(new EventFilter(name, parameter, showsEmbeddedOnly));
        ImGui.BeginChild("Lines");
        DrawLines();
        // Whoever looks at the newest event sees the next ones as well, and the newest of those that are looked for.
        // But no event runs away from a click.
        var isPressed = ImGui.IsMouseDown(ImGuiMouseButton.Left) && ImGui.IsWindowHovered(ImGuiHoveredFlags.AllowWhenBlockedByActiveItem);
        if (hasNews && !isPressed && ImGui.GetScrollY() >= ImGui.GetScrollMaxY())
            ImGui.SetScrollHereY(1);

        ImGui.EndChild();
    }

    /// <summary>Only those in sight, since a session has thousands.</summary>
    private void DrawLines()
    {
        var height = ImGui.GetFrameHeightWithSpacing();
        var first = (int)(ImGui.GetScrollY() / height);
        var end = Math.Min(first + (int)(ImGui.GetWindowHeight() / height) + 2, Core.Lines.Count);
        EventTrackData? toggled = null;
        for (var i = first; i < end; i++)
        {
            ImGui.SetCursorPosY(i * height);
            ImGui.AlignTextToFramePadding();
            ImGui.PushID(i);
            if (Core.Lines[i] is { Parameter: { } key } line)
                DrawParameter(key, line.Event.Parameters[key]);
            else if (DrawEvent(Core.Lines[i].Event))
                toggled = Core.Lines[i].Event;

            ImGui.PopID();
        }

        ImGui.SetCursorPosY(Core.Lines.Count * height);
        ImGui.Dummy(Vector2.Zero);
        if (toggled is not null)
            Core.Toggle(toggled);
    }

    /// <summary>True when it was clicked. Until it is open, its parameters stand behind its name, as far as there is room.</summary>
    private bool DrawEvent(EventTrackData tracked)
    {
        DrawTime(tracked.Timestamp);
        var end = ImGui.GetCursorPosX() + ImGui.GetTreeNodeToLabelSpacing() + ImGui.CalcTextSize($"{tracked.Name}  ").X;
        ImGui.SetNextItemOpen(tracked.IsOpen);
        var isOpen = ImGui.TreeNodeEx(tracked.Name, ImGuiTreeNodeFlags.NoTreePushOnOpen | ImGuiTreeNodeFlags.SpanAvailWidth);
        if (!isOpen)
        {
            ImGui.SameLine(end);
            ImGui.PushStyleColor(ImGuiCol.Text, ImGui.GetColorU32(ImGuiCol.TextDisabled));
            DebugWindows.AddText(Core.Describe(tracked).ReplaceLineEndings(" "));
            ImGui.PopStyleColor();
        }

        return tracked.IsOpen != isOpen;
    }

    /// <summary>What is too long for the line appears in full under the pointer.</summary>
    private static void DrawParameter(string key, string value)
    {
        var text = $"{key}: {value}";
        ImGui.SetCursorPosX(ImGui.GetFontSize() * 5);
        DebugWindows.AddText(text.ReplaceLineEndings(" "));
        if (!ImGui.IsItemHovered() || ImGui.GetItemRectMax().X < ImGui.GetWindowPos().X + ImGui.GetWindowWidth())
            return;

        ImGui.BeginTooltip();
        ImGui.PushTextWrapPos(ImGui.GetFontSize() * 24);
        DebugWindows.AddText(text);
        ImGui.PopTextWrapPos();
        ImGui.EndTooltip();
    }

    private static void DrawTime(DateTime time)
    {
        ImGui.TextDisabled(time.ToString("HH:mm:ss", CultureInfo.InvariantCulture));
        ImGui.SameLine();
    }
}
