using System.Text.Json.Serialization;
using OstrandSDK;

namespace IAP.Shop;

/// <summary>What players can take a few times a day. Saved by number: never renumber.</summary>
public enum ShopDailyItemType
{
    None = 0,
    Gold = 1,
    CarChest = 2,
    DriverChest = 3,
    Diamond = 4,
    Energy = 5,
}

/// <summary>How often one of them was taken on its last day.</summary>
public sealed record ShopTypeDateMapper
{
    [JsonPropertyName("itemType")]
    public ShopDailyItemType ItemType { get; init; }

    /// <summary>That day's midnight, in UTC.</summary>
    public DateTime? PurchaseDate { get; init; }

    [JsonPropertyName("claimedFreeCount")]
    public int ClaimedFreeCount { get; init; }

    /// <summary>For adverts.</summary>
    [JsonPropertyName("claimedRewardedCount")]
    public int ClaimedRewardedCount { get; init; }
}

[SavedRecord("IAP.Shop.ShopDailySerializedData")]
public sealed record ShopDailySerializedData
{
    [JsonPropertyName("dailyItems")]
    public IReadOnlyList<ShopTypeDateMapper> DailyItems { get; init; } = [];
}

/// <summary>Counts what the player takes each day, wherever it is offered.</summary>
public sealed class ShopDailyStore : IDisposable
{
    private const string Key = "ShopDailyItemKey";

    private static readonly ShopTypeDateMapper Nothing = new();

    private ShopDailySerializedData? data;

    public ShopDailyStore() => GameEvents.SaveDataCleared += Forget;

    private ShopDailySerializedData Data => data ??= SaveStore.LoadOrNew<ShopDailySerializedData>(Key);

    public void Dispose() => GameEvents.SaveDataCleared -= Forget;

    /// <summary>How often it was taken today.</summary>
    public ShopTypeDateMapper Of(ShopDailyItemType item)
    {
        var today = Ostrand.GetTime().Date;
        // Asked in every frame: going through a list of this kind with foreach makes garbage.
        for (var i = 0; i < Data.DailyItems.Count; i++)
        {
            if (Data.DailyItems[i] is var entry && entry.ItemType == item && entry.PurchaseDate == today)
                return entry;
        }

        return Nothing;
    }

    public void CountFree(ShopDailyItemType item) => Count(item, free: 1, rewarded: 0);

    public void CountRewarded(ShopDailyItemType item) => Count(item, free: 0, rewarded: 1);

    private void Count(ShopDailyItemType item, int free, int rewarded)
    {
        var taken = Of(item);
        var entry = new ShopTypeDateMapper
        {
            ItemType = item,
            PurchaseDate = Ostrand.GetTime().Date,
            ClaimedFreeCount = taken.ClaimedFreeCount + free,
            ClaimedRewardedCount = taken.ClaimedRewardedCount + rewarded,
        };
        data = new ShopDailySerializedData { DailyItems = [.. Data.DailyItems.Where(other => other.ItemType != item), entry] };
        SaveStore.Save(Key, data);
    }

    private void Forget() => data = null;
}
