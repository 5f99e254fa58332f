/*
 * Guards the game's texts: how a language code is read, how letters change case, and whether the
 * text files are complete. The last two tests work on the real content folder and, for the terms
 * in use, on the game's source code as well. They therefore fail when a text, a setting or a
 * string in the code changes without the others.
 */
using System.Text.RegularExpressions;
using Boosters;
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Kestrun.Whirlix.UpgradeableParts;
using Localization;
using QuestSystem;

namespace Game.Tests.Core;

public sealed partial class LocalizationTests
{
    /// <summary>
    /// The part before the dash or underscore decides, and its case counts: pt-BR is Portuguese,
    /// but TR is not Turkish. In "-tr" that part is empty, so it falls back to English.
    /// </summary>
    [Theory]
    [InlineData("pt-BR", LocalizationLanguage.Portuguese)]
    [InlineData("ko_KR", LocalizationLanguage.Korean)]
    [InlineData("TR", LocalizationLanguage.English)]
    [InlineData("-tr", LocalizationLanguage.English)]
    [InlineData("", LocalizationLanguage.English)]
    [InlineData(null, LocalizationLanguage.English)]
    public void A_code_names_one_of_our_languages_or_counts_as_English(string? code, LocalizationLanguage language) =>
        Assert.Equal(language, LocalizationHelpers.ToEnum(code));

    /// <summary>
    /// Turkish pairs i with İ and ı with I. German ß becomes SS, and since the lower and capital
    /// forms are made from the upper one, it comes back as ss.
    /// </summary>
    [Theory]
    [InlineData("tr", "ilk Kilidi aç, ılık", "İLK KİLİDİ AÇ, ILIK", "ilk kilidi aç, ılık", "İlk kilidi aç, ılık")]
    [InlineData("de", "straße, I", "STRASSE, I", "strasse, i", "Strasse, i")]
    [InlineData("en", "", "", "", "")]
    public void Upper_and_lower_case_follow_the_language(string language, string text, string upper, string lower, string capital)
    {
        LocalizationHelpers.Use(new Texts(new ContentIndex(ContentIndex.FindFolder()), new PreferenceStore(), language));

        Assert.Equal(upper, text.ToUpperLocalized());
        Assert.Equal(lower, upper.ToLowerLocalized());
        Assert.Equal(capital, upper.ToCapitalCase());
    }

    [Fact]
    public void Every_language_has_all_texts_with_the_same_placeholders()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        var english = TermsOf(LocalizationLanguage.English);

        Assert.All(Enum.GetValues<LocalizationLanguage>(), language => Assert.Equal(english, TermsOf(language)));

        // Turns each text into its key followed by its sorted placeholders. A translation may thus
        // move placeholders about, but not drop, add or rename one. Sorting by key makes the order
        // in the files irrelevant.
        IEnumerable<string> TermsOf(LocalizationLanguage language) =>
            from category in ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(index.Find($"text/{language.Code()}.json")!)
            from word in category.Value
            let places = Regex.Matches(word.Value, @"\{\w*\}").Select(match => match.Value).Order()
            orderby category.Key, word.Key
            select $"{category.Key}/{word.Key} {string.Concat(places)}";
    }

    [Fact]
    public void There_is_a_text_for_each_term_that_code_and_settings_ask_for_and_no_other()
    {
        var content = ContentIndex.FindFolder();
        var index = new ContentIndex(content);
        var texts = ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(index.Find("text/en.json")!);
        // Collects quoted terms from code and settings. Matches whose first part is no text
        // category, or which name a settings file, only look like terms and are left out.
        var written = Directory.EnumerateFiles(Path.Combine(content, "..", "src", "Game"), "*.cs", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(content, "settings"), "*.json", SearchOption.AllDirectories))
            .SelectMany(file => Terms().Matches(File.ReadAllText(file)))
            .Where(term => texts.ContainsKey(term.Groups[1].Value))
            .Select(static term => term.Value.Trim('"'))
            .Where(term => index.Find(SettingsStore.FileName(term)) is null);
        var wanted = written.Concat(TermsMadeOfValues(new SettingsStore(index), new Texts(index, new PreferenceStore(), "en"))).ToHashSet();
        var there = texts.SelectMany(category => category.Value.Keys, (category, word) => $"{category.Key}/{word}").ToHashSet();

        // First the terms that lack a text, then the texts that nothing asks for.
        Assert.Empty(wanted.Except(there));
        Assert.Empty(there.Except(wanted));
    }

    /// <summary>
    /// Builds the terms that the game puts together from values, as the search through the files
    /// can't see them. A new kind of composed term has to be added here, or its texts count as
    /// unused.
    /// </summary>
    private static IEnumerable<string> TermsMadeOfValues(SettingsStore settings, Texts texts)
    {
        var quests = settings.Get<SpinnerQuestDatabaseSO>().QuestGroups.Values.SelectMany(static group => group)
            .SelectMany(quest => new[] { $"Quest/{quest.ProgressType}", quest.FindTitle(texts) });
        var boosts = Enum.GetValues<BoostType>().Except([BoostType.None]).Select(static type => new BoostItem(type).BoostName);
        var conditions = Enum.GetValues<PreferenceCondition>().Except([PreferenceCondition.Whole])
            .Select(static condition => $"SavedGame/{condition}");
        var parts = from key in settings.Keys<UpgradeablePartsProfileSO>()
                    let profile = settings.Get<UpgradeablePartsProfileSO>(key)
                    from slot in Enumerable.Range(0, profile.Slots.Count)
                    let level = profile.GetSlotUnlockLevel(slot)
                    where level > 0
                    select $"Upgradeable/{profile.DeviceKind}{profile.Id}_{level}";
        return [.. quests, .. boosts, .. conditions, .. parts];
    }

    /// <summary>
    /// Matches a whole quoted string of two words with a slash between them. "Quest/{" is no match,
    /// since a brace is not a word character.
    /// </summary>
    [GeneratedRegex(@"""([A-Z]\w+)/\w+""")]
    private static partial Regex Terms();
}
