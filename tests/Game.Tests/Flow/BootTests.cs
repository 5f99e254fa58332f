/*
 * Starts the whole game on a data folder of its own and follows it from the loading screen to the
 * idle screen, through level changes, mode changes, restarts and failures. RunningGame drives the
 * frames, Do runs an action inside the game, and RunUntil goes on until a condition holds. Tests
 * that wait for a rebuilt world subscribe to IdleSceneReady only after the first idle screen, so
 * the flag stands for the second build. Expected errors are announced through Errors.Expect before
 * they occur.
 */
using System.Text.Json.Nodes;
using BrenvicV3;
using Builders;
using Engine.Content;
using Engine.Preferences;
using Game.Core;
using Game.Levels;
using Kestrun.Whirlix;
using Managers.Loader;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Flow;

[OwnContent]
public sealed class BootTests : IDisposable
{
    /// <summary>
    /// Games started one after the other in a test share this folder, so the second finds what the
    /// first has saved.
    /// </summary>
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void The_game_goes_from_the_loading_screen_to_an_idle_screen_over_the_level()
    {
        using var game = new RunningGame(data);
        // Three frames are too few to finish loading, so no screen may be open yet.
        game.RunFrames(3);
        Assert.Equal(ScreenType.None, GameEvents.CurrentScreen);

        game.RunToIdle();
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);
        Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Controller?.Phase);
        Assert.NotNull(game.World.FindFirst<IdleLevelTerrainHost>()?.ContentRoot);
        Assert.Equal(["Main", "Level_1"], game.World.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void What_the_player_owns_and_chose_survives_a_restart()
    {
        // The block ends the first game before the second opens the same folder.
        using (new TestScreens(data))
        {
            GameEvents.AddMoney!(120.5);
            GameEvents.AddGold!(7);
            Parameter<float>("Music").Value = 0;
            SaveStore.SaveParameters();
        }

        using (new TestScreens(data))
            Assert.Equal((120.5, 7, 0), (GameEvents.GetMoney!(), GameEvents.GetGold!(), Parameter<float>("Music").Value));
    }

    [Fact]
    public void Damaged_values_are_put_aside_and_the_rest_is_kept()
    {
        var file = data.PathOf("preferences.json");
        // Only HardCurrency holds a usable value. The others are no numbers, are empty, negative
        // or far too large.
        var saved = new JsonObject
        {
            ["HardCurrency"] = "12", ["CurrentLevelID"] = "-4", ["SpinnerFunnelLevelId"] = "two",
            ["SoundFX"] = "", ["SoftCurrency11"] = "1e", ["Vibration"] = "maybe",
            ["WrenchCount11"] = "-50", ["CarUpgradeLevel11"] = "2147483647",
            ["MaxDistanceReached11"] = "2147483647", ["IdleVisualLevel"] = "2147483647", ["totalPlaytime"] = "3E+38",
        };
        File.WriteAllText(file, saved.ToJsonString());

        using var game = new RunningGame(data);
        game.Errors.Expect("its text is kept as");
        game.RunToIdle();
        // The unreadable "1e" becomes 0, while the good "12" next to it is kept: one bad value
        // must not spoil the rest.
        Assert.Equal((0, 12), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
        // Out of range is treated in two ways here: -50 wrenches become 0, and the huge upgrade
        // level is cut to 100.
        Assert.Equal((0, 100), (Parameter<double>("WrenchCount").Value, Parameter<int>("CarUpgradeLevel").Value));
        // The huge distance is dropped to 0 and not cut, and the visual level begins again at 1.
        Assert.Equal((0, 1), (RunningGame.Service<IMaxDistanceTracker>().BestDistance, RunningGame.Service<IIdleVisualLevelCounter>().Current));
        // It counts on from none while the game loads.
        Assert.InRange(Parameter<float>("totalPlaytime").Value, 0, 1000);
        // The text that could not be read stays under the same key with ".damaged" added.
        Assert.Equal("two", game.World.Get<PreferenceStore>().GetString("SpinnerFunnelLevelId.damaged"));
    }

    [Fact]
    public void A_win_leads_to_the_next_level_in_the_same_world()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Do(static () =>
        {
            GameEvents.AddMoney!(50);
            GameEvents.AddGold!(5);
        });
        var launcher = game.World.FindFirst<WhirlixLauncherController>();
        // Weak references, since the test would otherwise keep alive the very models that it
        // expects to be freed.
        WeakReference<Model>[] onlyHere = [Load(game, "plants/Cactus_A"), Load(game, "whirlix/Spinner_Wooden_Dome")];

        var advance = RunningGame.Service<LevelAdvanceCoordinator>();
        game.Do(() =>
        {
            Assert.True(advance.TryBeginAdvance());
            // Beginning may be repeated while an advance is under way, but only the first commit
            // succeeds. Otherwise a second call could skip a level.
            Assert.True(advance.TryBeginAdvance());
            Assert.True(advance.CommitAdvance(ScreenType.Idle));
            Assert.False(advance.CommitAdvance(ScreenType.Idle));
        });
        game.RunFrames(1);
        Assert.True(GameEvents.IsTransitionShowing);

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.RunUntil(() => isReady);
        Assert.Equal(["Main", "Level_2"], game.World.Scenes.Loaded.Select(scene => scene.Name));
        // The 50 money are gone with the old level, the 5 gold stay.
        Assert.Equal((0, 5), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
        // The same launcher object shows that the world was changed in place and not built anew.
        Assert.Same(launcher, game.World.FindFirst<WhirlixLauncherController>());
        Assert.NotNull(CurrentWhirlix.Instance.Controller);

        // What the last level alone needed is free again.
        GC.Collect();
        // Fails if the content store or anything in the new level still holds one of the two
        // models.
        Assert.DoesNotContain(onlyHere, model => model.TryGetTarget(out _));
    }

    [Fact]
    public void A_start_that_fails_ends_with_its_reason_and_not_in_a_loading_screen_for_ever()
    {
        using var game = new RunningGame(data);
        game.Errors.Expect("The level can't be built");
        // The host disappears when level data is loaded, before the level is built into it.
        // RunToIdle must then throw the reason instead of waiting on.
        GameEvents.ReloadLevelData += () => game.World.FindFirst<IdleLevelTerrainHost>()!.Object.Destroy();

        Assert.Contains("no IdleLevelTerrainHost", Assert.Throws<InvalidOperationException>(game.RunToIdle).Message);
    }

    [Theory]
    [InlineData(ScreenType.Idle)]
    [InlineData(ScreenType.StopedScreen)]
    [InlineData(ScreenType.LevelCompleteScreen)]
    public void Nobody_is_left_in_a_world_without_a_screen_that_every_player_needs(ScreenType missing)
    {
        using var game = new RunningGame(data);
        game.Errors.Expect("The idle build failed");
        // This must come before RunToIdle, because the screens are taken away by a listener that
        // works during the start.
        TakeAway(game, missing);

        Assert.Contains("Gone", Assert.ThrowsAny<Exception>(game.RunToIdle).Message);
    }

    [Fact]
    public void A_screen_that_cannot_be_made_keeps_nobody_from_playing()
    {
        using var game = new RunningGame(data);
        TakeAway(game, ScreenType.QuestList, ScreenType.Shop);
        game.RunToIdle();
        // One error for each missing screen, and the start goes on. Only the screens in the test
        // above are needed so much that it ends.
        Assert.Equal(2, game.Errors.Count);

        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Shop));
        Assert.Contains("Shop can't be opened", game.Errors.Last());
        // The failed opening must not leave the idle screen blocked, or the pull below would do
        // nothing.
        Assert.True(GameEvents.IsIdleScreenFree);
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
    }

    [Fact]
    public void A_closed_game_leaves_no_listeners_behind()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();

        game.Close();

        // A field of GameEvents that still holds a delegate has a listener that outlived its game
        // and would be called in the next one.
        var heard = typeof(GameEvents).GetFields().Where(field => field.GetValue(null) is Delegate).Select(field => field.Name);
        Assert.Empty(heard);
    }

    [Theory]
    [InlineData(SceneType.PreInit)]
    [InlineData(SceneType.Init)]
    [InlineData(SceneType.Main)]
    public void The_game_can_start_anew_from_each_of_its_scenes(SceneType from)
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        // The console is opened before the restart, so that its buttons exist and have to be
        // replaced.
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        GameEvents.AddGold!(5);
        var services = Managers.Installer.ManagerInstaller.MainContainer;

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => GameEvents.ChangeScene!(from));
        game.RunFrames(2);
        Assert.NotNull(LoadingScreenController.ActiveInstance);
        game.RunUntil(() => isReady);

        // A new container proves that the services were made again and not just the scenes.
        Assert.NotSame(services, Managers.Installer.ManagerInstaller.MainContainer);
        Assert.Equal(["Main", "Level_1"], game.World.Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);
        Assert.Single(game.World.FindAll<Managers.Loader.SceneLoader>());
        GameEvents.AddGold!(5);
        // The first 5 gold survived the restart, and the second 5 were counted once.
        Assert.Equal(10, GameEvents.GetGold!());
        // The buttons of developers belong to the new services.
        game.Do(BrenvicAPI.Debug!.Methods.Single(static method => method.Name == "Reset Hard Currency").Run);
        // Single fails if the button is missing or there twice. A button still bound to the old
        // services would leave the 10 gold here.
        Assert.Equal(0, GameEvents.GetGold!());
        Assert.Single(BrenvicAPI.Debug.Infos, static info => info.Name == "Device Quality");
    }

    [Fact]
    public void The_way_to_another_mode_and_back_builds_the_idle_world_anew()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        var modes = game.World.FindFirst<ModeSwitcher>()!;

        // Nobody waits for the task. It moves on with the frames of RunUntil, and Forget takes
        // charge of it under the name given.
        game.Do(() => modes.SwitchModeAsync(GameMode.Race).Forget("The way there"));
        game.RunUntil(() => modes.Manager.CurrentMode == GameMode.Race);
        // Leaving idle mode also unloads the level's scene, so the way back has to load it again.
        Assert.Equal(["Main"], game.World.Scenes.Loaded.Select(scene => scene.Name));

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => modes.SwitchModeAsync(GameMode.Idle).Forget("The way back"));
        game.RunUntil(() => isReady);
        Assert.Equal(["Main", "Level_1"], game.World.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void Whatever_mode_the_game_begins_with_the_loading_screen_ends()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        // The changed setting is read when the main scene starts anew on the next line.
        game.ReadAnew("GameSettings/GameSettings", """{ "defaultMode": "race" }""");
        game.Do(() => GameEvents.ChangeScene!(SceneType.Main));
        Assert.NotNull(LoadingScreenController.ActiveInstance);

        game.RunUntil(() => game.World.FindFirst<ModeSwitcher>()?.Manager.CurrentMode == GameMode.Race);
        // No idle world is built in this mode, so the loading screen must not wait for one.
        game.RunUntil(static () => LoadingScreenController.ActiveInstance is null);
    }

    [Fact]
    public void Whoever_closes_the_window_on_the_way_to_the_next_level_starts_there_again()
    {
        // No using here: this game has to be closed before the next one opens the same folder.
        var closed = new RunningGame(data);
        closed.RunToIdle();
        closed.Do(() => RunningGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        // Five frames are meant to stop in the middle of the move. The next level must already be
        // saved by then, or the player would start in Level_1 again.
        closed.RunFrames(5);
        closed.Dispose();

        using var game = new RunningGame(data);
        game.RunToIdle();
        Assert.Equal(["Main", "Level_2"], game.World.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void An_idle_world_that_cannot_be_changed_in_place_is_built_anew()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Errors.Expect("can't be changed in place");
        // Without its host the level can't be exchanged in place. The advance reports that and
        // falls back to a full build, which makes a new host.
        game.World.FindFirst<IdleLevelTerrainHost>()!.Object.Destroy();

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => RunningGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        game.RunUntil(() => isReady);

        Assert.Equal("Level_2", game.World.FindFirst<IdleLevelTerrainHost>()?.ContentRoot?.Object.Name);
        Assert.NotNull(CurrentWhirlix.Instance.Controller);
        Assert.False(GameEvents.IsTransitionShowing);
    }

    [Fact]
    public void Whoever_asks_for_a_scene_that_the_game_does_not_have_stays_where_they_are()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();

        game.Do(static () => GameEvents.ChangeScene.Raise(SceneType.Garage));
        game.Do(static () => GameEvents.ChangeSceneAdditive.Raise(SceneType.RaceMechanics));
        game.RunFrames(5);

        // One error for each request, in the order of the calls. No loading screen may remain,
        // since nothing would ever close it.
        Assert.Collection(
            game.Errors, static error => Assert.Contains("no scene Garage", error), static error => Assert.Contains("no scene RaceMechanics", error));
        Assert.Null(LoadingScreenController.ActiveInstance);
        Assert.True(GameEvents.IsIdleScreenFree);
        Assert.Equal(["Main", "Level_1"], game.World.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void The_idle_world_comes_also_when_no_mode_switcher_has_come_forward()
    {
        using var game = new RunningGame(data);
        game.RunUntil(static () => GameEvents.ModeSwitcherRegistered is not null);
        // Takes away the listeners, so a switcher that comes forward now is heard by nobody. The
        // idle world has to come without that event.
        GameEvents.ModeSwitcherRegistered = null;

        game.RunToIdle();
        Assert.Equal((ScreenType.Idle, false), (GameEvents.CurrentScreen, GameEvents.IsTransitionShowing));
    }

    [Fact]
    public void A_mode_without_a_builder_ends_the_start_with_its_reason()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Errors.Expect("No asset key found for mode None", "defaultMode None");
        game.ReadAnew("GameSettings/GameSettings", """{ "defaultMode": "none" }""");
        game.Do(static () => GameEvents.ChangeScene.Raise(SceneType.Main));

        // The exception comes out of a frame. 600 is only the limit by which it must have come.
        Assert.Contains("defaultMode None", Assert.Throws<ContentException>(() => game.RunFrames(600)).Message);
    }

    /// <param name="frames">How far the build has come.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(12)]
    public void A_world_that_is_taken_down_while_it_is_built_leaves_nothing_and_can_come_again(int frames)
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        var modes = game.World.FindFirst<ModeSwitcher>()!;
        // The game is already in idle mode, so the build has to be forced.
        game.Do(() => modes.SwitchModeAsync(GameMode.Idle, forceRebuild: true).Forget("A build"));
        game.RunFrames(frames);

        var unloading = Task.CompletedTask;
        game.Do(() => unloading = modes.UnloadAsync());
        // An unload that fails or is cancelled does not count, and the wait would not end in
        // success.
        game.RunUntil(() => unloading.IsCompletedSuccessfully);
        game.RunFrames(10);
        // A builder left here would stand in the way of the next switch to idle.
        Assert.Null(modes.Manager.ActiveBuilder);
        Assert.Equal(["Main"], game.World.Scenes.Loaded.Select(scene => scene.Name));

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => modes.SwitchModeAsync(GameMode.Idle).Forget("The way back"));
        game.RunUntil(() => isReady);
    }

    [Fact]
    public void The_level_can_also_change_in_sight()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.LevelCompleteScreen));
        var builder = game.World.FindFirst<IdleBuilder>()!;

        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => builder.RefreshForFunnelAdvanceAsync().Forget("The next level"));
        // The second call comes while the first is at work. It must neither fail nor keep the
        // world from getting ready.
        game.Do(() => builder.RefreshForFunnelAdvanceAsync().Forget("A call too many"));
        // Still false after both calls: the change needs frames, and the wait below is a real one.
        Assert.False(isReady);
        game.RunUntil(() => isReady);

        Assert.True(GameEvents.IsIdleScreenFree);
        Assert.True(builder.HasTerrain && builder.HasWhirlix);
    }

    /// <summary>Their templates are missing, as soon as there is a table of screens.</summary>
    private static void TakeAway(RunningGame game, params ScreenType[] screens) => GameEvents.ReloadLevelData += () =>
    {
        var loader = game.World.FindFirst<ScreenLoader>()!;
        // Works on a copy and then replaces the whole table, so the loaded one stays unchanged.
        // Only the key differs, and "Gone" turns up in the error that the tests look for.
        var keys = loader.ScreenData.ScreenKeys.ToDictionary();
        foreach (var screen in screens)
            keys[screen] = keys[screen] with { Key = "Gone" };

        loader.ScreenData = new ScreenDataSO { ScreenKeys = keys };
    };

    /// <summary>
    /// The strong reference ends with this method. In the body of a test it could live until the
    /// collection and keep the model.
    /// </summary>
    private static WeakReference<Model> Load(RunningGame game, string model) => new(game.World.Get<ContentStore>().Load<Model>(model));

    /// <summary>
    /// Asks for the container at each call, so after a restart it reads from the new services.
    /// </summary>
    private static GenericParameter<T> Parameter<T>(string name) =>
        Managers.Installer.ManagerInstaller.MainContainer!.Parameter<T>(name);
}
