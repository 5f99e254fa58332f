/*
 * Tests the debug tool that sets upgrade levels directly. Two games run one after the other on the
 * same data folder: the first changes levels and checks the sales and the visible core of the
 * spinner, the second checks that the levels were saved.
 */
using Game.Core;
using Game.Debug.Tools;
using Game.Economy;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Debug.Tools;

public sealed class UpgradeLevelTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Levels_go_up_and_down_at_once_and_stay()
    {
        using (var game = new RunningGame(data))
        {
            game.RunToIdle();
            var tools = TestGame.Service<UpgradeLevelDebugTools>();

            game.Do(tools.Apply);
            // Apply asks for level 40 at most; if the highest level were 30, both would end at 30.
            var highest = Math.Min(40, tools.GetMaxLevel());
            Assert.Equal((highest, highest), Levels());
            Assert.Equal("Spinner_Circus_Dome_Runtime", Core(game));

            game.Do(() => tools.SetLevels(launcherLevel: 1000, whirlixLevel: -3));
            // Levels out of range are clamped: 1000 to the maximum, -3 to 1.
            Assert.Equal((tools.GetMaxLevel(), 1), Levels());
            Assert.Equal("Spinner_Wooden_Dome_Runtime", Core(game));
            // The game ends right after the change, so SetLevels must have seen to the saving
            // itself.
            game.Kill();
        }

        using var later = new RunningGame(data);
        later.RunToIdle();
        Assert.Equal((TestGame.Service<UpgradeLevelDebugTools>().GetMaxLevel(), 1), Levels());
    }

    private static (int Launcher, int Spinner) Levels()
    {
        var sales = TestGame.Service<UpgradeSales>();
        return (sales.LevelOf(ThreeButtonUpgradeType.LAUNCHER), sales.LevelOf(ThreeButtonUpgradeType.SPINNER));
    }

    private static string? Core(RunningGame game) =>
        UpgradeableShellVisuals.Find(game.World, UpgradeableDeviceKind.Spinner)!.FindPart("Core")?.Object.Name;
}
