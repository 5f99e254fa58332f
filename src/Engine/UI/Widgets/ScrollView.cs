using Engine.Input;

namespace Engine.UI;

/// <summary>
/// Moves a content larger than its own rectangle: by dragging, with a swing after the release, and by the wheel. Past the
/// ends it gives way and springs back. Put a <see cref="RectMask"/> beside it.
/// </summary>
public sealed class ScrollView : UiComponent, IFrameUpdate, IPointerDrag, IPointerWheel
{
    /// <summary>Share of its speed that the content keeps after a second.</summary>
    private const float KeptSpeed = 0.135f;
    private const float SpringSeconds = 0.1f;

    /// <summary>A finger that has rested so long before it lets go doesn't throw.</summary>
    private const float RestSeconds = 0.06f;
    private const float UnitsPerWheelLine = 150;

    /// <summary>The wheel turns in jerks, the content doesn't.</summary>
    private const float GlideSeconds = 0.05f;

    private PlayerInput input = null!;
    private bool isDragged;
    private double lastPull;

    /// <summary>What the wheel still has to move.</summary>
    private Vector2 glide;

    /// <summary>What moves; its anchors may be anything.</summary>
    public UiRect? Content { get; set; }

    public bool ScrollsAcross { get; set; }

    public bool ScrollsDown { get; set; } = true;

    /// <summary>What else shall be seen around a part that has the focus, such as the title above it.</summary>
    public Padding RevealedAround { get; set; }

    /// <summary>For rows that cost nothing: whoever taps on while one after the other comes under the pointer means them all.</summary>
    public bool TakesHastyTaps { get; set; }

    /// <summary>In canvas units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>0 to 1 on each axis: (0, 1) shows the top left corner of the content, (1, 0) the bottom right one.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(FractionAlong(0), FractionAlong(1));
        set
        {
            if (!Content.Exists())
                return;

            var (low, high) = Range();
            Move(high + ((low - high) * value) - Offset());
        }
    }

    public void Stop() => Velocity = glide = Vector2.Zero;

    public bool TakesDrag(Vector2 way) => Content.Exists()
        && (MathF.Abs(way.X) > MathF.Abs(way.Y) ? ScrollsAcross : ScrollsDown);

    public void PointerDrag(in PointerEvent pointer)
    {
        (isDragged, lastPull) = (true, World.Clock.UnscaledTime);
        var delta = pointer.Delta * Axes();
        var over = Overshoot();
        // The further past the end, the heavier.
        delta *= new Vector2(1 / (1 + (MathF.Abs(over.X) / 80)), 1 / (1 + (MathF.Abs(over.Y) / 80)));
        Move(delta);
        Velocity = Vector2.Lerp(Velocity, delta / World.Clock.UnscaledDelta, 0.5f);
    }

    public void PointerDragEnd(in PointerEvent pointer)
    {
        isDragged = false;
        if (World.Clock.UnscaledTime - lastPull > RestSeconds)
            Stop();
    }

    public void PointerWheel(Vector2 lines)
    {
        if (!Content.Exists())
            return;

        var way = new Vector2(lines.X, ScrollsDown ? -lines.Y : lines.Y) * UnitsPerWheelLine;
        var ((low, high), at, left) = (Range(), Offset(), glide);
        Stop();
        glide = (Vector2.Clamp(at + left + way, low, high) - at) * Axes();
    }

    /// <summary>Moves the content as little as needed for one of its parts to be seen.</summary>
    public void Reveal(UiRect part)
    {
        Stop();
        var (view, seen, more) = (Rect.Box, part.BoundsIn(Rect.Transform), RevealedAround);
        var low = view.Min - seen.Min + new Vector2(more.Left, more.Bottom);
        var high = new Vector2(view.Right - seen.Right - more.Right, view.Top - seen.Top - more.Top);
        Move((Vector2.Max(low, Vector2.Zero) + Vector2.Min(high, Vector2.Zero)) * Axes());
        Move(-Overshoot());
    }

    /// <summary>Brings the top left corner of one of its parts to that of the view, or as near as the content reaches.</summary>
    public void ScrollTo(UiRect part)
    {
        Stop();
        var (view, seen) = (Rect.Box, part.BoundsIn(Rect.Transform));
        Move(new Vector2(view.X - seen.X, view.Top - seen.Top) * Axes());
        Move(-Overshoot());
    }

    public void FrameUpdate()
    {
        // A press stops the swing, also where a row takes it.
        if (input.Pointer.IsPressed && Rect.ContainsWorld(Ui.Space.FromPixels(input.Pointer.Position)))
            Stop();

        var seconds = World.Clock.UnscaledDelta;
        if (glide != Vector2.Zero)
        {
            Glide(seconds);
            return;
        }

        if (isDragged || !Content.Exists())
            return;

        var over = Overshoot();
        if (Velocity == Vector2.Zero && over == Vector2.Zero)
            return;

        Velocity *= MathF.Pow(KeptSpeed, seconds);
        if (over != Vector2.Zero)
            Velocity *= MathF.Exp(-seconds / SpringSeconds * 2);

        var back = over.Length() < 0.5f ? over : over * (1 - MathF.Exp(-seconds / SpringSeconds));
        Move((Velocity * seconds) - back);
        if (Velocity.Length() < 10)
            Stop();
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();

    protected override void OnDisabled()
    {
        Stop();
        isDragged = false;
    }

    private void Glide(float seconds)
    {
        var step = glide.Length() < 0.5f ? glide : glide * (1 - MathF.Exp(-seconds / GlideSeconds));
        Move(step);
        glide -= step;
    }

    private Vector2 Axes() => new(ScrollsAcross ? 1 : 0, ScrollsDown ? 1 : 0);

    private void Move(Vector2 way)
    {
        if (way != Vector2.Zero && Content.Exists())
            Content.AnchoredPosition += way;
    }

    private float FractionAlong(int axis)
    {
        var (low, high) = Range();
        return Content.Exists() && high[axis] > low[axis]
            ? Numbers.Clamp01((high[axis] - Offset()[axis]) / (high[axis] - low[axis]))
            : axis;
    }

    /// <summary>Where the content's bottom left corner lies in the Rect.</summary>
    private Vector2 Offset() => Content!.BoundsIn(Rect.Transform).Min;

    /// <summary>
    /// The corner's lowest and highest place. A content smaller than the view stays at its top left corner.
    /// </summary>
    private (Vector2 Low, Vector2 High) Range()
    {
        if (!Content.Exists())
            return default;

        var (box, content) = (Rect.Box, Content.BoundsIn(Rect.Transform));
        var low = new Vector2(MathF.Min(box.X, box.Right - content.Width), box.Top - content.Height);
        var high = new Vector2(box.X, MathF.Max(box.Y, box.Top - content.Height));
        return (low, high);
    }

    private Vector2 Overshoot()
    {
        if (!Content.Exists())
            return default;

        var (low, high) = Range();
        var at = Offset();
        return (at - Vector2.Clamp(at, low, high)) * Axes();
    }
}
