using Engine.Input;
using Engine.Platform;

namespace Engine.UI;

/// <summary>
/// The interface of a world: all its canvases, how they lie in the window, and what a pointer meets there. It gets pointers
/// at the start of a frame, before the game looks at them, and brings layouts up to date at the end.
/// </summary>
public sealed class UserInterface
{
    private readonly Atlas atlas = new();
    private readonly Screen screen;
    private readonly PlayerInput input;
    private readonly HitTester hits;
    private readonly PointerDispatcher pointers;

    /// <summary>Add it after the window's own modules.</summary>
    public UserInterface(GameWorld world)
    {
        Sprites = new SpriteCache(atlas);
        Glyphs = new GlyphCache(atlas);
        Painter = new CanvasPainter(this);
        screen = world.Get<Screen>();
        input = world.Get<PlayerInput>();
        Tree = new CanvasTree();
        Fades = new TintFades(world.Clock);
        hits = new HitTester(Tree, Space);
        pointers = new PointerDispatcher(input, hits, Space);
        FitWindow();
        screen.Changed += FitWindow;
        world.AddPhase(FramePhase.Input, pointers.Run);
        world.AddPhase(FramePhase.Layout, EndFrame);
    }

    public CanvasSpace Space { get; } = new();

    internal LayoutQueue Layouts { get; } = new();

    internal CanvasTree Tree { get; }

    internal TintFades Fades { get; }

    internal SpriteCache Sprites { get; }

    internal GlyphCache Glyphs { get; }

    internal CanvasPainter Painter { get; }

    internal TextSetter TextSetter { get; } = new();

    internal TagReader TagReader { get; } = new();

    /// <summary>For texts that are only measured.</summary>
    internal TextLayout MeasuredText { get; } = new();

    /// <summary>Grows when everything drawn has to be drawn anew, as after a change of the window's size.</summary>
    internal int Revision { get; private set; }

    /// <summary>Brings every layout up to date within this call; otherwise that happens once at the end of a frame.</summary>
    public void RebuildLayouts() => Layouts.RunMarked();

    /// <summary>
    /// Adds everything that a pointer at this place of the window (pixels from the bottom left) would meet, topmost first;
    /// with <paramref name="below"/> only what belongs to that object.
    /// </summary>
    public void CollectHits(Vector2 position, List<UiHit> found, Transform? below = null) => hits.Collect(position, below, found);

    public UiHit? TopmostAt(Vector2 position) => hits.Topmost(position);

    /// <summary>Whether the mouse or the first finger is over the interface.</summary>
    public bool IsPointerOver() => hits.Topmost(input.Pointer.Position) is not null;

    internal void MarkTreeChanged() => Tree.MarkChanged();

    /// <summary>True when pixels had no room: all are forgotten, and everything must be painted again.</summary>
    internal bool ForgetPixelsWhenFull()
    {
        if (!atlas.IsFull)
            return false;

        ForgetPixels();
        return true;
    }

    private void FitWindow()
    {
        if (Space.Fit(screen.Size, screen.SafeArea))
            ForgetPixels();
    }

    private void ForgetPixels()
    {
        Revision++;
        atlas.Clear();
        Sprites.Clear();
        Glyphs.Clear();
    }

    private void EndFrame()
    {
        Fades.Run();
        Layouts.RunMarked();
    }
}
