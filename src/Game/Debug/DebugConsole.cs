using BrenvicV3;
using Engine.UI;
using ImGuiNET;

namespace Game.Debug;

/// <summary>
/// The window over the running game where developers press what <see cref="DebugEntries"/> offers, and read its values. Some of it gives
/// rewards, so players never get to it: only <c>./play --debug</c> shows it.
/// </summary>
public sealed class DebugConsole
{
    private const uint LongestSearch = 100;

    private string search = "";
    private bool isOpen;

    public static void AddTo(GameWorld world) => world.Get<DebugWindows>().Drawing += new DebugConsole().Draw;

    private void Draw()
    {
        if (!isOpen)
        {
            DrawOpener();
            return;
        }

        DebugWindows.PlaceNext();
        DebugMethod? pressed = null;
        if (ImGui.Begin("Debug console", ref isOpen, ImGuiWindowFlags.NoCollapse))
        {
            ImGui.SetNextItemWidth(-1);
            ImGui.InputTextWithHint("##Search", "Search", ref search, LongestSearch);
            ImGui.BeginChild("Entries");
            pressed = DrawEntries();
            ImGui.EndChild();
        }

        ImGui.End();
        if (pressed is not null)
            Run(pressed);
    }

    /// <summary>A small button at the left edge, where neither idle screen nor run show anything.</summary>
    private void DrawOpener()
    {
        ImGui.SetNextWindowPos(new Vector2(0, 0.6f * ImGui.GetIO().DisplaySize.Y));
        ImGui.Begin("Opener", ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.AlwaysAutoResize | ImGuiWindowFlags.NoMove);
        isOpen = ImGui.Button("Debug");
        ImGui.End();
    }

    private static void Run(DebugMethod method)
    {
        try
        {
            method.Run();
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, $"[Debug] '{method.Name}' failed.");
        }
    }

    /// <summary>Returns the method that was pressed. It may add entries, so it has to wait until all are drawn.</summary>
    private DebugMethod? DrawEntries()
    {
        if (BrenvicAPI.Debug is not { } entries)
        {
            ImGui.TextUnformatted("The services haven't started.");
            return null;
        }

        DebugMethod? pressed = null;
        var methods = entries.Methods.Where(method => IsWanted(method.Name, method.Category)).ToLookup(static method => method.Category);
        var infos = entries.Infos.Where(info => IsWanted(info.Name, info.Title)).ToLookup(static info => info.Title);
        foreach (var group in methods.Select(static group => group.Key).Union(infos.Select(static group => group.Key)))
        {
            if (!ImGui.CollapsingHeader(group.Length > 0 ? group : "Default", ImGuiTreeNodeFlags.DefaultOpen))
                continue;

            pressed = DrawButtons(methods[group]) ?? pressed;
            DrawValues(infos[group]);
        }

        return pressed;
    }

    /// <summary>As many in a row as there is room for.</summary>
    private static DebugMethod? DrawButtons(IEnumerable<DebugMethod> methods)
    {
        DebugMethod? pressed = null;
        var style = ImGui.GetStyle();
        var (right, room) = (0f, ImGui.GetContentRegionAvail().X);
        foreach (var method in methods)
        {
            var width = ImGui.CalcTextSize(method.Name).X + (2 * style.FramePadding.X);
            var rowWidth = right + style.ItemSpacing.X + width;
            if (right > 0 && rowWidth <= room)
                ImGui.SameLine();
            else
                rowWidth = width;

            right = rowWidth;
            if (ImGui.Button(method.Name))
                pressed = method;
        }

        return pressed;
    }

    private static void DrawValues(IEnumerable<DebugInfo> infos)
    {
        if (!infos.Any() || !ImGui.BeginTable("Values", 2, ImGuiTableFlags.RowBg))
            return;

        foreach (var info in infos)
        {
            ImGui.TableNextColumn();
            ImGui.TextUnformatted(info.Name);
            ImGui.TableNextColumn();
            ImGui.PushTextWrapPos(0);
            DebugWindows.AddText(info.Value());
            ImGui.PopTextWrapPos();
        }

        ImGui.EndTable();
    }

    private bool IsWanted(string name, string group) =>
        name.Contains(search, StringComparison.OrdinalIgnoreCase) || group.Contains(search, StringComparison.OrdinalIgnoreCase);
}
