using Engine.Input;

namespace Engine.UI;

/// <summary>One line of text to type into. It has the focus from a press on it until a press elsewhere, Enter or Escape.</summary>
public sealed class TextField : Control, IFrameUpdate
{
    private PlayerInput input = null!;
    private string text = "";
    private int caret;
    private float shift;
    private bool isEntered;

    /// <summary>After a change by the player.</summary>
    public event Action<string>? Changed;

    /// <summary>The player has pressed Enter.</summary>
    public event Action<string>? Submitted;

    /// <summary>Shows the text, aligned to the left. Put it below a <see cref="RectMask"/> where texts may be long.</summary>
    public Label? Content { get; set; }

    /// <summary>Stands below <see cref="Content"/>, anchored to its left edge; shown while the field has the focus.</summary>
    public UiRect? Caret { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public SceneObject? Placeholder { get; set; }

    public int LongestText { get; set; } = 100;

    /// <summary>Shows dots instead of letters.</summary>
    public bool IsSecret { get; set; }

    public bool HasFocus { get; private set; }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            caret = value.Length;
            Show();
        }
    }

    public override void PointerDown(in PointerEvent pointer)
    {
        base.PointerDown(pointer);
        isEntered = pointer.PointerId == PlayerInput.Keys;
        if (IsUsable)
            SetFocus(true);
    }

    public void FrameUpdate()
    {
        if (!HasFocus)
            return;

        // A press on the field itself has set its state before this call.
        if (input.Pointer.IsPressed && State != ControlState.Pressed)
        {
            SetFocus(false);
            return;
        }

        Type(input.TypedText);
        // The key that gave it the focus is not meant as input.
        if (!isEntered)
            HandleKeys();

        isEntered = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        input = World.Get<PlayerInput>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        SetFocus(false);
    }

    private void SetFocus(bool focused)
    {
        if (HasFocus == focused)
            return;

        HasFocus = focused;
        if (focused)
            input.TextReceiver = this;
        else if (input.TextReceiver == this)
            input.TextReceiver = null;

        Show();
    }

    private void HandleKeys()
    {
        if (input.IsPressed(Key.Backspace) && caret > 0)
            Replace(caret - StepBack(), caret, "");
        else if (input.IsPressed(Key.Delete) && caret < text.Length)
            Replace(caret, caret + StepForward(), "");
        else if (input.IsPressed(Key.Left))
            MoveCaret(caret - StepBack());
        else if (input.IsPressed(Key.Right))
            MoveCaret(caret + StepForward());
        else if (input.IsPressed(Key.Home))
            MoveCaret(0);
        else if (input.IsPressed(Key.End))
            MoveCaret(text.Length);
        else if (input.IsPressed(Key.Escape))
            SetFocus(false);
        else if (input.IsPressed(Key.Enter))
            Submit();
    }

    private void Submit()
    {
        SetFocus(false);
        Submitted?.Invoke(text);
    }

    private void Type(string typed)
    {
        var room = Math.Max(0, LongestText - text.Length);
        if (typed.Length > 0 && room > 0)
            Replace(caret, caret, typed.Length <= room ? typed : typed[..room]);
    }

    private void Replace(int start, int end, string insertion)
    {
        text = string.Concat(text.AsSpan(0, start), insertion, text.AsSpan(end));
        MoveCaret(start + insertion.Length);
        Changed?.Invoke(text);
    }

    private void MoveCaret(int index)
    {
        caret = Math.Clamp(index, 0, text.Length);
        Show();
    }

    /// <summary>Signs beyond the basic plane take two characters.</summary>
    private int StepBack() => caret > 1 && char.IsSurrogatePair(text, caret - 2) ? 2 : 1;

    private int StepForward() => caret + 1 < text.Length && char.IsSurrogatePair(text, caret) ? 2 : 1;

    private void Show()
    {
        if (Placeholder.Exists())
            Placeholder.IsActiveSelf = text.Length == 0 && !HasFocus;

        if (!Content.Exists())
            return;

        var shown = IsSecret ? new string('•', text.Length) : text;
        (Content.HasTags, Content.Text) = (false, shown);
        if (!Caret.Exists())
            return;

        Caret.Object.IsActiveSelf = HasFocus;
        var width = Content.WidthOf(shown.AsSpan(0, caret));
        Caret.AnchoredPosition = Caret.AnchoredPosition with { X = width };
        // A long text moves to the left, so that the caret stays in sight.
        var overflow = MathF.Max(0, width - Content.Rect.Size.X);
        Content.Rect.AnchoredPosition += new Vector2(shift - overflow, 0);
        shift = overflow;
    }
}
