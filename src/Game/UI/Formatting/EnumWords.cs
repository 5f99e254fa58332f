using System.Text.RegularExpressions;

namespace Game.UI;

/// <summary>Names as the code writes them and as people do.</summary>
public static partial class EnumWords
{
    /// <summary>"CHEST RARE" for <see cref="RewardType.ChestRare"/>.</summary>
    public static string ToWords<T>(T value) where T : struct, Enum => ToWords(value.ToString());

    /// <summary>"CHEST RARE" for "ChestRare".</summary>
    public static string ToWords(string? name) => SmallThenCapital().Replace(name ?? "", "$1 $2").ToUpperInvariant();

    /// <summary>"maxSpeed" for "MAX speed!".</summary>
    public static string ToCamelIdentifier(string? text)
    {
        var words = NeitherLetterNorDigit().Replace(text ?? "", " ").ToLowerInvariant();
        var name = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(words).Replace(" ", "");
        return name is [var first, .. var rest] ? char.ToLowerInvariant(first) + rest : "";
    }

    [GeneratedRegex("([a-z])([A-Z])")]
    private static partial Regex SmallThenCapital();

    [GeneratedRegex("[^A-Za-z0-9]+")]
    private static partial Regex NeitherLetterNorDigit();
}
