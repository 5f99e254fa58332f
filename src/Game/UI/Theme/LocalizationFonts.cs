using Engine.Content;
using Engine.Localization;
using Engine.UI;
using Game.UI;

namespace Localization;

/// <summary>
/// Fonts for languages with letters of their own: Japanese, Russian, Thai and Korean. Each is a file of content/fonts. What a font lacks comes
/// from those of <see cref="Theme"/>, as everything does without one.
/// </summary>
[SettingsFile("UISettings/LocalizationFonts", IsOptional = true)]
public sealed record LocalizationFonts
{
    /// <summary>For rows on light panels.</summary>
    public IReadOnlyDictionary<LocalizationLanguage, string> Fonts { get; init; } = new Dictionary<LocalizationLanguage, string>();

    /// <summary>For everything over the world and on blocks, where letters have an edge.</summary>
    public IReadOnlyDictionary<LocalizationLanguage, string> OutlineFonts { get; init; } = new Dictionary<LocalizationLanguage, string>();

    /// <summary>From now on all texts of a world have the fonts of the player's language.</summary>
    public static void Follow(GameWorld world)
    {
        var (texts, files) = (world.Get<Texts>(), world.Get<SettingsStore>());
        texts.LanguageChanged += Use;
        files.Changed += Use;
        Use();

        void Use()
        {
            var (language, fonts) = (LocalizationHelpers.ToEnum(texts.Language), files.Get<LocalizationFonts>());
            var (body, title) = HasOwnLetters(language) ? (fonts.GetFont(language), fonts.GetOutlineFont(language)) : (null, null);
            if ((body, title) == (Theme.BodyFont.Preferred, Theme.TitleFont.Preferred))
                return;

            (Theme.BodyFont.Preferred, Theme.TitleFont.Preferred) = (body, title);
            world.FindAll<Label>(includeInactive: true).ForEach(static label => label.SetAnew());
        }
    }

    /// <summary>Null for a language that has none here.</summary>
    public string? GetFont(LocalizationLanguage language) => Fonts.GetValueOrDefault(language);

    /// <inheritdoc cref="GetFont"/>
    public string? GetOutlineFont(LocalizationLanguage language) => OutlineFonts.GetValueOrDefault(language);

    public bool TryGetFont(LocalizationLanguage language, [NotNullWhen(true)] out string? font) => Fonts.TryGetValue(language, out font);

    public bool TryGetOutlineFont(LocalizationLanguage language, [NotNullWhen(true)] out string? font) =>
        OutlineFonts.TryGetValue(language, out font);

    private static bool HasOwnLetters(LocalizationLanguage language) =>
        language is LocalizationLanguage.Japanese or LocalizationLanguage.Russian or LocalizationLanguage.Thai or LocalizationLanguage.Korean;
}
