using System.Globalization;
using Engine.Input;
using Engine.Platform;

namespace Engine.UI;

/// <summary>
/// A field to type into. It has the focus from a press on it until a press elsewhere, Tab or Escape. With one line Enter ends it, too.
/// </summary>
public sealed class TextField : Control, IFrameUpdate
{
    /// <summary>In canvas units; further than any line is long.</summary>
    private const float Far = 100_000;

    private PlayerInput input = null!;
    private string text = "";
    private int caret;
    private Vector2 shift;
    private bool isEntered;

    /// <summary>After a change by the player.</summary>
    public event Action<string>? Changed;

    /// <summary>The player has pressed Enter.</summary>
    public event Action<string>? Submitted;

    /// <summary>Shows the text, aligned to the left. Put it below a <see cref="RectMask"/> where texts may be long.</summary>
    public Label? Content { get; set; }

    /// <summary>Stands below <see cref="Content"/>; shown while the field has the focus.</summary>
    public UiRect? Caret { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public SceneObject? Placeholder { get; set; }

    public int LongestText { get; set; } = 100;

    /// <summary>Enter begins a new one.</summary>
    public bool HasManyLines { get; set; }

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
        if (!IsUsable)
            return;

        if (pointer.PointerId != PlayerInput.Keys && Content.Exists())
            caret = Content.FindIndex(Content.Rect.ToLocal(pointer.Point));

        BeginTyping();
    }

    public void BeginTyping()
    {
        isEntered = true;
        (input.TextReceiver as TextField)?.EndTyping();
        (HasFocus, input.TextReceiver) = (true, this);
        Show();
    }

    public void EndTyping()
    {
        if (!HasFocus)
            return;

        HasFocus = false;
        if (input.TextReceiver == this)
            input.TextReceiver = null;

        Show();
    }

    public void FrameUpdate()
    {
        if (!HasFocus)
            return;

        // A press on the field itself has set its state before this call.
        if (input.Pointer.IsPressed && State != ControlState.Pressed)
        {
            EndTyping();
            return;
        }

        Insert(input.TypedText);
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
        EndTyping();
    }

    private void HandleKeys()
    {
        if (input.IsTyped(Key.Backspace) && caret > 0)
            Replace(SignBefore(caret), caret, "");
        else if (input.IsTyped(Key.Delete) && caret < text.Length)
            Replace(caret, SignAfter(text, caret), "");
        else if (input.IsTyped(Key.Left))
            MoveCaret(SignBefore(caret));
        else if (input.IsTyped(Key.Right))
            MoveCaret(SignAfter(text, caret));
        else if (input.IsTyped(Key.Up))
            MoveCaret(Vector2.UnitY);
        else if (input.IsTyped(Key.Down))
            MoveCaret(-Vector2.UnitY);
        else if (input.IsPressed(Key.Home))
            MoveCaret(new Vector2(-Far, 0));
        else if (input.IsPressed(Key.End))
            MoveCaret(new Vector2(Far, 0));
        else if (input.IsTyped(Key.V) && (input.IsHeld(Key.Control) || input.IsHeld(Key.Command)))
            Insert(World.Get<Application>().Clipboard.Text);
        else if (input.IsTyped(Key.Enter))
            TakeEnter();
    }

    private void TakeEnter()
    {
        if (HasManyLines)
        {
            Insert("\n");
            return;
        }

        EndTyping();
        Submitted?.Invoke(text);
    }

    private void Insert(string typed)
    {
        var (room, length) = (LongestText - text.Length, 0);
        while (length < typed.Length && SignAfter(typed, length) is var next && next <= room)
            length = next;

        if (length > 0)
            Replace(caret, caret, typed[..length]);
    }

    private void Replace(int start, int end, string insertion)
    {
        var line = insertion.ReplaceLineEndings(HasManyLines ? "\n" : " ");
        text = string.Concat(text.AsSpan(0, start), line, text.AsSpan(end));
        MoveCaret(start + line.Length);
        Changed?.Invoke(text);
    }

    private void MoveCaret(int index)
    {
        // What was typed may have become one sign with what follows.
        caret = index == 0 ? 0 : SignAfter(text, SignBefore(index));
        Show();
    }

    /// <param name="way">Across in canvas units, up in lines.</param>
    private void MoveCaret(Vector2 way)
    {
        if (Content.Exists())
            MoveCaret(Content.FindIndex(Content.FindCaret(caret) + (way * new Vector2(1, Content.LineHeight))));
    }

    /// <summary>Where the sign at an index ends. What a reader takes for one may be several characters, such as a letter with its accent.</summary>
    private static int SignAfter(string text, int index) => index + StringInfo.GetNextTextElementLength(text, index);

    /// <summary>Where the sign that ends at an index begins.</summary>
    private int SignBefore(int index)
    {
        var start = 0;
        while (start < index && SignAfter(text, start) is var next && next < index)
            start = next;

        return start;
    }

    private void Show()
    {
        if (Placeholder.Exists())
            Placeholder.IsActiveSelf = text.Length == 0;

        if (!Content.Exists())
            return;

        (Content.HasTags, Content.Text) = (false, IsSecret ? new string('•', text.Length) : text);
        if (!Caret.Exists())
            return;

        Caret.Object.IsActiveSelf = HasFocus;
        KeepInSight(HasFocus ? caret : 0);
        var place = Content.FindCaret(caret);
        Caret.Transform.LocalPosition = new Vector3(MathF.Min(place.X, Content.Rect.Box.Right), place.Y, 0);
    }

    /// <summary>
    /// A long text moves to the left, or up. The label grows that way, since one that lies outside its mask is not drawn.
    /// </summary>
    private void KeepInSight(int index)
    {
        var (rect, place) = (Content!.Rect, Content.FindCaret(index));
        var window = rect.Size - shift;
        var left = Content.Wraps ? 0 : MathF.Max(0, place.X - rect.Box.X - window.X);
        var lineTop = rect.Box.Top - place.Y - (Content.LineHeight / 2);
        // No further than it takes to see the whole line, and never past the end of the text.
        var up = MathF.Max(shift.Y, lineTop + Content.LineHeight - window.Y);
        up = MathF.Min(up, MathF.Min(lineTop, Content.Measure(Axis.Vertical).Preferred - window.Y));
        var next = new Vector2(left, MathF.Max(0, up));
        var growth = next - shift;
        rect.SizeDelta += growth;
        rect.AnchoredPosition += growth * (rect.Pivot - Vector2.UnitX);
        shift = next;
    }
}
