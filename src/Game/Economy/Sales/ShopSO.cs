using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Scriptables;

namespace IAP.Shop;

/// <summary>All that is for sale, section by section. The popup for energy sells the same packs of it.</summary>
[SettingsFile("Shop")]
public sealed record ShopSO
{
    public IReadOnlyList<ShopSectionSO> Sections { get; init; } = [];

    public IEnumerable<ShopItemSO> ItemsThatGive(RewardType reward) =>
        Sections.SelectMany(static section => section.Items).Where(item => item.Reward.FirstRewardType == reward);
}

/// <summary>Up to three items stand in a row. One alone is a wide card.</summary>
public sealed record ShopSectionSO
{
    /// <summary>Buttons that lead to the shop may name it.</summary>
    public ShopSectionType Type { get; init; } = ShopSectionType.None;

    /// <summary>The term of its title.</summary>
    public string Title { get; init; } = "";

    public ShopCardColor Color { get; init; }

    public IReadOnlyList<ShopItemSO> Items { get; init; } = [];
}

public enum ShopCardColor
{
    Blue,
    Red,
    Purple,
    Yellow,
}

/// <summary>Costs diamonds, or can be taken a few times a day.</summary>
public sealed record ShopItemSO : IJsonOnDeserialized
{
    /// <summary>What one gets, with its price and its picture.</summary>
    public IAPReward Reward { get; init; } = new();

    /// <summary>It is only there once the player has unlocked this.</summary>
    public FeatureType Feature { get; init; }

    /// <summary>Under which it is counted when it can be taken. Items with the same one share their count.</summary>
    public ShopDailyItemType Daily { get; init; }

    /// <summary>How often a day for nothing.</summary>
    [From(0)]
    public int FreeADay { get; init; } = 1;

    /// <summary>How often after that, for an advert each.</summary>
    [From(0)]
    public int AdvertsADay { get; init; } = 3;

    public bool IsDaily => Daily != ShopDailyItemType.None;

    /// <summary>Nobody should pay for nothing, nor get all for nothing.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        if (Reward.Rewards.Count == 0)
            throw new JsonException("It gives no reward.");

        if (!IsDaily && Reward.Price <= 0)
            throw new JsonException("It needs a 'price' in its reward, unless it can be taken 'daily'.");

        if (IsDaily && FreeADay + AdvertsADay == 0)
            throw new JsonException("It can never be taken: 'freeADay' and 'advertsADay' are both 0.");
    }
}
