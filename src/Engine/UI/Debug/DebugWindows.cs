using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Input;
using Engine.Platform;
using ImGuiNET;

namespace Engine.UI;

/// <summary>
/// Windows for developers, drawn over everything with ImGui: consoles, overlays, tuners. Whoever shows some adds a function
/// to <see cref="Drawing"/> and calls ImGui there. While nobody does, this costs nothing.
/// </summary>
/// <remarks>Positions in ImGui are window pixels from the top left corner. What is pressed there never reaches the game.</remarks>
public sealed class DebugWindows : IDisposable
{
    /// <summary>Pixels, in a window of the usual size.</summary>
    public const float UsualLetter = 20;

    private const int MostLetters = 1000;

    /// <summary>From one to another, and so on: Latin, dashes and quotes, an arrow and "about".</summary>
    private static ReadOnlySpan<ushort> Letters => [0x20, 0xFF, 0x2010, 0x2027, 0x2192, 0x2192, 0x2248, 0x2248, 0];

    private readonly GameWorld world;
    private readonly Screen screen;
    private readonly PlayerInput player;
    private readonly HashSet<int> takenPointers = [];
    private nint context;
    private bool hasBegun;
    private bool receivesText;
    private bool? canOpen;

    /// <summary>Add it after the window's own modules.</summary>
    public DebugWindows(GameWorld world)
    {
        this.world = world;
        screen = world.Get<Screen>();
        player = world.Get<PlayerInput>();
        player.Interceptor = Take;
        world.AddPhase(FramePhase.Layout, Run);
    }

    /// <summary>Called once a frame with an ImGui frame open. One that fails is reported and removed.</summary>
    public event Action? Drawing;

    /// <summary>False where ImGui's library doesn't load. Then nobody is asked to draw, and the game goes on without such windows.</summary>
    public bool CanOpen => canOpen ??= FindLibrary();

    internal string Library { get; init; } = "cimgui";

    /// <summary>Whether this frame has anything to draw.</summary>
    internal bool HasFrame { get; private set; }

    /// <summary>In pixels. Another size needs another picture of all letters.</summary>
    internal float LetterSize { get; private set; }

    /// <summary>
    /// A window that fills a large display is not looked at from nearer.
    /// Steps keep one that is being dragged larger from changing it all the time.
    /// </summary>
    private float WantedLetterSize => 4 * MathF.Round(UsualLetter / 4 * MathF.Max(screen.Density, screen.Height / 1080f));

    public void Dispose()
    {
        if (context != 0)
            ImGui.DestroyContext(context);

        context = 0;
    }

    /// <summary>
    /// Opens a borderless window at an exact place, for read-outs and overlays. End it with <c>ImGui.End()</c>. Place and size grow with the letters.
    /// </summary>
    public static void BeginArea(string name, Vector2 topLeft, Vector2 size, bool takesPointer = true)
    {
        const ImGuiWindowFlags bare = ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.NoMove | ImGuiWindowFlags.NoSavedSettings
            | ImGuiWindowFlags.NoFocusOnAppearing | ImGuiWindowFlags.NoBringToFrontOnFocus;
        var scale = ImGui.GetFontSize() / UsualLetter;
        ImGui.SetNextWindowPos(topLeft * scale);
        ImGui.SetNextWindowSize(size * scale);
        ImGui.Begin(name, takesPointer ? bare : bare | ImGuiWindowFlags.NoInputs);
    }

    /// <summary>Gives the next window its first size and place, in an upper corner. The middle of the game stays free, or its lower half.</summary>
    /// <param name="isSecond">In the right corner; where there is no room for two, over the first, whose title stays in sight.</param>
    public static void PlaceNext(bool isSecond = false)
    {
        var (letter, room) = (ImGui.GetFontSize(), ImGui.GetIO().DisplaySize);
        var width = MathF.Min(25 * letter, room.X);
        var size = new Vector2(width, MathF.Min(30 * letter, room.X < 2 * width ? room.Y / 2 : room.Y));
        ImGui.SetNextWindowPos(isSecond ? new Vector2(room.X - size.X, 1.5f * letter) : Vector2.Zero, ImGuiCond.FirstUseEver);
        ImGui.SetNextWindowSize(size, ImGuiCond.FirstUseEver);
    }

    /// <summary>
    /// Adds any text as it is. ImGui's own <c>Text</c> takes a percent sign as an instruction to read memory, and a text of a million letters would
    /// hold up the game.
    /// </summary>
    public static void AddText(string text) =>
        ImGui.TextUnformatted(text.Length <= MostLetters ? text : $"{text.AsSpan(0, MostLetters)} ...");

    private bool FindLibrary()
    {
        if (NativeLibrary.TryLoad(Library, typeof(ImGui).Assembly, null, out _))
            return true;

        Log.Warning($"There are no debug windows: '{Library}' doesn't load. On Windows it needs the Visual C++ runtime, and ARM may have none.");
        return false;
    }

    private void Run()
    {
        HasFrame = Drawing is not null && CanOpen;
        if (!HasFrame)
        {
            // A frame that a press began is left unfinished; nothing was shown in it.
            if (hasBegun)
                ImGui.EndFrame();

            hasBegun = false;
            ReceiveText(false);
            return;
        }

        // All that ImGui keeps is made for one size.
        if (!hasBegun && LetterSize != WantedLetterSize)
            Dispose();

        Begin();
        foreach (var drawer in Delegate.EnumerateInvocationList(Drawing))
            Draw(drawer);

        ImGui.Render();
        hasBegun = false;
        ReceiveText(ImGui.GetIO().WantTextInput);
    }

    /// <summary>Only changes count, since a text field of the game may have taken over.</summary>
    private void ReceiveText(bool wanted)
    {
        if (wanted == receivesText)
            return;

        receivesText = wanted;
        if (wanted)
        {
            (player.TextReceiver as TextField)?.EndTyping();
            player.TextReceiver = this;
        }
        else if (player.TextReceiver == this)
            player.TextReceiver = null;
    }

    private void Draw(Action drawer)
    {
        try
        {
            drawer();
        }
        catch (Exception exception)
        {
            Log.Error("A debug window failed and is closed.", exception);
            Drawing -= drawer;
        }
    }

    private void Begin()
    {
        if (hasBegun)
            return;

        if (context == 0)
            Create();

        ImGui.SetCurrentContext(context);
        var io = ImGui.GetIO();
        io.DisplaySize = screen.Size;
        io.DeltaTime = world.Clock.UnscaledDelta;
        ImGui.NewFrame();
        hasBegun = true;
    }

    private unsafe void Create()
    {
        context = ImGui.CreateContext();
        ImGui.SetCurrentContext(context);
        var io = ImGui.GetIO();
        io.NativePtr->IniFilename = null;
        LetterSize = WantedLetterSize;
        ImGui.GetStyle().ScaleAllSizes(LetterSize / UsualLetter);
        fixed (ushort* letters = Letters)
        {
            io.Fonts.AddFontFromFileTTF(Path.Combine(ContentIndex.FindFolder(), "fonts", "Body-Latin.ttf"), LetterSize, null, (nint)letters);
            io.Fonts.Build();
        }
    }

    /// <summary>
    /// Passes input on to ImGui and tells whether it is for a window there. A press begins the frame at once, because only
    /// then ImGui knows what lies under it.
    /// </summary>
    private bool Take(InputEvent input)
    {
        if (Drawing is null || context == 0)
            return input.Kind == InputKind.Release && takenPointers.Remove(input.Id);

        ImGui.SetCurrentContext(context);
        var io = ImGui.GetIO();
        switch (input.Kind)
        {
            case InputKind.Move:
                io.AddMousePosEvent(input.Position.X, screen.Height - input.Position.Y);
                return takenPointers.Contains(input.Id);
            case InputKind.Press:
                return TakePress(io, input);
            case InputKind.Release:
                io.AddMouseButtonEvent(0, false);
                return takenPointers.Remove(input.Id);
            case InputKind.Wheel:
                io.AddMouseWheelEvent(input.Position.X, input.Position.Y);
                return io.WantCaptureMouse;
            case InputKind.Text:
                io.AddInputCharactersUTF8(input.Characters ?? "");
                return io.WantTextInput;
            case InputKind.Key:
                if (DebugKeys.Find(input.KeyCode) is var key and not ImGuiKey.None)
                    io.AddKeyEvent(key, input.IsDown);

                // A key that the player held before typing is let go in the game too.
                return input.IsDown && io.WantTextInput;
            default:
                return false;
        }
    }

    private bool TakePress(ImGuiIOPtr io, in InputEvent input)
    {
        io.AddMousePosEvent(input.Position.X, screen.Height - input.Position.Y);
        io.AddMouseButtonEvent(0, true);
        Begin();
        if (!io.WantCaptureMouse)
            return false;

        takenPointers.Add(input.Id);
        return true;
    }
}
