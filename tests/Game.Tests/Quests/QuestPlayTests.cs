/*
 * Plays a run in the whole game and watches the view of the quest tracker: it stays hidden while
 * the run goes on, appears once the run is given up, and is gone again with the next pull. Each
 * test has its own data folder, deleted only after the game that uses it is disposed.
 */
using Game.Core;
using Kestrun.Whirlix;
using QuestSystem;

namespace Game.Tests.Quests;

/// <summary>Quests in the whole game, played with a mouse.</summary>
[Collection("Static game state")]
public sealed class QuestPlayTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory().FullName;
    private readonly RunningGame game;

    public QuestPlayTests() => game = new RunningGame(data);

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void What_a_run_did_for_the_quests_is_told_after_it_until_the_player_pulls_again()
    {
        game.RunToIdle();
        var view = game.World.FindFirst<SpinnerQuestTracker>()!.View;
        game.RunFrames(60);
        game.Pull();
        // Looks after every single frame, so that even a short flash of the view during the run
        // fails.
        for (var i = 0; i < 120; i++)
        {
            game.RunFrames(1);
            Assert.False(view.IsShowing);
        }

        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
        game.RunUntil(() => view.IsShowing);
        Assert.True(GameEvents.IsIdleScreenFree);

        game.Pull();
        Assert.False(view.IsShowing);
    }
}
