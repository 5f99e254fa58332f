using Engine.Localization;
using Engine.Platform;

namespace Localization;

/// <summary>The texts of the game for those who have no world at hand, such as number formats.</summary>
public static class LocalizationHelpers
{
    private static readonly string[] Codes = ["en", "tr", "ja", "de", "ru", "pt", "es", "th", "fr", "ko"];

    private static readonly string[] NativeNames =
        ["English", "Türkçe", "日本語", "Deutsch", "Русский", "Português", "Español", "ไทย", "Français", "한국어"];

    private static Texts? texts;

    static LocalizationHelpers() => StaticState.OnReset(static () => texts = null);

    /// <summary>It has an i with and one without a dot, both also as capitals.</summary>
    private static bool IsTurkish => texts?.Language == LocalizationLanguage.Turkish.Code();

    /// <summary>Called once at the start. Without it no term has a text.</summary>
    public static void Use(Texts source) => texts = source;

    /// <summary>English for everything unknown. A region behind the code, as in "pt-BR", doesn't matter.</summary>
    public static LocalizationLanguage ToEnum(string? code)
    {
        var region = code?.IndexOfAny(['-', '_']) ?? -1;
        var index = Array.IndexOf(Codes, region > 0 ? code![..region] : code);
        return index < 0 ? LocalizationLanguage.English : (LocalizationLanguage)index;
    }

    public static string Code(this LocalizationLanguage language) => Codes.ElementAtOrDefault((int)language) ?? Codes[0];

    /// <summary>In English.</summary>
    public static string Name(this LocalizationLanguage language) =>
        Enum.IsDefined(language) ? language.ToString() : nameof(LocalizationLanguage.English);

    /// <summary>As its speakers write it, so that they find it whatever language the game is in.</summary>
    public static string NativeName(this LocalizationLanguage language) => NativeNames.ElementAtOrDefault((int)language) ?? NativeNames[0];

    /// <summary>The text of a term, such as "Generic/Upgrade", in the player's language.</summary>
    public static string? Translate(string term, params ReadOnlySpan<(string Name, string Value)> values) => texts?.Get(term, values);

    /// <summary>Upper case as the player's language writes it: Turkish keeps the dot of its i.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? ToUpperLocalized(this string? text)
    {
        text = text?.Replace("ß", "SS");
        if (IsTurkish)
            text = text?.Replace('i', 'İ').Replace('ı', 'I');

        return text?.ToUpperInvariant();
    }

    /// <summary>Lower case as the player's language writes it.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? ToLowerLocalized(this string? text)
    {
        if (IsTurkish)
            text = text?.Replace('I', 'ı').Replace('İ', 'i');

        return text?.ToLowerInvariant();
    }

    /// <summary>"Max speed" for "MAX SPEED", as the player's language writes it.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? ToCapitalCase(this string? text) =>
        text is [var first, ..] ? first.ToString().ToUpperLocalized() + text[1..].ToLowerLocalized() : text;
}
