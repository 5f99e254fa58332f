/*
 * Checks in a started game that listeners hear of reloaded values once these can be read, and that
 * the analytics parameter follows the current level.
 */
using Engine.Preferences;
using Game.Core;
using Game.Levels;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Levels;

public sealed class SavedProgressTests
{
    [Fact]
    public void Whoever_hears_first_that_values_were_read_already_sees_them()
    {
        using var game = new TestScreens();
        var heard = new List<double>();
        // Put before the listeners already there, this one runs first and would hear old sums if
        // one of them did the reading.
        GameEvents.ReloadLevelData = (() => heard.Add(GameEvents.GetGold!() + GameEvents.GetMoney!())) + GameEvents.ReloadLevelData;
        game.World.Get<PreferenceStore>().SetString("HardCurrency", "70");
        game.World.Get<PreferenceStore>().SetString("SoftCurrency11", "7");

        TestGame.Service<SavedProgress>().Reload();
        SaveStore.DeleteAll();

        // 70 + 7 after the reload, then 0, since deleting raises the event too.
        Assert.Equal([77, 0], heard);
    }

    [Fact]
    public void The_name_by_which_analytics_know_the_level_follows_it()
    {
        using var game = new TestScreens();
        var levels = TestGame.Service<ILevelDatabaseProvider>();

        levels.ApplyCurrentLevelData(levels.FindLevelData(2));

        Assert.Equal("2", TestGame.Service<IReadOnlyList<ParameterAsset>>().Single(static asset => asset.Name == "carID").GetAsString());
    }
}
