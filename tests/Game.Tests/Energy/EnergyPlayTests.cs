/*
 * Plays through running out of energy in a real game: a pull spends the last segment, the next one
 * opens the energy popup, a pack is bought there and the player launches again. A second game on
 * the same folder then shows that energy and diamonds were saved.
 */
using Game.Core;
using Game.Economy;
using IAP;
using Kestrun.Whirlix;
using SpinnerEnergySystem;

namespace Game.Tests.Energy;

public sealed class EnergyPlayTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Whoever_has_used_up_all_energy_can_buy_some_and_play_on()
    {
        const int Diamonds = 300;
        // Has to be written before the game starts and reads it. With level 2 reached, launches
        // cost energy.
        data.Write("preferences.json", $$"""{ "HardCurrency": "{{Diamonds}}", "ReachedMaxLevelID": "2" }""");
        // Declared outside the block because its price and size are needed after the first game is
        // gone.
        IAPReward pack;
        using (var game = new RunningGame(data, level: 2))
        {
            game.RunToIdle();
            var energy = TestGame.Service<SpinnerEnergyManager>();
            game.Do(() =>
            {
                // Leaves exactly one segment, whatever the player started with.
                energy.ResetToZero();
                energy.AddSegment();
            });
            game.Pull();
            game.RunUntil(() => CurrentWhirlix.Instance.Controller!.IsSpinning);
            Assert.Equal(0, energy.CurrentSegments);

            game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
            game.RunFrames(30);
            game.Pull();
            game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.EnergyScreen);
            // The pull without energy must open the popup and not launch as well.
            Assert.False(CurrentWhirlix.Instance.Controller!.HasLaunched);

            game.RunFrames(60);
            var seller = game.World.FindAll<PackSeller>()[0];
            pack = seller.Reward;
            game.Tap(seller.Row.Button);
            Assert.Equal(pack.GetQuantity(), energy.CurrentSegments);
            game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.EnergyScreen));
            game.RunFrames(30);
            game.Pull();
            game.RunUntil(() => CurrentWhirlix.Instance.Controller!.IsSpinning);
        }

        using var next = new TestScreens(data);
        next.RunFrames(70);
        // One segment of the pack went into the last launch, hence the minus 1.
        Assert.Equal(
            (pack.GetQuantity() - 1, Diamonds - pack.Price),
            (TestGame.Service<SpinnerEnergyManager>().CurrentSegments, TestGame.Service<CurrencyWallet>().Diamonds.Balance));
    }
}
