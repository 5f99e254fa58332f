using System.Globalization;
using System.Text;

namespace Engine.UI;

/// <summary>
/// A text. It may hold tags: <c>&lt;color=#FFD21F&gt;</c>, <c>&lt;alpha=#88&gt;</c>, <c>&lt;size=80%&gt;</c>, each up to its
/// closing tag or the end. <see cref="Graphic.Color"/> colours the letters; their edge only takes its alpha.
/// </summary>
public sealed class Label : Graphic, ILayoutSized
{
    private readonly TextLayout layout = new();
    private char[] source = [];
    private char[] clean = [];
    private int length;
    private string? text = "";
    private TextStyle? style;
    private int contentVersion;
    private (int Version, float Size, float Width, bool Evenly) arranged;

    public string Text
    {
        get => text ??= new string(source.AsSpan(0, length));
        set
        {
            SetText(value.AsSpan());
            text = value;
        }
    }

    /// <summary>Without one nothing shows. Setting it also sets <see cref="FontSize"/>.</summary>
    public TextStyle? Style
    {
        get => style;
        set
        {
            FontSize = value?.Size ?? FontSize;
            ChangeText(ref style, value);
        }
    }

    /// <summary>Height of the type in canvas units. Each size is painted by itself, so animate the transform's scale instead.</summary>
    public float FontSize { get; set => ChangeText(ref field, value); }

    /// <summary>
    /// Where the text stands in its rectangle: (0, 1) is the top left corner, (0.5, 0.5) the middle. Right-to-left text
    /// begins at the other side.
    /// </summary>
    public Vector2 Alignment { get; set => Change(ref field, value); } = new(0.5f);

    /// <summary>Breaks lines at the width of the rectangle. Centred ones become about equally long.</summary>
    public bool Wraps { get; set => ChangeText(ref field, value); }

    /// <summary>Also breaks words that are longer than a line, for what players write and for paths.</summary>
    public bool BreaksWords { get; set => ChangeText(ref field, value); }

    /// <summary>Above 0 the type shrinks down to this size where the text would not fit its rectangle.</summary>
    public float SmallestSize { get; set => Change(ref field, value); }

    /// <summary>False shows tags as they are written; for names and other text from outside.</summary>
    public bool HasTags { get; set => ChangeText(ref field, value); } = true;

    internal float LineHeight => FontSize * style?.LineHeight ?? 0;

    private float TopOfText => Rect.Box.Top - ((Rect.Size.Y - Height(FontSize)) * (1 - Alignment.Y));

    /// <summary>Sets the text without making a string, for what changes every frame.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(source.AsSpan(0, length)))
            return;

        Reserve(value.Length);
        value.CopyTo(source);
        FinishText(value.Length);
    }

    /// <inheritdoc cref="SetText(ReadOnlySpan{char})"/>
    public void SetText(StringBuilder value)
    {
        if (value.Equals(source.AsSpan(0, length)))
            return;

        Reserve(value.Length);
        value.CopyTo(0, source, value.Length);
        FinishText(value.Length);
    }

    /// <summary>Its font has other letters now.</summary>
    public void SetAnew()
    {
        contentVersion++;
        MarkContentChanged();
    }

    /// <summary>Width in canvas units that a text would take in one line, without showing it.</summary>
    public float WidthOf(ReadOnlySpan<char> value)
    {
        if (style is null)
            return 0;

        var measured = Ui.MeasuredText;
        measured.Spans.Clear();
        Ui.TextSetter.Set(measured, value, style.Font, FontSize, float.PositiveInfinity);
        return measured.Width;
    }

    /// <summary>
    /// Where the caret before a character belongs, at half the height of its line, in the label's own space.
    /// Knows neither tags nor shrunk type.
    /// </summary>
    internal Vector2 FindCaret(int index)
    {
        if (style is null)
            return default;

        Arrange(FontSize, Wraps ? Rect.Size.X : float.PositiveInfinity);
        var line = layout.Lines.FindLastIndex(line => line.Start <= index);
        var start = layout.Lines[line].Start;
        return new Vector2(Rect.Box.X + WidthOf(source.AsSpan(start, index - start)), TopOfText - ((line + 0.5f) * LineHeight));
    }

    /// <summary>The character before which a caret is nearest to a point of the label's own space.</summary>
    internal int FindIndex(Vector2 point)
    {
        if (style is null)
            return 0;

        Arrange(FontSize, Wraps ? Rect.Size.X : float.PositiveInfinity);
        var line = Math.Clamp((int)((TopOfText - point.Y) / LineHeight), 0, layout.Lines.Count - 1);
        var start = layout.Lines[line].Start;
        var end = line + 1 < layout.Lines.Count ? layout.Lines[line + 1].Start - 1 : length;
        var (index, x, width) = (start, point.X - Rect.Box.X, 0f);
        while (index < end)
        {
            var next = index + StringInfo.GetNextTextElementLength(source.AsSpan(index, end - index));
            var nextWidth = WidthOf(source.AsSpan(start, next - start));
            if (x < (width + nextWidth) / 2)
                break;

            (index, width) = (next, nextWidth);
        }

        return index;
    }

    public LayoutSize Measure(Axis axis)
    {
        if (style is null)
            return LayoutSize.None;

        Arrange(FontSize, axis == Axis.Vertical && Wraps ? Rect.Size.X : float.PositiveInfinity);
        return new LayoutSize(0, axis == Axis.Horizontal ? layout.Width : Height(FontSize));
    }

    protected override void Build(UiMesh mesh)
    {
        if (style is null || length == 0)
            return;

        var size = FitSize();
        new TextPainter(mesh, style, layout, size).Paint(Alignment, Color);
    }

    private void Reserve(int characters)
    {
        if (source.Length < characters)
            (source, clean) = (new char[characters * 2], new char[characters * 2]);
    }

    private void FinishText(int characters)
    {
        length = characters;
        text = null;
        SetAnew();
    }

    private void ChangeText<T>(ref T field, T value)
    {
        if (Replace(ref field, value))
            SetAnew();
    }

    /// <summary>Sets the lines and returns the size at which they fit.</summary>
    private float FitSize()
    {
        var (size, room) = (FontSize, Rect.Size);
        Arrange(size, Wraps ? room.X : float.PositiveInfinity);
        while (SmallestSize > 0 && size > SmallestSize && (layout.Width > room.X + 0.5f || (Wraps && Height(size) > room.Y + 0.5f)))
        {
            // One line shrinks in proportion; with several, other breaks may do.
            size = MathF.Max(SmallestSize, Wraps ? size - 2 : MathF.Min(size - 0.5f, MathF.Floor(size * room.X / layout.Width)));
            Arrange(size, Wraps ? room.X : float.PositiveInfinity);
        }

        if (Wraps && !BreaksWords && Alignment.X == 0.5f)
            Arrange(size, room.X, evenly: true);

        return size;
    }

    private float Height(float size) => layout.Lines.Count * size * style!.LineHeight;

    private void Arrange(float size, float width, bool evenly = false)
    {
        if (arranged == (contentVersion, size, width, evenly))
            return;

        arranged = (contentVersion, size, width, evenly);
        var characters = source.AsSpan(0, length);
        layout.Spans.Clear();
        if (HasTags && characters.Contains('<'))
            characters = clean.AsSpan(0, Ui.TagReader.Read(characters, clean, layout.Spans));

        if (evenly)
            Ui.TextSetter.SetEvenly(layout, characters, style!.Font, size, width);
        else
            Ui.TextSetter.Set(layout, characters, style!.Font, size, width, BreaksWords);
    }
}
