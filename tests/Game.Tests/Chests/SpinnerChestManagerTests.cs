/*
 * Hands out chests through ChestReward and checks the queue that SpinnerChestManager keeps in the
 * preferences as type numbers with commas between them, along with the counts it reports on each
 * change.
 */
using Engine.Preferences;
using Game.Core;
using IAP;
using QuarletSDK.ParameterSystem;
using SpinnerChest;

namespace Game.Tests.Chests;

public sealed class SpinnerChestManagerTests
{
    private readonly PreferenceStore preferences = new();
    private readonly SpinnerChestManager chests;

    public SpinnerChestManagerTests() => chests = new SpinnerChestManager(preferences);

    private string Saved => preferences.GetString("ChestQueueStr");

    [Fact]
    public void Won_chests_queue_up()
    {
        var counts = new List<int>();
        chests.ChestCountChanged += counts.Add;
        Give(SpinnerChestType.COMMON, 1.9);
        Give(SpinnerChestType.EPIC, 2);
        Give(SpinnerChestType.COMMON, double.PositiveInfinity);
        Give(SpinnerChestType.COMMON, 1);

        // 1.9 gives one chest, 2 gives two and infinity none, so the text reads 1,3,3,1: in the
        // order won, not by rank.
        Assert.Equal(("1,3,3,1", 1), (Saved, chests.LastAddedCount));
        Assert.Equal([1, 2, 3, 4], counts);
        Assert.Equal((SpinnerChestType.COMMON, SpinnerChestType.EPIC), (chests.LastChestType, chests.HighestChestType));
        Assert.Equal(("EPIC EPIC COMMON COMMON", 4), (string.Join(' ', chests.GetChestListSorted()), chests.TotalChestCount));

        // Takes out one 3 although a 1 stands first.
        chests.RemoveHighestChest();
        Assert.Equal("1,3,1", Saved);
        chests.RemoveFirstChest();
        Assert.Equal("3,1", Saved);
        chests.ClearChests();
        Assert.Equal(("", 0), (Saved, counts[^1]));
    }

    [Fact]
    public void A_damaged_entry_costs_no_other_chest()
    {
        // The blank, x and the number too big for an int are dropped. 2 is then the first chest
        // and is removed, which leaves 7 and 4.
        preferences.SetString("ChestQueueStr", ",2,x,7,99999999999,4");

        chests.RemoveFirstChest();
        Assert.Equal("7,4", Saved);
    }

    private void Give(SpinnerChestType type, double quantity) =>
        new ChestReward(chests, type, new StringParameter()).PurchaseComplete(new IAPRewardMap { Quantity = quantity });
}
