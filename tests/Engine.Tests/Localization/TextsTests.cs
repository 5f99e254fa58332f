/*
 * Checks how Texts finds a term in the language files, fills in its places and falls back when
 * something is missing. The test folder holds a full English file and a German one with gaps.
 * Start builds new Texts over the same preferences, so a test can play a second start of the game.
 * Find gives null for an unknown term, while Get always gives something to read here and logs the
 * slip.
 */
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;

namespace Engine.Tests.Localization;

public sealed class TextsTests : IDisposable
{
    /// <summary>
    /// The German file has a null for a text and for a whole group, which must not stop it from
    /// loading.
    /// </summary>
    private readonly TestFolder folder = new TestFolder()
        .Write("text/en.json", """{ "Generic": { "Level": "Level {Level}", "Speed": "{0} km/h", "New/Old": "Both" } }""")
        .Write("text/de.json", """{ "Generic": { "Level": "Stufe {Level}", "Short": "St. {Levl}", "Speed": null }, "Later": null }""");

    private readonly PreferenceStore preferences = new();

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("Generic/Level", "Level 7")]
    [InlineData("Generic/Speed", "{0} km/h")]
    [InlineData("Generic/New/Old", "Both")]
    [InlineData("Generic/Missing", null)]
    [InlineData("Missing/Level", null)]
    [InlineData("Level", null)]
    public void A_term_gives_its_text_or_nothing(string term, string? text) =>
        Assert.Equal(text, Start("en").Find(term, ("Level", "7")));

    [Fact]
    public void A_chosen_language_is_told_to_all_and_kept()
    {
        var texts = Start("en");
        var seen = new List<string?>();
        texts.LanguageChanged += () => seen.Add(texts.Find("Generic/Level", ("Level", "2")));

        // The second choice changes nothing and is not announced. When the event comes, the new
        // language already answers.
        texts.Choose("de");
        texts.Choose("de");

        Assert.Equal(["Stufe 2"], seen);
        // The device says English, but the kept choice wins.
        Assert.Equal("de", Start("en").Language);
    }

    [Theory]
    [InlineData("de", "de")]
    [InlineData("xx", "en")]
    [InlineData("../text/de", "en")]
    public void The_first_start_speaks_the_language_of_the_device_if_it_can(string device, string expected) =>
        Assert.Equal(expected, Start(device).Language);

    [Theory]
    [InlineData("Generic/Speed", "{0} km/h", "text/de.json has no text 'Generic/Speed'; '{0} km/h' takes its place.")]
    [InlineData("Generic/Unheard", "Unheard", "text/de.json has no text 'Generic/Unheard'; 'Unheard' takes its place.")]
    [InlineData("Generic/Short", "St. {Levl}", "text/de.json has no place for {Level} in 'Generic/Short': \"St. {Levl}\".")]
    public void A_slip_in_a_language_is_told_once_and_the_player_reads_something(string term, string text, string warning)
    {
        using var log = new LogLines(term);
        var texts = Start("de");

        // A gap is filled from English, then from the last part of the term. A text that lacks a
        // place is shown as it is.
        Assert.Equal(text, texts.Get(term, ("Level", "7")));
        Assert.Equal(text, texts.Get(term, ("Level", "7")));

        Assert.Contains(warning, log.All);
        // The second Get must add no line to the log.
        Assert.Equal(log.All.Distinct(), log.All);
    }

    [Fact]
    public void A_damaged_language_is_named_with_its_line_and_English_takes_its_place()
    {
        folder.Write("text/fr.json", "{\n  \"Generic\": {\n");
        // The bracket stands before the line number, so only messages that give a place are
        // caught.
        using var log = new LogLines("text/fr.json(");

        Assert.Equal("Level 7", Start("fr").Get("Generic/Level", ("Level", "7")));

        Assert.Single(log.All);
    }

    [Fact]
    public void Without_any_texts_the_terms_speak_for_themselves()
    {
        using var empty = new TestFolder();

        Assert.Equal("Upgrade", new Texts(new ContentIndex(empty), preferences, "de").Get("Generic/Upgrade"));
    }

    private Texts Start(string deviceLanguage) => new(new ContentIndex(folder), preferences, deviceLanguage);
}
