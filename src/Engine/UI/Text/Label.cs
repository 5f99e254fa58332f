using System.Text;

namespace Engine.UI;

/// <summary>
/// A text. It may hold tags: <c>&lt;color=#FFD21F&gt;</c>, <c>&lt;alpha=#88&gt;</c>, <c>&lt;size=80%&gt;</c>, each up to its
/// closing tag or the end.
/// </summary>
public sealed class Label : Graphic, ILayoutSized
{
    private readonly StringBuilder content = new();
    private string? text = "";
    private TextStyle? style;
    private float fontSize;
    private Vector2 alignment = new(0.5f);
    private bool wraps;
    private float smallestSize;
    private bool hasTags = true;

    public string Text
    {
        get => text ??= content.ToString();
        set
        {
            if (SetContent(value))
                text = value;
        }
    }

    /// <summary>Setting it also sets <see cref="FontSize"/>.</summary>
    public TextStyle? Style
    {
        get => style;
        set
        {
            fontSize = value?.Size ?? fontSize;
            ChangeContent(ref style, value);
        }
    }

    /// <summary>Height of the type in canvas units.</summary>
    public float FontSize
    {
        get => fontSize;
        set => ChangeContent(ref fontSize, value);
    }

    /// <summary>Where the text stands in its rectangle: (0, 1) is the top left corner, (0.5, 0.5) the middle.</summary>
    public Vector2 Alignment
    {
        get => alignment;
        set => Change(ref alignment, value);
    }

    /// <summary>Breaks lines at the width of the rectangle.</summary>
    public bool Wraps
    {
        get => wraps;
        set => ChangeContent(ref wraps, value);
    }

    /// <summary>Above 0 the type shrinks down to this size where the text would not fit its rectangle.</summary>
    public float SmallestSize
    {
        get => smallestSize;
        set => Change(ref smallestSize, value);
    }

    /// <summary>False shows tags as they are written; for names and other text from outside.</summary>
    public bool HasTags
    {
        get => hasTags;
        set => ChangeContent(ref hasTags, value);
    }

    /// <summary>Sets the text without making a string, for what changes every frame.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (SetContent(value))
            text = null;
    }

    public void SetText(StringBuilder value)
    {
        if (content.Equals(value))
            return;

        content.Clear().Append(value);
        text = null;
        MarkContentChanged();
    }

    /// <summary>Width in canvas units that a text would take in one line, without showing it.</summary>
    public float WidthOf(ReadOnlySpan<char> value) => throw new NotSupportedException();

    public LayoutSize Measure(Axis axis) => LayoutSize.None;

    protected override void Build(UiMesh mesh)
    {
    }

    private bool SetContent(ReadOnlySpan<char> value)
    {
        if (content.Equals(value))
            return false;

        content.Clear().Append(value);
        MarkContentChanged();
        return true;
    }
}
