using BrenvicV3;
using Engine.UI;
using Game.Debug.Commands;
using ImGuiNET;

namespace Game.Debug;

/// <summary>The open debug console: a search, all that <see cref="DebugEntries"/> offers in groups that fold, and the last line of the log.</summary>
internal sealed class DebugConsoleWindow(DebugConsoleHabits habits)
{
    public const string MostUsedGroup = "Most used";

    private const uint LongestSearch = 100;

    /// <summary>Of a message of the log.</summary>
    private const int MostLines = 5;

    private static readonly Vector4 SwitchedOn = new(0.1f, 0.5f, 0.25f, 1);

    /// <summary>As it was when the console was opened, so that no button moves away under the pointer.</summary>
    private readonly List<string> mostUsed = [.. habits.FindMostUsed()];

    private string search = "";
    private string lastLine = "";
    private DebugMethod? doubtful;

    public void ShowLine(LogEntry entry) => lastLine = entry.Message;

    /// <returns>False once it was closed.</returns>
    public bool Draw()
    {
        DebugWindows.PlaceNext();
        if (habits.Size != Vector2.Zero)
        {
            // All of it, also where the game's window is smaller than it was.
            var (room, size) = (ImGui.GetIO().DisplaySize, Vector2.Min(habits.Size, ImGui.GetIO().DisplaySize));
            ImGui.SetNextWindowPos(Vector2.Clamp(habits.Place, Vector2.Zero, room - size), ImGuiCond.Appearing);
            ImGui.SetNextWindowSize(size, ImGuiCond.Appearing);
        }

        var isOpen = true;
        DebugMethod? pressed = null;
        if (ImGui.Begin("Debug console", ref isOpen, ImGuiWindowFlags.NoCollapse))
        {
            (habits.Place, habits.Size) = (ImGui.GetWindowPos(), ImGui.GetWindowSize());
            var found = DrawSearch();
            var (line, text) = (ImGui.GetTextLineHeight(), ImGui.CalcTextSize(lastLine, ImGui.GetContentRegionAvail().X).Y);
            ImGui.BeginChild("Entries", new Vector2(0, -Math.Clamp(text, line, MostLines * line) - ImGui.GetStyle().ItemSpacing.Y));
            pressed = DrawEntries() ?? found;
            ImGui.EndChild();
            // Much of what can be pressed here shows nothing but a line in the log.
            ImGui.PushTextWrapPos(0);
            DebugWindows.AddText(lastLine);
            ImGui.PopTextWrapPos();
        }

        ImGui.End();
        if (pressed is not null)
            Press(pressed);

        return isOpen;
    }

    private void Press(DebugMethod method)
    {
        if (method.Warning is not null && doubtful != method)
        {
            (doubtful, lastLine) = (method, $"{method.Warning}. Press \"{method.Name}\" again if you mean it.");
            return;
        }

        (doubtful, lastLine) = (null, $"Pressed \"{method.Name}\".");
        habits.Presses[method.Name] = habits.Presses.GetValueOrDefault(method.Name) + 1;
        habits.Save();
        DebugConsole.Run(method);
    }

    /// <summary>Returns the first method that was found, once the Enter key is pressed.</summary>
    private DebugMethod? DrawSearch()
    {
        ImGui.SetNextItemWidth(-1);
        const ImGuiInputTextFlags flags = ImGuiInputTextFlags.EnterReturnsTrue | ImGuiInputTextFlags.AutoSelectAll;
        if (!ImGui.InputTextWithHint("##Search", "Search", ref search, LongestSearch, flags))
            return null;

        // Or what is typed next would play the game.
        ImGui.SetKeyboardFocusHere(-1);
        return search.Length == 0 ? null
            : BrenvicAPI.Debug?.Methods.Where(method => IsWanted(method.Name, method.Category))
                .MinBy(static method => method.Category != DebugConsole.MainGroup);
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
        if (search.Length == 0 && mostUsed.Count > 0 && BeginGroup(MostUsedGroup))
            pressed = DrawButtons(MostUsedGroup, entries.Methods.Where(method => mostUsed.Contains(method.Name)));

        var methods = entries.Methods.Where(method => IsWanted(method.Name, method.Category)).ToLookup(static method => method.Category);
        var infos = entries.Infos.Where(info => IsWanted(info.Name, info.Title)).ToLookup(static info => info.Title);
        var groups = methods.Select(static group => group.Key).Union(infos.Select(static group => group.Key));
        foreach (var group in groups.OrderBy(static group => group != DebugConsole.MainGroup))
        {
            if (!BeginGroup(group.Length > 0 ? group : "General"))
                continue;

            pressed = DrawButtons(group, methods[group]) ?? pressed;
            DrawValues(infos[group]);
        }

        return pressed;
    }

    /// <summary>False for one that is folded. A search looks into all.</summary>
    private bool BeginGroup(string name)
    {
        if (search.Length > 0)
        {
            ImGui.TextDisabled(name);
            return true;
        }

        ImGui.SetNextItemOpen(habits.OpenGroups.Contains(name));
        var isUnfolded = ImGui.CollapsingHeader(name);
        if (isUnfolded)
            habits.OpenGroups.Add(name);
        else
            habits.OpenGroups.Remove(name);

        return isUnfolded;
    }

    /// <summary>As many in a row as there is room for.</summary>
    private static DebugMethod? DrawButtons(string group, IEnumerable<DebugMethod> methods)
    {
        // Some stand in two groups.
        ImGui.PushID(group);
        DebugMethod? pressed = null;
        var style = ImGui.GetStyle();
        var (right, room) = (0f, ImGui.GetContentRegionAvail().X);
        foreach (var method in methods)
        {
            var label = method.Hotkey is { } hotkey ? $"{method.Name}  [{hotkey}]" : method.Name;
            var width = ImGui.CalcTextSize(label).X + (2 * style.FramePadding.X);
            var rowWidth = right + style.ItemSpacing.X + width;
            if (right > 0 && rowWidth <= room)
                ImGui.SameLine();
            else
                rowWidth = width;

            right = rowWidth;
            var isOn = method.IsOn?.Invoke() == true;
            if (isOn)
            {
                ImGui.PushStyleColor(ImGuiCol.Button, SwitchedOn);
                ImGui.PushStyleColor(ImGuiCol.ButtonHovered, 1.4f * SwitchedOn);
            }

            if (ImGui.Button(label))
                pressed = method;

            if (isOn)
                ImGui.PopStyleColor(2);
        }

        ImGui.PopID();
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
            DebugWindows.AddText(Read(info));
            ImGui.PopTextWrapPos();
        }

        ImGui.EndTable();
    }

    /// <summary>One that fails must not close the window with all others.</summary>
    private static string Read(DebugInfo info)
    {
        try
        {
            return info.Value();
        }
        catch (Exception exception)
        {
            return exception.Message;
        }
    }

    private bool IsWanted(string name, string group) =>
        name.Contains(search, StringComparison.OrdinalIgnoreCase) || group.Contains(search, StringComparison.OrdinalIgnoreCase);
}
