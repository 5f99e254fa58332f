/*
 * Presses 'Reload Level' once between runs and once during a run, in a game with a data folder of
 * its own. Both times another level object must appear and the transition must end. The second
 * reload also has to end the run, and no errors may be left.
 */
using BrenvicV3;
using Game.Core;
using Game.World;
using Kestrun.Whirlix;
using UI.Screens;

namespace Game.Tests.Debug.Tools;

[Collection("Static game state")]
public sealed class LevelReloaderTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// The game is disposed at the end of the test method, before its folder is deleted here.
    /// </summary>
    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void The_level_can_be_read_anew_between_runs_and_in_one()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        Reload();
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        // The run is well under way before the reload, not just at its launch.
        game.RunFrames(90);
        Reload();

        Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Phase);
        Assert.Empty(game.Errors);

        void Reload()
        {
            var old = game.World.FindFirst<LevelCourse>();
            game.Do(BrenvicAPI.Debug!.Methods.Single(static method => method.Name == "Reload Level").Run);
            // A level must be there and be another object than before; the old one or none keeps
            // the wait going.
            game.RunUntil(() => game.World.FindFirst<LevelCourse>() is { } level && level != old);
            game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        }
    }
}
