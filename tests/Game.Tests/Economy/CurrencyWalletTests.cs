using Engine;
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using GameData;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Economy;

[Collection("Static game state")]
public sealed class CurrencyWalletTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly PreferenceStore preferences = new();
    private readonly DoubleParameter money = new();
    private readonly DoubleParameter gold = new(999_990);

    public CurrencyWalletTests()
    {
        GameEvents.Reset();
        SaveStore.Use(preferences);
        SaveStore.RegisterParameters(
        [
            new ParameterAsset("SoftCurrency", money) { IsSaved = true, SaveByLevel = true },
            new ParameterAsset("HardCurrency", gold) { IsSaved = true },
        ]);
        var level = new IntParameter(3);
        new SceneObject("Wallet", world.Scenes.Create("Main")).Add(new CurrencyWallet
        {
            Money = money,
            Gold = gold,
            Wrenches = new DoubleParameter(),
            UpgradeCurrency = new DoubleParameter(),
            Levels = new LevelDatabaseSO([new LevelData(1), new LevelData(2), new LevelData(3)], level, level, null, []),
        });
    }

    public void Dispose()
    {
        world.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void Coins_are_kept_to_the_fraction_and_saved_with_their_level()
    {
        GameEvents.AddMoney!(40.25);
        GameEvents.SpendMoney!(100);
        Assert.Equal(-59.75, GameEvents.GetMoney!());
        Assert.Equal("-59.75", preferences.GetString("SoftCurrency33"));
        Assert.False(preferences.Has("HardCurrency"));
    }

    [Fact]
    public void A_million_diamonds_can_only_be_forged()
    {
        GameEvents.AddGold!(9);
        Assert.Equal("999999", preferences.GetString("HardCurrency"));

        GameEvents.AddGold!(1);
        Assert.Equal((0, "0"), (GameEvents.GetGold!(), preferences.GetString("HardCurrency")));
    }

    [Fact]
    public void Wrenches_are_never_added_in_the_negative()
    {
        GameEvents.AddWrenches!(3);
        GameEvents.AddWrenches!(-5);
        GameEvents.SpendWrenches!(1);
        Assert.Equal(2, GameEvents.GetWrenches!());
    }
}
