/*
 * Presses a hundred randomly chosen methods of the debug console in a running game, with random
 * pauses and pulls between them, and stops at the first error. The choice hangs on the seed, which
 * is the parameter of the test. Afterwards the overlays are closed and a run is launched, and the
 * scene of the current level must be loaded.
 */
using BrenvicV3;
using Engine.Input;
using Game.Core;
using Game.Debug.Overlays;
using Kestrun.Whirlix;
using SpinnerEnergySystem;

namespace Game.Tests.Debug.Commands;

/// <summary>Presses what the debug console offers, at any time. <c>DEVELOPERS=50 ./test -class "*CarelessDeveloperTests"</c> sends more.</summary>
public sealed class CarelessDeveloperTests
{
    /// <summary>They end the game, as they shall.</summary>
    private static readonly string[] Endings = ["EnableProductionEnvironment", "EnableSandboxEnvironment"];

    /// <summary>
    /// Seeds count from 1: without the variable there is only seed 1, with 50 there are 1 to 50.
    /// Zero yields no case, and text that is no number throws.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Developers =>
        Enumerable.Range(1, int.Parse(
            System.Environment.GetEnvironmentVariable("DEVELOPERS") ?? "1", System.Globalization.CultureInfo.InvariantCulture))
            .Select(static seed => new TheoryDataRow<int>(seed));

    [Theory]
    [MemberData(nameof(Developers))]
    public void Whatever_is_pressed_nothing_fails_and_the_next_run_can_begin(int seed)
    {
        var (random, pressed) = (new Random(seed), new List<string>());
        using var game = new RunningGame();
        game.RunToIdle();
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        for (var i = 0; i < 100; i++)
        {
            // Read anew for each press, since a method may add others while it runs. The index
            // must fit the list of that moment.
            var methods = BrenvicAPI.Debug!.Methods.Where(static method => !Endings.Contains(method.Name)).ToList();
            var method = methods[random.Next(methods.Count)];
            pressed.Add(method.Name);
            game.Do(method.Run);
            // Between 0 and 39 frames, so some presses follow each other with no frame between
            // them.
            game.RunFrames(random.Next(40));
            if (random.Next(4) == 0)
                game.Pull();

            // An error may stem from a press before the last one, so the message names up to ten.
            Assert.True(game.Errors.Count == 0, $"{game.Errors.FirstOrDefault()} after: {string.Join(", ", pressed.TakeLast(10))}");
        }

        CloseOverlays(game);
        Launch(game);
        game.RunUntil(() => game.World.Scenes.Find(TestGame.Service<ILevelTerrainRequestProvider>().GetCurrentTerrainRequest().AssetKey) is not null);
    }

    /// <summary>Some lie over the launcher.</summary>
    private static void CloseOverlays(RunningGame game) =>
        game.Do(() => game.World.FindAll<DebugOverlay>().ForEach(static overlay => overlay.Object.Destroy()));

    /// <summary>Leaves whatever is open, and pulls until a run begins. A level may still be on its way, which takes its time.</summary>
    private static void Launch(RunningGame game)
    {
        // Counts over all rounds of the wait: tries 0 and 1 press Escape, try 2 presses Enter,
        // tries 3 and 4 press Escape again.
        var tries = 0;
        game.RunUntil(() =>
        {
            // Earlier presses may have emptied the energy, so it is filled before each pull.
            game.Do(TestGame.Service<SpinnerEnergyManager>().RefillToFull);
            game.Press(tries++ % 3 == 2 ? Key.Enter : Key.Escape);
            game.RunFrames(60);
            game.Pull();
            game.RunFrames(30);
            return CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning;
        });
    }
}
