namespace QuestSystem;

/// <summary>Which quests a day has.</summary>
public static class SpinnerQuestSelection
{
    /// <summary>All permanent ones, and by chance as many of the others as there is room for.</summary>
    /// <param name="count">0 for all.</param>
    public static int[] SelectQuestIds(IEnumerable<SpinnerQuestData> quests, int count, Random random)
    {
        var kinds = quests.ToLookup(static quest => quest.QuestType, static quest => quest.QuestID);
        int[] permanent = [.. kinds[QuestType.Perma]], others = [.. kinds[QuestType.Random]];
        random.Shuffle(others);
        return [.. permanent, .. others.Take(count > 0 ? count - permanent.Length : others.Length)];
    }
}
