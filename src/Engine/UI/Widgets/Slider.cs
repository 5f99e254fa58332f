using Engine.Input;

namespace Engine.UI;

/// <summary>Chooses a value by dragging a handle along the rectangle, from left to right, or with the arrow keys.</summary>
public sealed class Slider : Control, IPointerDrag
{
    /// <summary>How often an arrow key leads from one end to the other, where the slider has no steps.</summary>
    private const float ArrowSteps = 10;

    private float value;

    public event Action<float>? Changed;

    public float Min { get; set; }

    public float Max { get; set; } = 1;

    /// <summary>Above 0 the value jumps in steps of this length.</summary>
    public float Step { get; set; }

    /// <summary>Stretched from the left end to the value.</summary>
    public UiRect? FillRect { get; set; }

    /// <summary>Stands at the value.</summary>
    public UiRect? Handle { get; set; }

    public float Value
    {
        get => value;
        set
        {
            var stepped = Step > 0 ? Min + (MathF.Round((value - Min) / Step) * Step) : value;
            var next = Math.Clamp(stepped, Min, Max);
            if (next == this.value)
                return;

            this.value = next;
            Show();
            Changed?.Invoke(next);
        }
    }

    public override void PointerDown(in PointerEvent pointer)
    {
        base.PointerDown(pointer);
        // A key points at no place on it.
        if (pointer.PointerId != PlayerInput.Keys)
            Follow(pointer);
    }

    public override bool TakeArrow(Vector2 way)
    {
        if (way.X == 0)
            return false;

        Value += way.X * (Step > 0 ? Step : (Max - Min) / ArrowSteps);
        return true;
    }

    /// <summary>Up and down is left to a list around the slider.</summary>
    public bool TakesDrag(Vector2 way) => MathF.Abs(way.X) >= MathF.Abs(way.Y);

    public void PointerDrag(in PointerEvent pointer) => Follow(pointer);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    private void Follow(in PointerEvent pointer)
    {
        if (!IsUsable)
            return;

        var fraction = Numbers.InverseLerp(Rect.Box.X, Rect.Box.Right, Rect.ToLocal(pointer.Point).X);
        Value = Min + ((Max - Min) * fraction);
    }

    private void Show()
    {
        var fraction = Numbers.InverseLerp(Min, Max, value);
        if (FillRect.Exists())
            FillRect.AnchorMax = FillRect.AnchorMax with { X = fraction };

        if (!Handle.Exists())
            return;

        Handle.AnchorMin = Handle.AnchorMin with { X = fraction };
        Handle.AnchorMax = Handle.AnchorMax with { X = fraction };
    }
}
