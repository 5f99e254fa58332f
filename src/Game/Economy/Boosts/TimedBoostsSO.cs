using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using IAP;

namespace Boosters;

/// <param name="Infinite">It always counts, without a countdown.</param>
public sealed record BoostItem(BoostType Type, bool Infinite = false)
{
    /// <summary>The term of its name in the list, such as "Boost/ProfitX2". Left out, it is that of its type.</summary>
    public string BoostName { get => field ?? $"Boost/{Type}"; init; }
}

/// <summary>The boosts that players can have, in the order of their list. A countdown of any other type counts for nothing.</summary>
[SettingsFile("TimedBoosts", IsOptional = true)]
public sealed record TimedBoostsSO : IJsonOnDeserialized
{
    public IReadOnlyList<BoostItem> ActiveBoosts { get; init; } = [new(BoostType.ProfitX2), new(BoostType.ProfitX5), new(BoostType.IncomeBoost)];

    /// <summary>Whether players get something for it: a boost that isn't listed counts for nothing, and one without end is theirs already.</summary>
    public bool CanStart(IAPReward reward) => reward.Rewards.All(
        each => each.BoostType == BoostType.None || ActiveBoosts.Any(boost => boost.Type == each.BoostType && !boost.Infinite));

    /// <summary>A boost that is listed twice would count twice.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        var types = ActiveBoosts.Select(static boost => boost.Type).ToList();
        if (types.Contains(BoostType.None) || types.Distinct().Count() < types.Count)
            throw new JsonException("'activeBoosts' names a boost twice, or 'none'.");
    }
}
