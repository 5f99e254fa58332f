using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Engine.Tests.Content;

namespace Engine.Tests.Localization;

public sealed class TextsTests : IDisposable
{
    private readonly ContentFolder folder = new ContentFolder()
        .With("text/en.json", """{ "Generic": { "Level": "Level {Level}", "Speed": "{0} km/h", "New/Old": "Both" } }""")
        .With("text/de.json", """{ "Generic": { "Level": "Stufe {Level}" } }""");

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

        texts.Choose("de");
        texts.Choose("de");

        Assert.Equal(["Stufe 2"], seen);
        Assert.Equal("de", Start("en").Language);
    }

    [Theory]
    [InlineData("de", "de")]
    [InlineData("xx", "en")]
    [InlineData("../text/de", "en")]
    public void The_first_start_speaks_the_language_of_the_device_if_it_can(string device, string expected) =>
        Assert.Equal(expected, Start(device).Language);

    private Texts Start(string deviceLanguage) => new(folder.Index(), preferences, deviceLanguage);
}
