using Engine.Localization;
using Engine.UI;
using Localization;

namespace Game.UI;

/// <summary>
/// Shows a term in the player's language on the label beside it, and follows every change of the language.
/// </summary>
public sealed class LocalizedLabel : Component
{
    private readonly Dictionary<string, string> values = [];
    private Texts? texts;

    /// <summary>A category and a word, such as "Generic/Upgrade".</summary>
    public string Term
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = "";

    public bool IsUpperCase { get; init; }

    /// <summary>Changes the text before it shows, in every language. Set it before the term.</summary>
    public Func<string, string>? Format { get; set; }

    /// <summary>Takes the place of the name in braces, as in "Level {Level}".</summary>
    public void SetValue(string name, string value)
    {
        values[name] = value;
        Refresh();
    }

    /// <summary>Shows another term, with these values in the place of all that it had.</summary>
    public void Show(string term, params ReadOnlySpan<(string Name, string Value)> values)
    {
        this.values.Clear();
        foreach (var (name, value) in values)
            this.values[name] = value;

        Term = term;
    }

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        texts!.LanguageChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => texts!.LanguageChanged -= Refresh;

    private void Refresh()
    {
        if (texts is null || Term.Length == 0)
            return;

        var text = texts.Get(Term, [.. values.Select(value => (value.Key, value.Value))]);
        text = Format?.Invoke(text) ?? text;
        Object.Require<Label>().Text = IsUpperCase ? text.ToUpperLocalized() : text;
    }
}
