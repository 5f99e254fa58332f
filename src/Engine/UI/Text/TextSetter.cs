using System.Globalization;
using System.Text;
using HarfBuzzSharp;

namespace Engine.UI;

/// <summary>
/// Sets texts in lines. A line is divided into runs of one direction, font and style; each is shaped by itself, and then
/// they are put in the order in which they are seen.
/// </summary>
internal sealed class TextSetter
{
    private readonly HarfBuzzSharp.Buffer buffer = new();
    private readonly List<Run> runs = [];
    private byte[] levels = new byte[64];
    private float[] advances = new float[64];

    /// <summary>Lines end at line breaks and, where they would grow longer than this, at words.</summary>
    /// <param name="breaksWords">Words that are too long for a line end anywhere.</param>
    public void Set(TextLayout layout, ReadOnlySpan<char> text, Font font, float size, float longestLine, bool breaksWords = false)
    {
        layout.Clear();
        layout.IsRightToLeft = false;
        if (levels.Length < text.Length)
            (levels, advances) = (new byte[text.Length * 2], new float[text.Length * 2]);

        for (var start = 0; start <= text.Length;)
        {
            var length = text[start..].IndexOf('\n');
            var end = length < 0 ? text.Length : start + length;
            SetParagraph(layout, text, start, end, new Type(font, size, longestLine, breaksWords));
            start = end + 1;
        }
    }

    /// <summary>Sets no more lines than <see cref="Set"/>, but about equally long ones, so that no single word is left for the last.</summary>
    public void SetEvenly(TextLayout layout, ReadOnlySpan<char> text, Font font, float size, float longestLine)
    {
        Set(layout, text, font, size, longestLine);
        var (lines, tooShort) = (layout.Lines.Count, 0f);
        if (lines == 1)
            return;

        while (longestLine - tooShort > size / 4)
        {
            var length = (tooShort + longestLine) / 2;
            Set(layout, text, font, size, length);
            if (layout.Lines.Count == lines && layout.Width <= length)
                longestLine = length;
            else
                tooShort = length;
        }

        Set(layout, text, font, size, longestLine);
    }

    private void SetParagraph(TextLayout layout, ReadOnlySpan<char> text, int start, int end, Type type)
    {
        var isRightToLeft = Bidi.HasRightToLeft(text) && Bidi.Resolve(text[start..end], levels.AsSpan(start)) == 1;
        if (!Bidi.HasRightToLeft(text))
            levels.AsSpan(start, end - start).Clear();

        layout.IsRightToLeft |= isRightToLeft;
        SetLine(layout, text, start, end, type);
        if (layout.Lines[^1].Width <= type.LongestLine + 0.01f)
            return;

        layout.Glyphs.RemoveRange(layout.Lines[^1].FirstGlyph, layout.Lines[^1].GlyphCount);
        layout.Lines.RemoveAt(layout.Lines.Count - 1);
        while (start < end)
        {
            var stop = FindBreak(text, start, end, type);
            var visible = start + text[start..stop].TrimEnd(' ').Length;
            SetLine(layout, text, start, visible, type);
            start = stop;
        }
    }

    /// <summary>The last place where the line may end; a word that is too long alone stays whole, unless words may be broken.</summary>
    private int FindBreak(ReadOnlySpan<char> text, int start, int end, Type type)
    {
        var (width, best) = (0f, -1);
        for (var i = start; i < end; i++)
        {
            if (i > start && LineBreaks.IsAllowedBefore(text, i))
                best = i;

            width += advances[i];
            if (width <= type.LongestLine + 0.01f || text[i] == ' ')
                continue;

            if (best > 0)
                return best;

            if (type.BreaksWords && i > start)
                return i;
        }

        return end;
    }

    private void SetLine(TextLayout layout, ReadOnlySpan<char> text, int start, int end, Type type)
    {
        FindRuns(layout.Spans, text, start, end, type.Font);
        OrderRuns();
        var (x, first) = (0f, layout.Glyphs.Count);
        foreach (var run in runs)
            x = Shape(layout, text, run, type.Size, x);

        layout.Lines.Add(new TextLine(start, first, layout.Glyphs.Count - first, x));
    }

    private void FindRuns(List<TextSpan> spans, ReadOnlySpan<char> text, int start, int end, Font font)
    {
        runs.Clear();
        var span = 0;
        for (var i = start; i < end;)
        {
            Rune.DecodeFromUtf16(text[i..], out var rune, out var length);
            while (span + 1 < spans.Count && spans[span + 1].Start <= i)
                span++;

            var face = runs.Count > 0 && BelongsToLetterBefore(rune, runs[^1].Face) ? runs[^1].Face : font.FaceFor(rune.Value);
            if (runs.Count > 0 && runs[^1] is var last && (last.Face, last.Level, last.Span) == (face, levels[i], span))
                runs[^1] = last with { End = i + length };
            else
                runs.Add(new Run(i, i + length, face, levels[i], span));

            i += length;
        }
    }

    /// <summary>Marks do, and spaces: that of another font may be too narrow to part words.</summary>
    private static bool BelongsToLetterBefore(Rune rune, FontFace face) => rune.Value == ' '
        ? face.Has(' ')
        : CharUnicodeInfo.GetUnicodeCategory(rune.Value) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format;

    /// <summary>From the highest level down, neighbouring runs of at least that level change places as one.</summary>
    private void OrderRuns()
    {
        var highest = 0;
        foreach (var run in runs)
            highest = Math.Max(highest, run.Level);

        for (var level = highest; level > 0; level--)
        {
            for (var i = 0; i < runs.Count; i++)
            {
                var end = i;
                while (end < runs.Count && runs[end].Level >= level)
                    end++;

                if (end > i + 1)
                    runs.Reverse(i, end - i);

                i = end;
            }
        }
    }

    private float Shape(TextLayout layout, ReadOnlySpan<char> text, Run run, float size, float x)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text, run.Start, run.End - run.Start);
        buffer.GuessSegmentProperties();
        buffer.Direction = run.Level % 2 == 0 ? Direction.LeftToRight : Direction.RightToLeft;
        run.Face.Shaper.Shape(buffer);
        size *= layout.Spans.Count > 0 ? layout.Spans[run.Span].Scale : 1;
        var scale = size / run.Face.UnitsPerEm;
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        advances.AsSpan(run.Start, run.End - run.Start).Clear();
        for (var i = 0; i < infos.Length; i++)
        {
            ref readonly var position = ref positions[i];
            layout.Glyphs.Add(new PlacedGlyph(
                run.Face, (ushort)infos[i].Codepoint, x + (position.XOffset * scale), position.YOffset * scale, size, run.Span));
            advances[infos[i].Cluster] += position.XAdvance * scale;
            x += position.XAdvance * scale;
        }

        return x;
    }

    private readonly record struct Type(Font Font, float Size, float LongestLine, bool BreaksWords);

    private readonly record struct Run(int Start, int End, FontFace Face, byte Level, int Span);
}
