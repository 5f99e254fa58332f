using Engine.Content;
using Engine.Preferences;

namespace Engine.Localization;

/// <summary>
/// The texts of the game in the player's language, by terms such as "Generic/Upgrade": a category and a word in it. Each
/// language is one file, "text/en.json" for English.
/// </summary>
public sealed class Texts
{
    private const string Folder = "text/";
    private const string Ending = ".json";
    private const string PreferenceKey = "Language";
    private const string SourceLanguage = "en";

    private readonly ContentIndex index;
    private readonly PreferenceStore preferences;
    private Task<Dictionary<string, string>> terms;

    /// <param name="deviceLanguage">For a player who has not chosen one yet; English when we don't have it.</param>
    public Texts(ContentIndex index, PreferenceStore preferences, string deviceLanguage)
    {
        this.index = index;
        this.preferences = preferences;
        Language = new[] { preferences.GetString(PreferenceKey), deviceLanguage }.FirstOrDefault(Has, SourceLanguage);
        terms = Read(Language);
    }

    /// <summary>After another language was chosen; everything that shows a text asks for it again.</summary>
    public event Action? LanguageChanged;

    /// <summary>Its code, such as "de".</summary>
    public string Language { get; private set; }

    public bool Has(string language) => index.Find(Folder + language + Ending) is not null;

    /// <summary>Changes the language now and for all later starts.</summary>
    public void Choose(string language)
    {
        if (!Has(language))
            throw new ArgumentException($"There are no texts for the language '{language}'.", nameof(language));

        if (language == Language)
            return;

        terms = Read(language);
        Language = language;
        preferences.SetString(PreferenceKey, language);
        LanguageChanged?.Invoke();
    }

    /// <summary>
    /// The text, or null when this language has none. A value called "Level" takes the place of "{Level}" in it; other
    /// braces stay as they are.
    /// </summary>
    public string? Find(string term, params ReadOnlySpan<(string Name, string Value)> values)
    {
        if (!terms.GetAwaiter().GetResult().TryGetValue(term, out var text))
            return null;

        foreach (var (name, value) in values)
            text = text.Replace("{" + name + "}", value);

        return text;
    }

    /// <summary>In the background: the first text is needed when the first screen stands.</summary>
    private Task<Dictionary<string, string>> Read(string language) => Task.Run(() =>
    {
        var categories = index.Find(Folder + language + Ending) is { } file
            ? ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(file)
            : [];
        return (from category in categories
                from word in category.Value
                select KeyValuePair.Create($"{category.Key}/{word.Key}", word.Value)).ToDictionary();
    });
}
