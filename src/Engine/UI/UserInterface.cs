using Engine.Input;
using Engine.Platform;

namespace Engine.UI;

/// <summary>
/// The interface of a world: all its canvases, how they lie in the window, and what a pointer meets there. It gets pointers
/// at the start of a frame, before the game looks at them, and brings layouts up to date at the end.
/// </summary>
public sealed class UserInterface
{
    private const int SteadyFrames = 10;

    /// <summary>Upright windows of 8 million pixels get slightly softer pictures; sharper ones would be painted again and again.</summary>
    private const float FinestScale = 1.5f;

    private readonly Atlas atlas = new();
    private readonly Screen screen;
    private readonly PlayerInput input;
    private readonly HitTester hits;
    private readonly PointerDispatcher pointers;
    private int framesAtNewSize;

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
        pointers = new PointerDispatcher(input, hits, Space, world.Clock);
        FitWindow();
        screen.Changed += FitWindow;
        var (targets, hastyTaps) = (new FocusTargets(Tree, hits, Space), new HastyTaps(world.Clock));
        Focus = new KeyFocus(targets, hastyTaps, world.Clock);
        var keys = new FocusKeys(input, Focus, targets, new KeyPresses(input, hits, Space), hastyTaps, world.Clock);
        world.AddPhase(FramePhase.Input, pointers.Run);
        world.AddPhase(FramePhase.Input, keys.Run);
        world.AddPhase(FramePhase.Layout, EndFrame);
    }

    /// <summary>After the canvas has got another place or size in the window.</summary>
    public event Action? SpaceChanged;

    public CanvasSpace Space { get; } = new();

    /// <summary>
    /// Canvases with a lower <see cref="Canvas.SortingOrder"/> are neither drawn nor met by pointers and keys: for what takes the whole
    /// window for a while.
    /// </summary>
    public int LowestOrder { get => Tree.LowestOrder; set => Tree.LowestOrder = value; }

    /// <summary>What keys press.</summary>
    public KeyFocus Focus { get; }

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

    /// <summary>Pixels in a canvas unit for which everything is painted now; 0 before the first frame.</summary>
    internal float PaintedScale { get; private set; }

    private float WantedScale => MathF.Min(Space.PixelsPerUnit, FinestScale);

    /// <summary>Grows when everything has to be drawn anew, as after a change of the window's size.</summary>
    internal int Revision { get; private set; }

    /// <summary>
    /// Loads and tries everything that painting needs, in any thread. The first picture comes a quarter of a second earlier
    /// when this runs while the window opens.
    /// </summary>
    public static void WarmUp(Font font, params ReadOnlySpan<Sprite> sprites)
    {
        var atlas = new Atlas(pageSize: 512);
        var (layout, glyphs, pictures) = (new TextLayout(), new GlyphCache(atlas), new SpriteCache(atlas));
        new TextSetter().Set(layout, "Ab 1", font, 40, float.PositiveInfinity);
        foreach (var glyph in layout.Glyphs)
            glyphs.Get(glyph.Face, glyph.Id, 40, 0, new GlyphLook(3, 2));

        foreach (var sprite in sprites)
            pictures.Get(sprite, 64, 64, 0.5f);

        atlas.PaintAll();
    }

    /// <summary>Brings every layout up to date within this call; otherwise that happens once at the end of a frame.</summary>
    public void RebuildLayouts() => Layouts.RunMarked();

    /// <summary>What a pointer at this place of the window (pixels from the bottom left) would meet.</summary>
    public Graphic? TopmostAt(Vector2 position) => hits.Topmost(position);

    /// <summary>
    /// Whether the mouse or the first finger is over the interface. In the frame of a press it tells where that began, even if
    /// the pointer has moved on.
    /// </summary>
    public bool IsPointerOver()
    {
        var pointer = input.Pointer;
        return hits.Topmost(pointer.IsPressed ? pointer.PressPosition : pointer.Position) is not null;
    }

    /// <summary>Lets pointers that are held, and were pressed over no interface, go on as if they had been pressed on this object.</summary>
    public void HandOverPresses(SceneObject target) => pointers.HandOver(target);

    internal void MarkTreeChanged() => Tree.MarkChanged();

    /// <summary>True when pixels had no room: all are forgotten, and everything must be painted again.</summary>
    internal bool ForgetPixelsWhenFull()
    {
        if (!atlas.IsFull)
            return false;

        ForgetPixels();
        return true;
    }

    /// <summary>To be called when all quads are there, before they are drawn.</summary>
    internal void PaintPixels() => atlas.PaintAll();

    /// <summary>Paints anew for another window size, but not for each one that it passes through while it is pulled.</summary>
    internal void FollowWindow()
    {
        if (PaintedScale == WantedScale)
            return;

        if (PaintedScale == 0 || ++framesAtNewSize > SteadyFrames)
            ForgetPixels();
    }

    private void FitWindow()
    {
        if (!Space.Fit(screen.Size, screen.SafeArea))
            return;

        (Revision, framesAtNewSize) = (Revision + 1, 0);
        SpaceChanged?.Invoke();
    }

    private void ForgetPixels()
    {
        Revision++;
        PaintedScale = WantedScale;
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
