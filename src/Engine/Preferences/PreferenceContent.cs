namespace Engine.Preferences;

/// <summary>What a file of preferences held, and what damage took from it.</summary>
internal sealed class PreferenceContent
{
    public Dictionary<string, PreferenceValue> Entries { get; } = [];

    /// <summary>Keys whose values can't be read.</summary>
    public HashSet<string> Lost { get; } = [];

    /// <summary>There was more, but not even its keys can be read.</summary>
    public bool HasUnknownLosses { get; set; }

    /// <summary>The end is missing, and perhaps entries with it.</summary>
    public bool IsCutOff { get; set; }

    public bool IsDamaged => Lost.Count > 0 || HasUnknownLosses || IsCutOff;

    /// <summary>Fills the gaps, and no more: what the player deleted in between must not come back.</summary>
    public PreferenceCondition Mend(Dictionary<string, PreferenceValue> earlier)
    {
        var missing = earlier.Where(entry => !Entries.ContainsKey(entry.Key) && (HasUnknownLosses || IsCutOff || Lost.Contains(entry.Key))).ToList();
        foreach (var (key, value) in missing)
            Entries.Add(key, value);

        if (!Lost.All(Entries.ContainsKey) || (HasUnknownLosses && missing.Count == 0))
            return PreferenceCondition.Incomplete;

        return missing.Count > 0 ? PreferenceCondition.Restored : PreferenceCondition.Whole;
    }
}
