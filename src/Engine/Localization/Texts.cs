using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Content;
using Engine.Preferences;

namespace Engine.Localization;

/// <summary>
/// The texts of the game in the player's language, by terms such as "Generic/Upgrade": a category and a word in it. Each
/// language is one file, "text/en.json" for English.
/// </summary>
/// <remarks>What a language lacks is told once in the log, and the game goes on with other words.</remarks>
public sealed class Texts
{
    private const string Folder = "text/";
    private const string Ending = ".json";
    private const string PreferenceKey = "Language";
    private const string SourceLanguage = "en";

    private readonly ContentIndex index;
    private readonly PreferenceStore preferences;
    private readonly Lazy<Dictionary<string, string>> source;
    private readonly HashSet<string> reported = [];
    private Task<Dictionary<string, string>> terms;

    /// <param name="deviceLanguage">For a player who has not chosen one yet; English when we don't have it.</param>
    public Texts(ContentIndex index, PreferenceStore preferences, string deviceLanguage)
    {
        this.index = index;
        this.preferences = preferences;
        Language = new[] { preferences.GetString(PreferenceKey), deviceLanguage }.FirstOrDefault(Has, SourceLanguage);
        source = new Lazy<Dictionary<string, string>>(() => Read(SourceLanguage));
        terms = BeginReading();
    }

    /// <summary>After another language was chosen; everything that shows a text asks for it again.</summary>
    public event Action? LanguageChanged;

    /// <summary>Its code, such as "de".</summary>
    public string Language { get; private set; }

    public bool Has(string language) => index.Find(FileOf(language)) is not null;

    /// <summary>Changes the language now and for all later starts.</summary>
    public void Choose(string language)
    {
        if (!Has(language))
            throw new ArgumentException($"There are no texts for the language '{language}'.", nameof(language));

        if (language == Language)
            return;

        Language = language;
        terms = BeginReading();
        preferences.SetString(PreferenceKey, language);
        LanguageChanged?.Invoke();
    }

    /// <summary>
    /// The text of a term that every language must have. A value called "Level" takes the place of "{Level}" in it; other
    /// braces stay as they are.
    /// </summary>
    public string Get(string term, params ReadOnlySpan<(string Name, string Value)> values)
    {
        if (Find(term, values) is { } text)
            return text;

        var replacement = source.Value.TryGetValue(term, out var english)
            ? Fill(SourceLanguage, term, english, values)
            : term[(term.IndexOf('/') + 1)..];
        // A file that can't be used has been told as a whole.
        if (terms.Result.Count > 0)
            Report(FileOf(Language), term, $"has no text '{term}'; '{replacement}' takes its place.");

        return replacement;
    }

    /// <summary>As <see cref="Get"/>, but null when this language has no such text.</summary>
    public string? Find(string term, params ReadOnlySpan<(string Name, string Value)> values) =>
        terms.GetAwaiter().GetResult().TryGetValue(term, out var text) ? Fill(Language, term, text, values) : null;

    private static string FileOf(string language) => Folder + language + Ending;

    private string Fill(string language, string term, string text, ReadOnlySpan<(string Name, string Value)> values)
    {
        foreach (var (name, value) in values)
        {
            var place = "{" + name + "}";
            if (!text.Contains(place, StringComparison.Ordinal))
                Report(FileOf(language), term, $"has no place for {place} in '{term}': \"{text}\".");

            text = text.Replace(place, value);
        }

        return text;
    }

    private void Report(string file, string term, string fault)
    {
        if (reported.Add($"{file} {term}"))
            Log.Warning($"{file} {fault}");
    }

    /// <summary>In the background: the first text is needed when the first screen stands.</summary>
    private Task<Dictionary<string, string>> BeginReading()
    {
        var language = Language;
        return Task.Run(() => language == SourceLanguage ? source.Value : Read(language));
    }

    private Dictionary<string, string> Read(string language)
    {
        try
        {
            // A language may lack some.
            return (from category in ContentJson.Read<JsonObject>(index.Get(FileOf(language)))
                    from word in category.Value as JsonObject ?? []
                    where word.Value?.GetValueKind() == JsonValueKind.String
                    select KeyValuePair.Create($"{category.Key}/{word.Key}", (string)word.Value!)).ToDictionary();
        }
        catch (ContentException exception)
        {
            Log.Error($"The texts of '{language}' can't be used, others take their place. {exception.Message}");
            return [];
        }
    }
}
