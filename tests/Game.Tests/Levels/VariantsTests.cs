/*
 * Checks how remote values choose landscapes, parts, steering and other settings. Some tests write
 * values and saved progress into a data folder, start a whole game on it and ask its services.
 * Others build the resolvers by hand around the remote field and in-memory catalogues, which makes
 * wrapping, missing names and precedence visible with small numbers. Where LevelVariants is
 * involved, a changed text is followed by Renew before the test looks again. One test reads the
 * shipped settings instead and looks for names that lead nowhere.
 */
using System.Text.Json;
using BrenvicV3;
using Engine.Content;
using Engine.Graphics;
using Engine.Preferences;
using Environment;
using Environment.Collectables;
using Environment.Props;
using Game.Core;
using Game.Economy;
using Game.Levels;
using Game.Tests.Whirlix;
using Game.Upgrades;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Things;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Ads;
using QuarletSDK.ParameterSystem;
using Scriptables;
using SpinnerEnergySystem;
using UI.Screens.Rewards.TripleItAb;

namespace Game.Tests.Levels;

public sealed class VariantsTests
{
    /// <summary>
    /// Starts empty for each test, since xUnit creates the class anew for each of them. Games
    /// started on a data folder get their values from its file and not from here.
    /// </summary>
    private readonly RemoteTexts remote = new();

    /// <summary>The value with which a developer would try it, and what then is different for a player on level 2.</summary>
    private static readonly (string Key, string Value, Func<TestScreens, object?> Look)[] RemoteKeys =
    [
        ("adIntervalAb", "ADINTERVAL_A", _ => TestGame.Service<IAdIntervalResolver>().GetIntervalSeconds()),
        ("levelAb", "LEVEL_A", _ => TestGame.Service<ILevelTerrainRequestProvider>().GetCurrentTerrainRequest()),
        ("spinnerAb", "SPINNER_A", _ => TestGame.Service<IUpgradeablePartsProfileProvider>().GetSpinnerProfile().Id),
        ("movementAb", "MOVEMENT_A", TurnAtSpeed),
        ("railAb", "RAIL_DEF", CountRails),
        ("cameraClippingAb", "CAMERACLIPPING_A", LookAhead),
        ("energyAb", "ENERGY_A", _ => TestGame.Service<SpinnerEnergyManager>().MaxSegments),
        ("economyAb", "ECONOMY_A", _ => TestGame.Service<UpgradeSales>().PriceOf(ThreeButtonUpgradeType.LAUNCHER)),
        ("rwUpgradeAb", "RWUPGRADE_B", _ => TestGame.Service<IRewardedUpgradeAbProvider>().CtaStyle),
        ("tripleItAb", "TRIPLEIT_A", _ => TestGame.Service<TripleItOfferKindSelector>().SelectOfferKind()),
        ("rwAdDurationTime", "90", _ => TestGame.Service<GameSetttingsSO>().GetIncomeBoostSettings()),
        ("idleChestCooldownMinutes", "0.5", _ => TestGame.Service<GameSetttingsSO>().GetIdleChestCooldown()),
        ("stopScreenInterstitialMinLevel1UpgradeTotal", "0",
            _ => TestGame.Service<GameSetttingsSO>().GetStopScreenInterstitialMinLevel1UpgradeTotal()),
    ];

    [Fact]
    public void One_file_in_the_data_folder_switches_each_remote_value()
    {
        // The first look has no remote values and the second has them all, so two game starts
        // serve the whole table.
        var standard = Look([]);
        var changed = Look(RemoteKeys.Select(static key => (key.Key, key.Value)).Append(("experiment_name", "adIntervalAb")));

        // Results are paired by index, so both looks must keep the order of the table. A key whose
        // look gives equal results is missing from the right side, and the failure names it.
        Assert.Equal(
            RemoteKeys.Select(static key => key.Key), RemoteKeys.Where((_, i) => !Equals(standard[i], changed[i])).Select(static key => key.Key));
    }

    [Fact]
    public void The_servers_choose_landscapes_parts_and_steering()
    {
        using var data = new TestFolder();
        // Must be written before the game starts on this folder.
        data.Write("remote-values.json", """{ "levelAb": "LEVEL_A", "spinnerAb": "SPINNER_A", "movementAb": "MOVEMENT_A" }""");
        using (var game = new TestScreens(data))
        {
            game.Do(() => TestGame.Service<LevelAdvanceCoordinator>().TryBeginAdvance());

            var settings = game.World.Get<SettingsStore>();
            Assert.Equal(2, TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
            // The number of the level and its landscape part ways here: the player is on level 2,
            // but the variant puts Level_3 in that place.
            Assert.Equal("Level_3", TestGame.Service<ILevelTerrainRequestProvider>().GetCurrentTerrainRequest().AssetKey);
            // The stats go with the landscape, so the goal is that of Level_3 although the player
            // counts as being on level 2.
            Assert.Same(settings.Get<WhirlixStatsSO>("Levels/Level_3"), TestGame.Service<IWhirlixStatsProvider>().GetCurrentStats());
            Assert.Same(
                settings.Get<UpgradeablePartsProfileSO>("WhirlixSettings/Spinner1_UpgradeableParts"),
                TestGame.Service<IUpgradeablePartsProfileProvider>().GetSpinnerProfile());
            Assert.True(TestGame.Service<WhirlixServices>().SteerInputRamp!.GetSteerInputRampSettings().Enabled);
        }
    }

    [Fact]
    public void A_level_keeps_its_landscape_and_parts_until_the_player_leaves_it()
    {
        using var data = new TestFolder();
        // Both saved numbers say 2, so the player begins in the middle of level 2 without a
        // variant.
        data.Write("preferences.json", """{ "SpinnerFunnelLevelId": "2", "CurrentLevelID": "2" }""");
        using (var game = new TestScreens(data))
        {
            var goal = game.World.Get<SettingsStore>().Get<WhirlixStatsSO>("Levels/Level_2").GetWinDistanceMeters();
            // The values arrive while the level is being played; the look after it must still give
            // what was there before.
            game.Do(() => BrenvicAPI.Remote.Apply(new Dictionary<string, string> { ["levelAb"] = "LEVEL_A", ["spinnerAb"] = "SPINNER_A" }));
            Assert.Equal(("Level_2", goal, 2), Look());

            // The variant has snow and desert the other way round.
            game.Do(() => TestGame.Service<LevelAdvanceCoordinator>().TryBeginAdvance());
            // The same three values as before, but for another reason: they now come from the
            // third place of the variant. Only the level number below tells that the player has
            // moved on.
            Assert.Equal(("Level_2", goal, 2), Look());
            Assert.Equal(3, TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
        }

        // Reads landscape, goal and parts together, so that one comparison shows whether they
        // still belong to each other.
        static (string Landscape, float Goal, int Parts) Look() => (
            TestGame.Service<ILevelTerrainRequestProvider>().GetCurrentTerrainRequest().AssetKey,
            TestGame.Service<IWhirlixStatsProvider>().GetCurrentStats()!.GetWinDistanceMeters(),
            TestGame.Service<IUpgradeablePartsProfileProvider>().GetSpinnerProfile().Id);
    }

    [Fact]
    public void Whoever_is_further_than_a_variant_goes_plays_that_level_to_its_end()
    {
        // An empty store, so that nothing another test saved decides the level.
        SaveStore.Use(new PreferenceStore());
        // Eight levels exist, more than the two profiles of the standard row and fewer than the
        // twenty of LONG. Both limits are needed below.
        var levels = new LevelSettingsSO { WhirlixStatsByLevelId = Enumerable.Range(1, 8).ToDictionary(id => id, _ => new WhirlixStatsSO()) };
        var catalogue = new SpinnerAbPartsCatalogSO
        {
            Variants = [new VariantFunnelProfiles(["First", "Second"]), new VariantFunnelProfiles(new string[20], "LONG")],
        };
        var variants = new LevelVariants(remote);
        var parts = new SpinnerAbPartsResolver(variants, catalogue);
        var funnel = new SpinnerFunnelService(levels, new IntParameter(5), parts);

        Assert.Equal(5, funnel.GetCurrentFunnelLevel());
        // Level 5 lies beyond the row of two, so its profiles are counted round: (5 - 1) % 2 = 0,
        // which is the first.
        Assert.True(parts.TryGetFunnelProfile(5, out var profile));
        Assert.Equal("First", profile);
        funnel.RetreatFunnelLevel();
        Assert.Equal(4, funnel.GetCurrentFunnelLevel());
        // From 4 the next level is 1 and not 5, because the row in force ends at 2. Going back
        // from 5 to 4 was still allowed.
        funnel.AdvanceFunnelLevel();
        Assert.Equal(1, funnel.GetCurrentFunnelLevel());

        remote["spinnerAb"] = "LONG";
        // Makes the variants take up the text set just before, so the order of these two lines
        // matters.
        variants.Renew();
        // LONG names twenty profiles, but the count stops at the eight levels that exist.
        Assert.Equal(8, funnel.GetFunnelLevelCount());
    }

    [Fact]
    public void A_variant_leaves_players_their_own_level_where_it_names_none_that_exists()
    {
        var catalogue = new LevelAbEnvironmentCatalogSO { Variants = [new VariantFunnelEnvironments(["Level_3", "Level_99", " "])] };
        var world = new GameWorld();
        // Level_3 is the one scene this world knows, which makes Level_99 a name without a level.
        world.Scenes.Register("Level_3", static _ => { });
        using var log = new LogLines("Level_99");
        // Given a world, the resolver refuses names that have no scene there. Without one, as in
        // the test of wrapping slots, it accepts a name such as Cave unchecked.
        var resolver = new LevelAbEnvironmentResolver(
            new LevelVariants(remote), catalogue, new IntParameter(), new SpinnerFunnelService(new LevelSettingsSO(), new IntParameter(1)), world);

        // Slots 1 to 3 are the known, the unknown and the blank name. Slots 4 and 5 count round to
        // the first two, hence true and false again.
        Assert.Equal([true, false, false, true, false], Enumerable.Range(1, 5).Select(slot => resolver.TryGetOverride(slot, out _)));
        // Slots 2 and 5 both lead to Level_99, yet it may be logged just once.
        Assert.Single(log.All);
    }

    [Fact]
    public void Every_level_and_every_variant_names_what_exists()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        var settings = new SettingsStore(index);
        var levels = settings.Get<LevelAbEnvironmentCatalogSO>().Variants.SelectMany(row => row.LevelAssetKeys);
        // An empty profile name means that a level names none, so it is left out instead of being
        // looked up.
        var ofLevels = settings.Keys<WhirlixStatsSO>().Select(settings.Get<WhirlixStatsSO>)
            .SelectMany(stats => new[] { stats.SpinnerPartsProfile, stats.LauncherPartsProfile }).Where(profile => profile.Length > 0);
        var profiles = settings.Get<SpinnerAbPartsCatalogSO>().Variants.SelectMany(row => row.FunnelProfiles).Concat(ofLevels);

        // Asks the index for the file itself, so a misspelt level in the catalogue fails here and
        // not when a player gets there.
        Assert.DoesNotContain(levels, level => index.Find($"levels/{level}.json") is null);
        Assert.DoesNotContain(profiles, profile => settings.Find<UpgradeablePartsProfileSO>(profile) is null);
    }

    [Fact]
    public void Slots_wrap_around_and_unknown_variants_get_the_standard_row()
    {
        SaveStore.Use(new PreferenceStore());
        var slot = new IntParameter(5);
        var catalogue = new LevelAbEnvironmentCatalogSO
        {
            Variants = [new VariantFunnelEnvironments(["Level_3", "Level_7"]), new VariantFunnelEnvironments(["Cave"], "LEVEL_B")],
        };
        // No row bears this name, so the row without a name applies, with Level_3 and Level_7.
        remote["levelAb"] = "LEVEL_X";
        var variants = new LevelVariants(remote);
        var resolver = new LevelAbEnvironmentResolver(
            variants, catalogue, slot, new SpinnerFunnelService(new LevelSettingsSO(), new IntParameter(1)));

        // The saved slot 5 reads as 2, the last of the row, and is not counted round to 1.
        Assert.Equal(2, resolver.GetCurrentSlot());
        // A slot passed in is counted round: (4 - 1) % 2 = 1, the second entry, Level_7, and so
        // level 7.
        Assert.True(resolver.TryMapSlotToLevel(4, out var level));
        Assert.Equal(7, level);
        // Slots begin at 1; 0 is refused and not counted round.
        Assert.False(resolver.TryGetOverride(0, out _));
        // Forward from 2, the last slot, leads to 1, and back from 1 leads to 2 again. Both write
        // the saved slot.
        resolver.AdvanceSlot();
        Assert.Equal(1, slot.Value);
        resolver.RetreatSlot();
        Assert.Equal(2, slot.Value);

        remote["levelAb"] = "LEVEL_B";
        variants.Renew();
        Assert.True(resolver.TryGetOverride(1, out var terrain));
        Assert.Equal("Cave", terrain.AssetKey);
        // Cave is a valid landscape, but its name holds no level number, so there is nothing to
        // map the slot to.
        Assert.False(resolver.TryMapSlotToLevel(1, out _));
    }

    [Fact]
    public void A_tuner_wins_over_the_variant_and_the_variant_over_the_handling()
    {
        var handling = new WhirlixHandlingSO { PathTurnCurvature = 0.9f };
        var catalogue = new MovementAbCatalogSO { Variants = [new VariantMovementSettings { Variant = "MOVEMENT_A", PathTurnCurvature = 0.7f }] };
        var resolver = new MovementAbSettingsResolver(remote, catalogue);
        // No variant is set yet, so the value of the handling itself comes through.
        Assert.Equal(0.9f, resolver.GetPathTurnCurvature(handling));

        remote["movementAb"] = "MOVEMENT_A";
        // No renewal is needed here: the resolver answers to the new text at the next call.
        Assert.Equal(0.7f, resolver.GetPathTurnCurvature(handling));

        resolver.Overrides.PathTurnCurvature = 5;
        // The tuner's 5 is cut to 2, the most that this curvature may be.
        Assert.Equal(2, resolver.GetPathTurnCurvature(handling));
        resolver.Overrides.ClearAll();
        // Clearing the tuner uncovers the variant again, not the handling's 0.9.
        Assert.Equal(0.7f, resolver.GetPathTurnCurvature(handling));
    }

    [Fact]
    public void A_rail_and_the_coins_above_it_show_as_soon_as_the_servers_say_so()
    {
        using var course = new TestCourse();
        var level = course.World.Scenes.Create("Level");
        var rail = new SceneObject("Rail", level);
        var model = new SceneObject("Model", rail.Transform);
        rail.Add(new RailAbObjectVisibility { Remote = remote, TargetObject = model });
        var land = new CourseLand(new CourseData());
        // The list is made once, because the manager and the count below must mean the same
        // things. The coin at 10 does not belong to the rail.
        var pickups = new Rail { Z = 30, ToZ = 150 }.Things(land).OfType<Pickup>().Append(new Coin { Z = 10 }).ToList();
        var coins = new SceneObject("Coins", level).Add(new CollectableManager(pickups, land) { Remote = remote });
        // Without a variant the rail is hidden and its coins are not there; the one left is the
        // coin at 10.
        Assert.Equal((false, 1), (model.IsActive, coins.Left));

        // Setting the text calls the listeners at once, so the result can be checked without a
        // step in between.
        remote["railAb"] = "RAIL_A";

        Assert.Equal((true, pickups.Count), (model.IsActive, coins.Left));
    }

    /// <summary>
    /// Starts a game of its own on a folder with a player on level 2. The results are put into an
    /// array before the game and the folder are disposed of, since the looks need the running game.
    /// </summary>
    private static object?[] Look(IEnumerable<(string Key, string Value)> remoteValues)
    {
        using var data = new TestFolder();
        data.Write("preferences.json", """{ "SpinnerFunnelLevelId": "2", "CurrentLevelID": "2", "SlingUpgradeLevel22": "6" }""");
        data.Write("remote-values.json", JsonSerializer.Serialize(remoteValues.ToDictionary(static each => each.Key, static each => each.Value)));
        using var game = new TestScreens(data);
        return [.. RemoteKeys.Select(key => key.Look(game))];
    }

    /// <summary>
    /// Adding the binder to an object of the running game makes it write its view distance into
    /// these fresh settings, where it can be read without a level.
    /// </summary>
    private static object? LookAhead(TestScreens game)
    {
        var air = new RenderSettings();
        game.Do(() => new SceneObject("Level", game.World.Scenes.Persistent).Add(new LevelViewDistanceQualityBinder(air, new EnvironmentLighting())));
        return air.ViewEnd;
    }

    private static object TurnAtSpeed(TestScreens game) =>
        TestGame.Service<WhirlixServices>().Movement!.GetPathTurnCurvatureHighSpeed(game.World.Settings<WhirlixHandlingSO>());

    /// <summary>
    /// Counts the spline paths in the world after one rail was put on. Its content must be prepared
    /// first. Without the variant the count has to differ from the one with it.
    /// </summary>
    private static object CountRails(TestScreens game)
    {
        var land = new CourseLand(new CourseData());
        var rail = new Rail { Z = 30, ToZ = 150 }.Things(land).First();
        rail.Prepare(game.World.Get<ContentStore>());
        game.Do(() => rail.PutOn(new SceneObject("Level", game.World.Scenes.Persistent).Transform, land));
        return SpinnerSplinePath.AllIn(game.World).Count;
    }
}
