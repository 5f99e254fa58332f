using System.Text.Json;
using KorvaneSDK;
using Sdk;

namespace BrenvicV3;

/// <summary>What the maker's server calls this player. It is asked in the first session, and its first answer stays.</summary>
public sealed class UserTags(Korvane korvane, Installation installation, DebugEntries debug)
{
    private const string Key = "brenvic_user_tags";

    private bool isListed;

    /// <summary>Null without an answer so far.</summary>
    public IReadOnlyDictionary<string, string>? Assigned { get; private set; } =
        StoredJson.Load<Dictionary<string, string>>(installation.Memory, Key, "The tags of this player");

    /// <summary>Call it with every rewarded advert that is loaded.</summary>
    /// <param name="revenue">What it would earn, in dollars.</param>
    public async Task Fetch(double revenue)
    {
        if (!installation.IsFirstSession || Assigned is not null)
            return;

        if (await korvane.FetchUserTags(revenue * 1000) is { Count: > 0 } tags)
        {
            Assigned = tags;
            installation.Memory.SetString(Key, JsonSerializer.Serialize(tags));
        }

        List();
    }

    /// <summary>Developers see the first answer.</summary>
    private void List()
    {
        if (isListed)
            return;

        isListed = true;
        foreach (var (name, value) in Assigned ?? new Dictionary<string, string> { ["UserTags"] = "null" })
            debug.Add(new DebugInfo(name, "UserTags", () => value));
    }
}
