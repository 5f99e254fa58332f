/*
 * Splits a tagged string into clean text and a list of spans, each holding the complete look from
 * its start up to the next span. The reader copies characters until a valid tag comes, then adds a
 * span with the changed look. A stack keeps the looks to which closing tags return.
 */
using System.Globalization;

namespace Engine.UI;

/// <summary>How a text looks from a character on: what its tags have changed.</summary>
internal readonly record struct TextSpan(int Start, Color? Color, float Alpha, float Scale)
{
    public static readonly TextSpan Plain = new(0, null, 1, 1);
}

/// <summary>Separates a text from its tags. What only looks like a tag stays text.</summary>
internal sealed class TagReader
{
    private readonly Stack<TextSpan> outer = new();

    /// <summary>Writes the clean text and its spans; returns the length of the text.</summary>
    public int Read(ReadOnlySpan<char> source, Span<char> text, List<TextSpan> spans)
    {
        outer.Clear();
        spans.Clear();
        // The list begins with a span at 0, so that there is a current look before the first tag.
        spans.Add(TextSpan.Plain);
        var length = 0;
        for (var i = 0; i < source.Length; i++)
        {
            if (source[i] == '<' && source[i..].IndexOf('>') is > 1 and var end && Change(source[(i + 1)..(i + end)], spans[^1]) is { } changed)
            {
                // Starts count clean characters, not those of the source; a look taken from the
                // stack therefore gets a new start too.
                spans.Add(changed with { Start = length });
                i += end;
            }
            else
            {
                text[length++] = source[i];
            }
        }

        return length;
    }

    private TextSpan? Change(ReadOnlySpan<char> tag, TextSpan now)
    {
        // The three closing tags act alike: each restores the look before the latest open tag, or
        // the plain one if none is open.
        if (tag is "/color" or "/alpha" or "/size")
            return outer.TryPop(out var before) ? before : TextSpan.Plain;

        if (tag.IndexOf('=') is not (> 0 and var equals) || Apply(tag[..equals], tag[(equals + 1)..], now) is not { } changed)
            return null;

        // Pushed only once the tag has proved valid, or a later closing tag would return to the
        // wrong look.
        outer.Push(now);
        return changed;
    }

    private static TextSpan? Apply(ReadOnlySpan<char> name, ReadOnlySpan<char> value, TextSpan now)
    {
        if (name is "color" && value.TrimStart('#').Length is 6 or 8 && IsHex(value.TrimStart('#')))
            return now with { Color = Engine.Color.FromHex(value) };

        if (name is "alpha" && value is ['#', _, _] && byte.TryParse(value[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var alpha))
            return now with { Alpha = alpha / 255f };

        // Replaces the scale instead of multiplying it: 50% inside 200% gives 0.5. 1000% is cut to
        // 4.
        if (name is "size" && value is [.., '%'] && float.TryParse(value[..^1], CultureInfo.InvariantCulture, out var percent))
            return now with { Scale = Math.Clamp(percent / 100, 0.1f, 4) };

        return null;
    }

    private static bool IsHex(ReadOnlySpan<char> digits) => uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out _);
}
