using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Localization;

namespace Game.Tests.Core;

[Collection("Static game state")]
public sealed class LocalizationTests
{
    [Theory]
    [InlineData("pt-BR", LocalizationLanguage.Portuguese)]
    [InlineData("ko_KR", LocalizationLanguage.Korean)]
    [InlineData("TR", LocalizationLanguage.English)]
    [InlineData("-tr", LocalizationLanguage.English)]
    [InlineData("", LocalizationLanguage.English)]
    [InlineData(null, LocalizationLanguage.English)]
    public void A_code_names_one_of_our_languages_or_counts_as_English(string? code, LocalizationLanguage language) =>
        Assert.Equal(language, LocalizationHelpers.ToEnum(code));

    [Theory]
    [InlineData("tr", "Kilidi aç, ılık", "KİLİDİ AÇ, ILIK")]
    [InlineData("de", "Straße, i", "STRASSE, I")]
    public void Upper_case_follows_the_language(string language, string text, string upper)
    {
        LocalizationHelpers.Use(new Texts(new ContentIndex(ContentIndex.FindFolder()), new PreferenceStore(), language));

        Assert.Equal(upper, text.ToUpperLocalized());
    }

    [Fact]
    public void Every_language_has_all_texts_with_the_same_placeholders()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        var english = TermsOf(LocalizationLanguage.English);

        Assert.All(Enum.GetValues<LocalizationLanguage>(), language => Assert.Equal(english, TermsOf(language)));

        IEnumerable<string> TermsOf(LocalizationLanguage language) =>
            from category in ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(index.Find($"text/{language.Code()}.json")!)
            from word in category.Value
            let places = Regex.Matches(word.Value, @"\{\w*\}").Select(match => match.Value).Order()
            orderby category.Key, word.Key
            select $"{category.Key}/{word.Key} {string.Concat(places)}";
    }
}
