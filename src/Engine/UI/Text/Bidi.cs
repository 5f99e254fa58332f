/*
 * Gives each character of a line a level that tells which way it runs. Resolve sorts the
 * characters into kinds, takes the paragraph's level from the first letter, and then rewrites the
 * same span of kinds in passes: marks and numbers first, neutrals after them. Each pass relies on
 * what the one before has left, so their order matters. At the end only sided letters and numbers
 * remain, which LevelOf turns into levels.
 */
using System.Globalization;

namespace Engine.UI;

/// <summary>
/// Finds which way each letter of a line runs, by the rules of Unicode for plain text (without embedding signs). Even levels
/// run to the right, odd ones to the left.
/// </summary>
internal static class Bidi
{
    /// <summary>
    /// The order counts: comparisons take everything up to ArabicLetter as a letter with a
    /// direction, and everything up to Right as one of the two plain sides.
    /// </summary>
    private enum Kind : byte
    {
        Left,
        Right,
        ArabicLetter,
        Number,
        ArabicNumber,
        NumberSign,
        NumberSeparator,
        Mark,
        Neutral,
    }

    /// <summary>False for the common case of a text that needs none of this.</summary>
    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var character in text)
        {
            if (character is >= '\u0590' and < '\u0900' or >= '\uFB1D' and <= '\uFEFC')
                return true;
        }

        return false;
    }

    /// <summary>Fills a level for each character and returns that of the paragraph.</summary>
    public static byte Resolve(ReadOnlySpan<char> text, Span<byte> levels)
    {
        // Short lines stay on the stack; longer ones go to the heap so that they can't overflow
        // it.
        var kinds = text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        for (var i = 0; i < text.Length; i++)
            kinds[i] = KindOf(text[i]);

        // Must come before the passes below, which turn some numbers into Left and would make them
        // look like letters.
        var paragraph = ParagraphLevel(kinds);
        ResolveNumbers(kinds, paragraph);
        ResolveNeutrals(kinds, paragraph);
        for (var i = 0; i < kinds.Length; i++)
            levels[i] = LevelOf(kinds[i], paragraph);

        // Spaces at the end stand at the end of the line, not inside a turned piece.
        for (var i = text.Length - 1; i >= 0 && text[i] == ' '; i--)
            levels[i] = paragraph;

        return paragraph;
    }

    /// <summary>
    /// The first letter with a direction decides; numbers and signs before it don't count, and a
    /// line without such a letter runs to the right.
    /// </summary>
    private static byte ParagraphLevel(ReadOnlySpan<Kind> kinds)
    {
        foreach (var kind in kinds)
        {
            if (kind <= Kind.ArabicLetter)
                return kind == Kind.Left ? (byte)0 : (byte)1;
        }

        return 0;
    }

    /// <summary>
    /// Numbers and left-running letters inside right-to-left text get 2, so they still read to the
    /// right. A Hebrew letter, a space and "12" become 1, 1, 2, 2.
    /// </summary>
    private static byte LevelOf(Kind kind, byte paragraph) => (kind, paragraph) switch
    {
        (Kind.Left, 0) => 0,
        (Kind.Right, _) => 1,
        _ => 2,
    };

    private static void ResolveNumbers(Span<Kind> kinds, byte paragraph)
    {
        var start = paragraph == 0 ? Kind.Left : Kind.Right;
        var previous = start;
        for (var i = 0; i < kinds.Length; i++)
        {
            // A mark goes with the character before it, and so does a row of marks; at the start
            // of the line it takes the paragraph's side.
            if (kinds[i] == Kind.Mark)
                kinds[i] = previous;

            previous = kinds[i];
        }

        // Digits after an Arabic letter count as Arabic numbers, even with neutrals between. This
        // has to precede the joining, which compares the kinds of numbers.
        var strong = start;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] <= Kind.ArabicLetter)
                strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.ArabicLetter)
                kinds[i] = Kind.ArabicNumber;
        }

        JoinNumberSigns(kinds);
        strong = start;
        for (var i = 0; i < kinds.Length; i++)
        {
            // Only now may Arabic letters become plain Right, as the pass above had to tell them
            // apart.
            if (kinds[i] == Kind.ArabicLetter)
                kinds[i] = Kind.Right;

            if (kinds[i] <= Kind.Right)
                strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.Left)
                kinds[i] = Kind.Left;
            else if (kinds[i] is Kind.NumberSign or Kind.NumberSeparator)
                kinds[i] = Kind.Neutral;
        }
    }

    /// <summary>"1,500" and "50%" are one number.</summary>
    private static void JoinNumberSigns(Span<Kind> kinds)
    {
        for (var i = 1; i + 1 < kinds.Length; i++)
        {
            // Only a single separator between two numbers of the same kind joins them; "1,,5"
            // stays apart.
            if (kinds[i] == Kind.NumberSeparator && kinds[i - 1] is Kind.Number or Kind.ArabicNumber && kinds[i + 1] == kinds[i - 1])
                kinds[i] = kinds[i - 1];
        }

        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Number)
                continue;

            for (var j = i - 1; j >= 0 && kinds[j] == Kind.NumberSign; j--)
                kinds[j] = Kind.Number;

            // Moving i along skips the signs just joined. Signs beside Arabic numbers are left and
            // later become neutral.
            for (; i + 1 < kinds.Length && kinds[i + 1] == Kind.NumberSign; i++)
                kinds[i + 1] = Kind.Number;
        }
    }

    /// <summary>What has no direction of its own goes with its neighbours when they agree, else with the paragraph.</summary>
    private static void ResolveNeutrals(Span<Kind> kinds, byte paragraph)
    {
        var outside = paragraph == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
                continue;

            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;

            // A whole run of neutrals is decided at once, and the ends of the line count as the
            // paragraph's side. In a left-to-right paragraph, a space between a Hebrew and a Latin
            // letter becomes Left.
            var before = i == 0 ? outside : Side(kinds[i - 1]);
            var after = end == kinds.Length ? outside : Side(kinds[end]);
            kinds[i..end].Fill(before == after ? before : outside);
            i = end;
        }
    }

    /// <summary>
    /// Numbers still unresolved here count as Right, though their own digits run to the right.
    /// </summary>
    private static Kind Side(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    private static Kind KindOf(char character) => character switch
    {
        >= '0' and <= '9' or >= '\u06F0' and <= '\u06F9' => Kind.Number,
        >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C' => Kind.ArabicNumber,
        '+' or '-' or '\u2212' or '#' or '$' or '%' or '\u00B0' or '\u20AC' or '\u00A3' or '\u066A' => Kind.NumberSign,
        ',' or '.' or '/' or ':' or '\u00A0' => Kind.NumberSeparator,
        _ => KindOf(character, CharUnicodeInfo.GetUnicodeCategory(character)),
    };

    /// <summary>
    /// The first match wins, so marks are caught before the ranges of their scripts. Both halves of
    /// a surrogate pair become Left and thus share one level.
    /// </summary>
    private static Kind KindOf(char character, UnicodeCategory category) => category switch
    {
        UnicodeCategory.NonSpacingMark => Kind.Mark,
        _ when character is >= '\u0600' and < '\u07C0' or >= '\u08A0' and < '\u0900' or >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC'
            => char.IsLetter(character) ? Kind.ArabicLetter : Kind.Neutral,
        _ when character is >= '\u0590' and < '\u0600' or >= '\u07C0' and < '\u0860' or >= '\uFB1D' and < '\uFB50' => Kind.Right,
        <= UnicodeCategory.OtherNumber or UnicodeCategory.Surrogate => Kind.Left,
        _ => Kind.Neutral,
    };
}
