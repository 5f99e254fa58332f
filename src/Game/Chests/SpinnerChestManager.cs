using Engine.Preferences;

namespace SpinnerChest;

/// <summary>
/// The chests that the player has won or bought and not opened yet, oldest first.
/// Nothing in the game gives or opens such chests yet; the gallery sells them on its page REWARDS.
/// </summary>
public sealed class SpinnerChestManager(PreferenceStore preferences)
{
    private const string QueueKey = "ChestQueueStr";
    private const string TotalKey = "TotalChestCount";

    /// <summary>With the new number of chests.</summary>
    public event Action<int>? ChestCountChanged;

    /// <summary>How many came with the last reward.</summary>
    public int LastAddedCount { get; private set; }

    /// <summary>
    /// Leaves out what is no number, so that one damaged entry doesn't cost the others. Types that a newer version has saved stay.
    /// </summary>
    public IReadOnlyList<SpinnerChestType> Chests
    {
        get => [.. QueueString.Split(',').Select(Read).OfType<SpinnerChestType>()];
        private set
        {
            QueueString = string.Join(',', value.Select(static chest => (int)chest));
            ChestCountChanged.Raise(value.Count);
        }
    }

    /// <summary>As it is saved: the numbers of their types, with commas between them.</summary>
    public string QueueString
    {
        get => preferences.GetString(QueueKey);
        set => preferences.SetString(QueueKey, value);
    }

    public SpinnerChestType LastChestType => Chests.LastOrDefault(SpinnerChestType.COMMON);

    public SpinnerChestType HighestChestType => GetChestListSorted().FirstOrDefault(SpinnerChestType.COMMON);

    /// <summary>Grows with each reward by the chests that were still waiting.</summary>
    public int TotalChestCount
    {
        get => preferences.GetInt(TotalKey);
        set => preferences.SetInt(TotalKey, value);
    }

    public static bool IsHigher(SpinnerChestType chest, SpinnerChestType other) => chest > other;

    /// <summary>The highest type first.</summary>
    public IReadOnlyList<SpinnerChestType> GetChestListSorted() => [.. Chests.OrderDescending()];

    public void AddChest(SpinnerChestType added, SpinnerChestDropType origin) => AddChests([added], origin);

    /// <param name="added">In the order in which they will be opened.</param>
    /// <param name="origin">For the log.</param>
    public void AddChests(IReadOnlyList<SpinnerChestType> added, SpinnerChestDropType origin)
    {
        GameLog.Info($"[SpinnerChestManager] Chests of {origin}: {string.Join(", ", added)}.");
        LastAddedCount = added.Count;
        TotalChestCount += Chests.Count;
        foreach (var chest in added)
            Chests = [.. Chests, chest];
    }

    public void RemoveFirstChest() => Chests = [.. Chests.Skip(1)];

    public void RemoveHighestChest()
    {
        var left = Chests.ToList();
        if (left.Remove(HighestChestType))
            Chests = left;
    }

    public void ClearChests() => Chests = [];

    private static SpinnerChestType? Read(string entry) =>
        int.TryParse(entry, CultureInfo.InvariantCulture, out var chest) ? (SpinnerChestType)chest : null;
}
