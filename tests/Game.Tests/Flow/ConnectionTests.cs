/*
 * Takes the connection away from a running game and gives it back, by changing what a local server
 * answers at /probe. The file services.json points the game's probe at that server; a null answer
 * means offline, any other answer used here means online. Screens, loaded scenes and the time
 * scale then tell whether the game waits or plays.
 */
using Game.Core;
using UI.Screens;

namespace Game.Tests.Flow;

public sealed class ConnectionTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void The_game_waits_for_a_connection_and_stands_still_when_it_is_lost()
    {
        using var server = new LoopbackServer { Answers = { ["/probe"] = null } };
        data.Write("services.json", $$"""{"connectivityProbe": "{{server.Address}}probe"}""");
        using var game = new RunningGame(data);

        game.RunUntil(() => game.World.FindFirst<ConnectionScreen>() is not null);
        // The start has to stop before any scene but the first is loaded.
        Assert.Equal(["Pre-Init"], game.World.Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal(0, game.World.Clock.TimeScale);

        server.Answers["/probe"] = "";
        game.Do(game.World.FindFirst<ConnectionScreen>()!.Retry.Click);
        game.RunToIdle();
        Assert.Equal((ScreenType.Idle, ScreenType.None, 1), (GameEvents.CurrentScreen, GameEvents.CurrentPopup, game.World.Clock.TimeScale));

        server.Answers["/probe"] = null;
        game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.Connection);
        Assert.Equal(0, game.World.Clock.TimeScale);
        // A request for another screen must not drive the connection screen away while the probe
        // still fails.
        game.Do(() => GameEvents.OpenScreen!(ScreenType.Idle));
        Assert.True(GameEvents.IsScreenOpen!(ScreenType.Connection));

        // Nobody clicks Retry this time: the game has to notice the answer by itself and let the
        // time run again.
        server.Answers["/probe"] = "";
        game.RunUntil(() => game.World.Clock.TimeScale == 1);
        Assert.False(GameEvents.IsScreenOpen!(ScreenType.Connection));
    }

    [Fact]
    public void Whoever_is_offline_while_the_game_starts_anew_reads_it_behind_the_loading_screen()
    {
        using var server = new LoopbackServer { Answers = { ["/probe"] = "" } };
        data.Write("services.json", $$"""{"connectivityProbe": "{{server.Address}}probe"}""");
        using var game = new RunningGame(data);
        game.RunToIdle();
        server.Answers["/probe"] = null;
        game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.Connection);

        game.Do(static () => GameEvents.ChangeScene.Raise(SceneType.Main));
        game.RunFrames(2);
        // Raised two frames after the scene change was requested. The probe still answers null, so
        // the retry can't succeed and the connection screen has to appear, with Loading still the
        // current screen.
        game.Do(static () => GameEvents.RetryConnection.Raise());
        game.RunUntil(() => game.World.FindFirst<ConnectionScreen>() is not null);

        Assert.Equal(ScreenType.Loading, GameEvents.CurrentScreen);
    }
}
