using Autofac;
using BrenvicV3;
using Engine.Preferences;
using Engine.UI;
using Game.Debug.Commands;
using Game.Debug.Overlays;
using Game.UI;
using ImGuiNET;
using Managers.Installer;

namespace Game.Debug;

/// <summary>
/// The window over the running game where developers press what <see cref="DebugEntries"/> offers, and read its values. Some of it gives
/// rewards, so players never get to it: it takes <c>./play --debug</c>, or the password that the settings ask for.
/// </summary>
/// <remarks>While it is closed there is only the small button that opens it, and on other devices not even that.</remarks>
public sealed class DebugConsole : Component
{
    /// <summary>The game's own options.</summary>
    public const string MainGroup = "Default";

    internal const string MostUsedGroup = "Most used";

    private const uint LongestSearch = 100;

    /// <summary>Of a message of the log.</summary>
    private const int MostLines = 5;

    private static readonly Vector4 SwitchedOn = new(0.1f, 0.5f, 0.25f, 1);

    /// <summary>Above all screens, films and the ring of the focus.</summary>
    private const int SortingOrder = 1001;

    private DebugConsoleHabits habits = null!;
    private SceneObject opener = null!;

    /// <summary>As it was when the console was opened, so that no button moves away under the pointer.</summary>
    private List<string> mostUsed = [];

    private string search = "";
    private string lastLine = "";
    private DebugMethod? doubtful;
    private bool isOpen;

    /// <param name="isForced">Also on a device that has not been unlocked.</param>
    public static void AddTo(GameWorld world, bool isForced)
    {
        GameEvents.OpenDebugConsole += () => Offer(world);
        if (isForced || new DebugConsoleUnlockStore(world.Get<PreferenceStore>()).IsUnlocked())
            Offer(world);
    }

    public void Open()
    {
        if (isOpen)
            return;

        isOpen = DebugConsoleState.IsDebugConsoleOpen = true;
        opener.IsActiveSelf = false;
        (mostUsed, search, lastLine, doubtful) = ([.. habits.FindMostUsed()], "", "", null);
        World.Get<DebugWindows>().Drawing += Draw;
        Log.Written += ShowLine;
    }

    /// <summary>Before the device goes back to a player.</summary>
    public void Lock()
    {
        new DebugConsoleUnlockStore(World.Get<PreferenceStore>()).Lock();
        CloseOverlays();
        Object.Destroy();
    }

    internal static void Run(DebugMethod method)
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

    protected override void OnCreated()
    {
        GameLog.SetEnabled(true);
        habits = DebugConsoleHabits.Load();
        opener = AddOpener();
        Object.Add<DebugHotkeys>();
        AddOptions().Forget("The options of the debug console");
    }

    protected override void OnDisabled() => Close();

    private static void Offer(GameWorld world)
    {
        if (world.FindFirst<DebugConsole>() is null)
            new SceneObject("Debug console", world.Scenes.Persistent).Add<DebugConsole>();
    }

    /// <summary>At the left edge, where neither idle screen nor run show anything.</summary>
    private SceneObject AddOpener()
    {
        var canvas = new SceneObject("Opener", Transform).Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill();
        var tab = WindowSide.Left(canvas).AddImage("Tab", new BoxSprite(Theme.Ink with { A = 0.7f }, radius: 20)).Rect.At(-20, 1150, 150, 64);
        tab.AddText("Word", "Debug", Theme.Plain(34)).Rect.Fill(left: 20);
        var touch = TapArea.Add(tab, "Touch");
        touch.Rect.Fill(0, -20, -20, -20);
        touch.Tapped += Open;
        return canvas.Object;
    }

    private void CloseOverlays()
    {
        foreach (var overlay in World.FindAll<DebugOverlay>())
            overlay.Object.Destroy();
    }

    /// <summary>They register themselves when they are made. When the game starts anew it has other services, and these have others.</summary>
    private async Task AddOptions()
    {
        IContainer? services = null;
        while (true)
        {
            await World.Tasks.Until(() => ManagerInstaller.MainContainer is { } current && current != services, DestroyToken);
            if (services is not null)
                CloseOverlays();

            services = ManagerInstaller.MainContainer!;
            services.Resolve<DebugConsoleOptions>();
        }
    }

    private void Close()
    {
        if (!DebugConsoleState.IsDebugConsoleOpen)
            return;

        isOpen = DebugConsoleState.IsDebugConsoleOpen = false;
        opener.IsActiveSelf = true;
        World.Get<DebugWindows>().Drawing -= Draw;
        Log.Written -= ShowLine;
        habits.Save();
    }

    private void ShowLine(LogEntry entry) => lastLine = entry.Message;

    private void Draw()
    {
        DebugWindows.PlaceNext();
        if (habits.Size != Vector2.Zero)
        {
            // All of it, also where the game's window is smaller than it was.
            var (room, size) = (ImGui.GetIO().DisplaySize, Vector2.Min(habits.Size, ImGui.GetIO().DisplaySize));
            ImGui.SetNextWindowPos(Vector2.Clamp(habits.Place, Vector2.Zero, room - size), ImGuiCond.Appearing);
            ImGui.SetNextWindowSize(size, ImGuiCond.Appearing);
        }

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

        if (!isOpen)
            Close();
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
        Run(method);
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
            : BrenvicAPI.Debug?.Methods.Where(method => IsWanted(method.Name, method.Category)).MinBy(static method => method.Category != MainGroup);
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
        foreach (var group in methods.Select(static group => group.Key).Union(infos.Select(static group => group.Key)).OrderBy(static group => group != MainGroup))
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
