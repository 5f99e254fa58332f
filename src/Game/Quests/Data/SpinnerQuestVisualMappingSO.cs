using System.Text;
using Engine.Content;

namespace QuestSystem;

/// <summary>Colours for words in the titles of quests, and pictures beside them.</summary>
[SettingsFile("Quest/QuestVisualMappingSO")]
public sealed record SpinnerQuestVisualMappingSO
{
    private const string Plain = "Black";

    /// <summary>By the names that quests give them. "Black" is for what follows a coloured word.</summary>
    public IReadOnlyDictionary<string, Color> ColorMapping { get; init; } = new Dictionary<string, Color>();

    /// <summary>By the ids of quests that name no icon themselves. Each is a file in content/icons.</summary>
    public IReadOnlyDictionary<int, string> QuestTaskIcons { get; init; } = new Dictionary<int, string>();

    /// <summary>The same text without the signs that <see cref="FormatColoredHeader"/> looks for.</summary>
    public static string StripColorPlaceholders(string header) => header.Replace("<", "").Replace(">", "");

    /// <summary>Null for a quest without one.</summary>
    public string? GetTaskIcon(int questId) => QuestTaskIcons.GetValueOrDefault(questId);

    /// <summary>Real black for a name that nobody has defined.</summary>
    public Color GetColor(string name)
    {
        if (ColorMapping.TryGetValue(name, out var color))
            return color;

        GameLog.Error($"No Color found for ColorName: {name}");
        return Color.Black;
    }

    /// <summary>Colours what a title has in angle brackets, as the number in "Collect &lt;700&gt; coins".</summary>
    /// <param name="colorValue">Names of colours, one for each pair of brackets, with commas between them.</param>
    public string FormatColoredHeader(string header, string colorValue)
    {
        string[] names = colorValue.Length > 0 ? colorValue.Split(',', StringSplitOptions.TrimEntries) : [];
        var (text, begun) = (new StringBuilder(), 0);
        foreach (var letter in header)
        {
            if (letter == '>')
                text.Append(TagOf(Plain));
            else if (letter != '<')
                text.Append(letter);
            else if (begun++ < names.Length)
                text.Append(TagOf(names[begun - 1]));
        }

        if (names.Length > 0 && begun != names.Length)
            GameLog.Warning("The number of '<' placeholders does not match the number of provided colors.");

        return text.ToString();
    }

    private string TagOf(string name)
    {
        var color = (Color32)GetColor(name);
        return $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}>";
    }
}
