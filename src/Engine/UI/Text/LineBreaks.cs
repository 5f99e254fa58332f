namespace Engine.UI;

/// <summary>Where a line may end.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．）」』】〉》!?！？:;,.)]}%…ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々";
    private const string NeverLast = "（「『【〈《([{";

    public static bool IsAllowedBefore(ReadOnlySpan<char> text, int index)
    {
        var (before, after) = (text[index - 1], text[index]);
        if (after == ' ')
            return false;

        if (before is ' ' or '-' or '\u200B')
            return true;

        if (NeverFirst.Contains(after) || NeverLast.Contains(before))
            return false;

        // Thai has no spaces between words; a vowel written before its consonant begins a syllable.
        return IsIdeographic(before) || IsIdeographic(after) || (IsThai(before) && after is >= '\u0E40' and <= '\u0E44');
    }

    private static bool IsIdeographic(char character) => character is >= '\u3000' and < '\uA000' or >= '\uFF00' and < '\uFFF0';

    private static bool IsThai(char character) => character is >= '\u0E00' and < '\u0E80';
}
