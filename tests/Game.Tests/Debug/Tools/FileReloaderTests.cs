/*
 * Changes content files under a running game and checks what it does with them. Numbers take
 * effect in the run that goes on, new parts wait for its end, and a new colour of the land or a
 * reload of the level ends it. Other tests change the order of the levels, read a broken level,
 * and move on while a reload is under way. Since levels are loaded over several frames, most steps
 * wait for a condition before the next one.
 */
using BrenvicV3;
using Game.Core;
using Game.Debug.Tools;
using Game.Tests.Whirlix.Launch;
using Game.World;
using Kestrun.Whirlix;
using Scriptables;
using UI.Screens;
using Utilities;

namespace Game.Tests.Debug.Tools;

[OwnContent]
public sealed class FileReloaderTests
{
    [Fact]
    public void The_level_can_be_read_anew_between_runs_and_in_one()
    {
        using var game = new RunningGame();
        game.RunToIdle();
        // Find looks among the methods of the console, so the console has to be there first.
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        Reload();
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        game.RunFrames(90);
        Reload();

        // The second reload came during a run, which must be over now.
        Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Phase);

        void Reload()
        {
            // The old level is kept to tell it from the new one, as both are found by the same
            // type. For a while there may be none at all, and that must not end the wait. The
            // transition runs on after the new level has appeared.
            var old = game.World.FindFirst<LevelCourse>();
            game.Do(Find("Reload Level").Run);
            game.RunUntil(() => game.World.FindFirst<LevelCourse>() is { } level && level != old);
            game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        }
    }

    [Fact]
    public void New_numbers_show_in_a_run_that_goes_on_and_a_new_colour_of_the_land_ends_it()
    {
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        var whirlix = CurrentWhirlix.Instance.Controller!;
        game.ReadAnew("WhirlixSettings/WhirlixHandling", """{ "spinnerMaxDepenetrationVelocity": 3 }""");
        game.ReadAnew("WhirlixSettings/FrictionSettings", """{ "byLevel": [0.25] }""");
        // The game is at level 1, so the first entry of byLevel applies.
        Assert.Equal((3, 0.25f), (whirlix.Body.MaxDepenetrationSpeed, whirlix.Terrain.DisplayData.Friction.Base));
        Assert.Equal(WhirlixPhase.Spinning, whirlix.Phase);

        game.ReadAnew("Palettes/Grass", """{ "road": "FF0000" }""");
        // The colour belongs to the land, which is built anew for it, so there may be no level for
        // some frames.
        game.RunUntil(() => game.World.FindFirst<LevelCourse>()?.Palette.Road == Color.FromHex("FF0000"));
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Upgrade);
    }

    [Fact]
    public void New_parts_are_worn_at_once_but_after_a_run_that_goes_on()
    {
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        var whirlix = CurrentWhirlix.Instance.Controller!;
        Write("Circus_Dome");
        // Between runs the part is changed at once.
        Assert.Equal(["Circus_Dome"], TestLauncher.PartsOf(whirlix.Transform));

        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        Write("Wooden_Dome");
        // During the run the file already names the other dome, but the spinner keeps the one it
        // started with.
        Assert.Equal(["Circus_Dome"], TestLauncher.PartsOf(whirlix.Transform));

        // Ending the run is what lets the waiting part be put on, one frame later.
        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
        game.RunFrames(1);
        Assert.Equal(["Wooden_Dome"], TestLauncher.PartsOf(whirlix.Transform));

        // Single braces belong to the JSON, double ones are filled in: 'Circus_Dome' becomes
        // 'whirlix/Spinner_Circus_Dome'.
        void Write(string dome) => game.ReadAnew(
            "WhirlixSettings/Spinner1_UpgradeableParts", $$"""{ "slots": [{ "slot": "Core", "part": "whirlix/Spinner_{{dome}}" }] }""");
    }

    [Fact]
    public void Another_order_of_levels_leads_to_the_one_that_now_stands_here_and_back()
    {
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        // The catalogue names a single level each time. First Level_2 takes the place where the
        // player stands and the game must go there, then Level_1 brings it back.
        foreach (var level in (ReadOnlySpan<string>)["Level_2", "Level_1"])
        {
            game.ReadAnew("WhirlixSettings/LevelAbEnvironmentCatalog", $$"""{ "variants": [{ "levelAssetKeys": ["{{level}}"] }] }""");
            game.RunUntil(() => game.World.Scenes.Find(level) is not null);
            // The next order is given only after the change is complete, so the two don't overlap.
            game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        }
    }

    [Fact]
    public void Nobody_is_led_to_a_level_with_a_slip_in_its_file()
    {
        using var game = new RunningGame();
        game.RunToIdle();
        var levels = TestGame.Service<ILevelDatabaseProvider>();
        using var log = new LogLines("levels/Level_Lost.json");
        var hasMoved = false;
        // This reloader is made by hand, with levels that lead to Level_Lost whatever number is
        // asked for. It must give up before it calls back, and leave one line in the log that
        // names the file.
        game.Do(() => new FileReloader(game.World, new LostLevels(), levels, []).GoTo(levels.GetNextLevelInGroup(), () => hasMoved = true));

        Assert.False(hasMoved);
        Assert.Single(log.All);
    }

    [Theory]
    [InlineData("Next Spinner Level", "Level_3")]
    [InlineData("Previous Spinner Level", "Level_1")]
    public void Whoever_moves_to_another_level_while_one_is_read_anew_gets_there(string move, string level)
    {
        using var game = new RunningGame(level: 2);
        game.RunToIdle();
        // There, so much is computed before a level stands that for a while there is none.
        game.Do(static () => TestGame.Service<QualityController>().SetUserTierOverride(QualityLevel.MidHigh));
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        game.Do(Find("Reload Level").Run);
        game.RunUntil(static () => TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        // The old level is gone and the new one isn't there yet. The move is pressed in just this
        // gap, when there is no level to leave.
        game.RunUntil(() => game.World.FindFirst<LevelCourse>() is null);
        game.Do(Find(move).Run);
        game.RunUntil(() => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);

        // From level 2, next leads to Level_3 and previous to Level_1. The move must win over the
        // reload, which was bound for Level_2.
        Assert.NotNull(game.World.Scenes.Find(level));
    }

    /// <summary>
    /// Throws if no method has the name or if two share it, so a renamed option fails here and not
    /// in a later wait.
    /// </summary>
    private static DebugMethod Find(string name) => BrenvicAPI.Debug!.Methods.Single(method => method.Name == name);

    private sealed class LostLevels : ILevelTerrainRequestProvider
    {
        public LevelTerrainRequest GetTerrainRequest(int level) => new(LevelTerrainRequest.Levels, "Level_Lost");

        public LevelTerrainRequest GetCurrentTerrainRequest() => GetTerrainRequest(0);

        public string GetForeignLandscape() => "";
    }
}
