using Engine.Preferences;
using Game.Core;
using Scriptables;

namespace Game.Tests.Levels;

[Collection("Static game state")]
public sealed class SavedProgressTests
{
    [Fact]
    public void Whoever_hears_first_that_values_were_read_already_sees_them()
    {
        using var game = new TestScreens();
        var heard = new List<double>();
        GameEvents.ReloadLevelData = (() => heard.Add(GameEvents.GetGold!() + GameEvents.GetMoney!())) + GameEvents.ReloadLevelData;
        game.World.Get<PreferenceStore>().SetString("HardCurrency", "70");
        game.World.Get<PreferenceStore>().SetString("SoftCurrency11", "7");

        TestGame.Service<SavedProgress>().Reload();
        SaveStore.DeleteAll();

        Assert.Equal([77, 0], heard);
    }
}
