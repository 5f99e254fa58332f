/*
 * Checks how parts, materials, launchers and whole whirlixes are fitted, exchanged and replaced
 * when something can't be loaded. Most tests start a TestLauncher, change its stats, settings or
 * spawn requests, and then either reapply the upgrades to the standing whirlix or build a new one.
 * Errors that the game should log are announced with Errors.Expect. The last two tests go through
 * the profiles that ship with the game and need no changes when a part is added to them.
 */
using Engine.Content;
using Engine.Graphics;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.UpgradeableParts;
using MirelleAPI.Scripts.Builders;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class PartsTests
{
    [Fact]
    public void An_upgrade_changes_its_part_and_leaves_the_others_as_they_are()
    {
        // At level 0 the chip and the wooden dome are worn. At level 10 the circus dome has
        // replaced the wooden one, as both are in the group "dome", and the blade is new. The chip
        // uses the default part of Row, the red knob.
        var parts = new UpgradeablePartsProfileSO
        {
            Slots =
            [
                Row("BitChip", 0),
                Row("Core", 0, "dome", "whirlix/Spinner_Wooden_Dome"),
                Row("Core", 5, "dome", "whirlix/Spinner_Circus_Dome"),
                Row("Blades", 10, part: "whirlix/Spinner_Sun_Blade"),
            ],
        };
        using var launcher = new TestLauncher(new TestStats { SpinnerParts = parts });
        // The object itself is kept, to show later that the knob was left alone and not made a
        // second time.
        var knob = launcher.Whirlix.Transform.FindDeep("Spinner_Red_Knob_Runtime")!.Object;
        var ghosts = launcher.Whirlix.Object.GetInChildren<WhirlixSpinnerSpinBlurController>()!;
        var ghostWidth = ghosts.Bounds.Size.X;
        // PartsOf shortens the names: "Spinner_Red_Knob_Runtime" becomes "Red_Knob". The list is
        // sorted by name and not by slot.
        Assert.Equal(["Red_Knob", "Wooden_Dome"], TestLauncher.PartsOf(launcher.Whirlix.Transform));

        launcher.Stats.SpinnerLevel = 10;
        // True means that the standing whirlix took on the new parts and needs no new build.
        Assert.True(launcher.ReapplyUpgrades());
        launcher.Frames(2);

        Assert.Equal(["Circus_Dome", "Red_Knob", "Sun_Blade"], TestLauncher.PartsOf(launcher.Whirlix.Transform));
        Assert.True(knob.Exists());
        // The wait is measured in real time, as the work of the other thread does not depend on
        // frames. Each check still runs a frame, in which the game can take over the result.
        Assert.True(SpinWait.SpinUntil(HasWiderGhosts, TimeSpan.FromSeconds(60)));

        // Another thread joins them.
        bool HasWiderGhosts()
        {
            launcher.Frames();
            return ghosts.Bounds.Size.X > ghostWidth + 0.1f;
        }
    }

    [Fact]
    public void The_launcher_and_its_new_parts_take_on_the_colour_of_each_level()
    {
        using var launcher = new TestLauncher();
        var bands = launcher.Shell.PullMechanism!.Transform.Find("LauncherBands/BandLeft")!.Object.Require<MeshRenderer>();
        // Four levels are needed because the funnel goes up to 4 below. Their stats don't matter.
        var levels = new LevelSettingsSO { WhirlixStatsByLevelId = Enumerable.Range(1, 4).ToDictionary(id => id, _ => new WhirlixStatsSO()) };
        launcher.Shell.Funnel = new SpinnerFunnelService(levels, new IntParameter(1));
        var colours = new List<Color>();
        for (var level = 1; level <= 4; level++)
        {
            launcher.Shell.ApplyUpgradeableParts();
            colours.Add(bands.Material!.GetColor("_BaseColor"));
            // The pennants are put on anew at each level, after its material was applied. A part
            // that comes later must use the very material of the bands and not the one from its
            // model.
            var pennants = launcher.Shell.PullMechanism.Object.Require<UpgradeableShellVisuals>().PutOn(
                Row("Pin3", 0, part: "launcher/Launcher_Pennants"))!;
            Assert.Contains(pennants.Object.GetAllInChildren<MeshRenderer>(), part => part.Material == bands.Material);
            launcher.Shell.Funnel.AdvanceFunnelLevel();
        }

        // There are three colours for four levels, so the fourth begins again with the first.
        Assert.Equal(3, colours.Distinct().Count());
        Assert.Equal(colours[0], colours[3]);
    }

    [Fact]
    public void A_colour_that_does_not_exist_leaves_the_launcher_the_old_one()
    {
        using var launcher = new TestLauncher();
        // Collects the log lines that mention the missing material.
        using var log = new LogLines("band-rose");
        var bands = launcher.Shell.PullMechanism!.Transform.Find("LauncherBands/BandLeft")!.Object.Require<MeshRenderer>();
        var old = bands.Material;

        // The catalogue now names nothing but a material that does not exist.
        launcher.ReadAnew("WhirlixSettings/LauncherMaterialCatalog", """{ "levelMaterials": ["band-rose"] }""");
        launcher.Shell.ApplyUpgradeableParts();
        // Applied twice on purpose: the complaint may appear in the log just once, as
        // Assert.Single demands below.
        launcher.Shell.ApplyUpgradeableParts();

        Assert.Same(old, bands.Material);
        Assert.Contains("'levelMaterials' of LauncherMaterialCatalog.json", Assert.Single(log.All));
    }

    [Fact]
    public void A_level_with_another_launcher_puts_it_in_the_place_of_the_old_one()
    {
        using var launcher = new TestLauncher();
        var first = launcher.Shell.PullMechanism!.Object;
        // The request is unchanged, so showing the level again must keep the launcher that is
        // there.
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());
        Assert.Same(first, launcher.Shell.PullMechanism!.Object);

        // Nobody has a model for it, so that the standard one comes anew.
        launcher.Errors.Expect("'Launcher_9' can't be loaded; 'Launcher_2' takes its place");
        launcher.Shell.SpawnRequests = new OtherLauncher();
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());

        Assert.False(first.Exists());
        launcher.Pull(new System.Numerics.Vector2(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning);
    }

    [Fact]
    public void Without_any_launcher_to_load_the_last_one_stays_and_without_that_the_whirlix_is_thrown_all_the_same()
    {
        using var launcher = new TestLauncher();
        var last = launcher.Shell.PullMechanism!.Object;
        // The three texts follow the steps below: the key is unknown, then the last launcher
        // stays, and once that is destroyed the whirlix has to do without one.
        launcher.Errors.Expect("'Launcher_9' can't be loaded", "the last one stays", "the whirlix is pulled without one");
        // This one knows no launchers.
        ProjectBuilder.Create(launcher.World, typeof(PartsTests).Assembly);
        launcher.Shell.SpawnRequests = new OtherLauncher();
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());
        Assert.Same(last, launcher.Shell.PullMechanism!.Object);

        // With the last launcher destroyed there is nothing left to fall back on.
        last.Destroy();
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());
        launcher.Pull(new(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(60);

        Assert.True(launcher.Whirlix.GetPlanarSpeedKmh() > 20);
        // Without a launcher the whirlix must still come down to the ground, neither sinking in
        // nor hovering.
        Assert.InRange(launcher.Body.Position.Y, -0.05f, 0.3f);
    }

    [Fact]
    public void A_level_moves_the_colliders_of_the_whirlix_and_its_hops_and_the_next_one_puts_them_back()
    {
        var tuning = new SpinnerShellTuning { Enabled = true, MotionHopMinSpeedKmh = 44, LandingColliderLocalY = 0.1f, SpinnerColliderLocalY = 0.2f };
        using var launcher = new TestLauncher();
        // The usual values are read before the tuning is set, as the measure for putting them
        // back.
        var usual = Tuned();
        launcher.Stats.Level = new WhirlixStatsSO { ShellTuning = tuning };
        // False says that the upgrades alone are not enough, since the tuning differs from the one
        // the whirlix was built with. Once it is built anew, the same call returns true.
        Assert.False(launcher.ReapplyUpgrades());
        launcher.Build();
        Assert.Equal((0.1f, 0.2f, 44), Tuned());
        Assert.True(launcher.ReapplyUpgrades());

        // The numbers stay in the tuning and only the switch is off, so the old values must return
        // because of the switch.
        launcher.Stats.Level = new WhirlixStatsSO { ShellTuning = tuning with { Enabled = false } };
        Assert.False(launcher.ReapplyUpgrades());
        launcher.Build();
        Assert.Equal(usual, Tuned());

        (float Landing, float Gameplay, float HopFromKmh) Tuned() => (
            launcher.Whirlix.Transform.FindDeep("LandingCollider")!.LocalPosition.Y,
            launcher.Whirlix.Transform.FindDeep("SpinnerCollider")!.LocalPosition.Y,
            launcher.Whirlix.Object.Require<WhirlixSurfaceVisualMotionController>().MotionHopMinSpeedKmh);
    }

    [Fact]
    public void What_can_not_be_fitted_is_left_out_and_the_whirlix_still_runs()
    {
        // The first row fits. The second names a part that does not exist, which is logged as an
        // error. The third has a part that exists, yet it is not worn either, and no error is
        // expected for it.
        var parts = new UpgradeablePartsProfileSO
        {
            Slots = [Row("Pin", 0, part: "whirlix/Spinner_Steel_Pin"), Row("Base", 0, part: "whirlix/Nothing"), Row("Wheel", 0)],
        };
        using var launcher = new TestLauncher(new TestStats { SpinnerParts = parts });
        // The whirlix was already built in the constructor, so this error is announced after it
        // happened.
        launcher.Errors.Expect("'whirlix/Nothing' can't be fitted");

        Assert.Equal(["Steel_Pin"], TestLauncher.PartsOf(launcher.Whirlix.Transform));

        launcher.Pull(new(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning);
    }

    [Fact]
    public async Task A_damaged_part_does_not_hold_up_the_others()
    {
        using var folder = new TestFolder();
        // A single character is no valid model, so loading this file has to fail.
        folder.Write("models/Broken.glb", "?");
        using var world = new GameWorld();
        world.AddModule(new ContentStore(new ContentIndex(folder)).AddEngineTypes());

        // There is nothing to assert: the test passes if the preloading ends without an exception.
        await UpgradeableShellVisuals.PreloadAsync(
            world, new UpgradeablePartsProfileSO { Slots = [Row("Pin", 0, part: "Broken")] }, TestContext.Current.CancellationToken);
    }

    [Fact]
    public void A_whirlix_that_stood_in_for_an_unknown_one_gives_way_to_the_next()
    {
        using var launcher = new TestLauncher();
        launcher.Errors.Expect("'Nobody' can't be loaded; 'Spinner_Base' takes its place");
        launcher.Launcher.Object.Require<AsyncWhirlixBuilder>().SpawnRequests = new UnknownWhirlix();
        launcher.Build();
        // Kept because launcher.Whirlix points to another object after the next build.
        var standIn = launcher.Whirlix;
        Assert.True(launcher.ReapplyUpgrades());

        launcher.Build();

        Assert.True(launcher.Whirlix.Exists());
        Assert.False(standIn.Exists());
    }

    [Fact]
    public void Any_whirlix_can_be_built_by_its_keys_and_stays_when_it_is_upgraded()
    {
        using var launcher = new TestLauncher();
        var (first, whirlix) = (launcher.Whirlix, WhirlixSpawnRequest.StandardWhirlix);
        var ends = new List<WhirlixBuilderState>();
        // Subscribed after the constructor has built the first whirlix, so the list starts with
        // the build below.
        launcher.Builder.BuildCompleted += result => ends.Add(result.State);
        launcher.Await(() => launcher.Builder.BuildAsync(whirlix.ContainerKey, whirlix.AssetKey, startAttached: true));
        Assert.False(first.Exists());
        Assert.True(launcher.Whirlix.IsAttached);
        Assert.True(launcher.ReapplyUpgrades());

        launcher.Errors.Expect("'Nobody' can't be loaded");
        // The keys of a launcher do lead to an object, but not to a whirlix. That is a different
        // failure from a key that nobody knows.
        AssertFails<InvalidOperationException>(WhirlixSpawnRequest.StandardLauncher);
        AssertFails<KeyNotFoundException>(whirlix with { AssetKey = "Nobody" });
        launcher.Builder.SpawnRequests = new UnknownWhirlix();
        Assert.Throws<KeyNotFoundException>(BuildForLevel);
        // A failed build must leave nothing behind that could be mistaken for a whirlix.
        Assert.Null(launcher.Builder.GetSpawnedObject());
        launcher.Build();
        Assert.Same(launcher.Whirlix, launcher.Builder.LastResult?.Controller);
        var errors = Enumerable.Repeat(WhirlixBuilderState.Error, 3);
        Assert.Equal([WhirlixBuilderState.Complete, .. errors, WhirlixBuilderState.Complete], ends);

        void BuildForLevel() => launcher.Await(() => launcher.Builder.SpawnForLevelAsync(3));

        // Assert.Throws wants the exact type. This works because Await passes on the exception of
        // the task unwrapped.
        void AssertFails<T>(WhirlixSpawnRequest wrong) where T : Exception => Assert.Throws<T>(() => Build(wrong));

        void Build(WhirlixSpawnRequest request) => launcher.Await(() => launcher.Builder.BuildAsync(request.ContainerKey, request.AssetKey));
    }

    [Theory]
    [InlineData("Spinner1")]
    [InlineData("Spinner2")]
    [InlineData("Spinner3")]
    [InlineData("Spinner4")]
    [InlineData("Spinner5")]
    [InlineData("Spinner6")]
    [InlineData("Spinner7")]
    [InlineData("Spinner8")]
    [InlineData("Spinner9")]
    [InlineData("Spinner10")]
    [InlineData("Spinner11")]
    [InlineData("Spinner12")]
    [InlineData("Spinner13")]
    [InlineData("Spinner14")]
    [InlineData("Spinner15")]
    [InlineData("Spinner16")]
    [InlineData("Launcher1")]
    [InlineData("Launcher2")]
    [InlineData("Launcher3")]
    [InlineData("Launcher4")]
    [InlineData("Launcher5")]
    [InlineData("Launcher6")]
    [InlineData("Launcher7")]
    [InlineData("Launcher8")]
    public void Every_part_that_ships_fits_its_shell_at_every_level(string name)
    {
        var profile = Shipped(name);
        using var launcher = new TestLauncher();
        // A profile with the test level switched on would show players the parts of that level
        // instead of their own.
        Assert.False(profile.TestUpgradeLevelActive);
        // The profile says which device it is for, and its parts are put on that device's shell.
        var isWhirlix = profile.DeviceKind == UpgradeableDeviceKind.Spinner;
        var shell = (isWhirlix ? launcher.Whirlix.Transform : launcher.Shell.PullMechanism!.Transform)
            .Object.GetInChildren<UpgradeableShellVisuals>()!;
        // The levels are applied one after another to the same shell, so parts that an upgrade
        // replaces have to come off as well.
        for (var level = 0; level <= 10; level++)
        {
            shell.Apply(profile, level);
            launcher.Frames();

            // Splitting at the first underscore turns "whirlix/Spinner_Red_Knob" into "Red_Knob",
            // the form in which PartsOf gives the names.
            var expected = profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Part.Split('_', 2)[1]);
            Assert.Equal(expected.Order(), TestLauncher.PartsOf(shell.Transform));
        }
    }

    [Theory]
    // Behind the last level, the whirlix has a profile for each course. All later rounds share them.
    [InlineData("Spinner", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 9)]
    [InlineData("Launcher", 1, 2, 3, 4, 5, 6, 7, 8)]
    public void Each_level_begins_with_the_parts_that_the_one_before_ended_with(string device, params int[] levels)
    {
        var profiles = levels.Select(id => Shipped(device + id)).ToArray();

        // Zipping the list with itself moved on by one pairs each profile with its successor. For
        // the whirlix the last pair is 16 and 9, where a new round of courses begins. Level 10 of
        // the first must wear the same parts as level 0 of the second.
        Assert.All(profiles.Zip(profiles[1..]), pair => Assert.Equal(Worn(pair.First, 10), Worn(pair.Second, 0)));

        static IEnumerable<string> Worn(UpgradeablePartsProfileSO profile, int level) =>
            profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Part).Order();
    }

    /// <summary>
    /// The default part lets tests that care about slots or levels leave it out.
    /// </summary>
    private static UpgradeablePartSlotEntry Row(string slot, int level, string group = "", string part = "whirlix/Spinner_Red_Knob") =>
        new() { Slot = slot, Part = part, UnlockLevel = level, ExclusiveGroup = group };

    /// <summary>
    /// Reads from the content folder of the game with a store of its own, so settings that a test
    /// has replaced have no influence.
    /// </summary>
    private static UpgradeablePartsProfileSO Shipped(string name) =>
        new SettingsStore(new ContentIndex(ContentIndex.FindFolder())).Get<UpgradeablePartsProfileSO>($"WhirlixSettings/{name}_UpgradeableParts");

    /// <summary>
    /// Asks for a whirlix that does not exist and for the standard launcher, so that only the
    /// whirlix can fail.
    /// </summary>
    private sealed class UnknownWhirlix : IWhirlixSpawnRequestProvider
    {
        public WhirlixSpawnRequest GetSpinnerRequest(int level) => WhirlixSpawnRequest.StandardWhirlix with { AssetKey = "Nobody" };

        public WhirlixSpawnRequest GetCurrentSpinnerRequest() => GetSpinnerRequest(1);

        public WhirlixSpawnRequest GetLauncherShellRequest(int level) => WhirlixSpawnRequest.StandardLauncher;

        public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => GetLauncherShellRequest(1);
    }

    /// <summary>
    /// The counterpart: the whirlix is the standard one, and the launcher has a key without a
    /// model.
    /// </summary>
    private sealed class OtherLauncher : IWhirlixSpawnRequestProvider
    {
        public WhirlixSpawnRequest GetSpinnerRequest(int level) => WhirlixSpawnRequest.StandardWhirlix;

        public WhirlixSpawnRequest GetCurrentSpinnerRequest() => GetSpinnerRequest(1);

        public WhirlixSpawnRequest GetLauncherShellRequest(int level) => WhirlixSpawnRequest.StandardLauncher with { AssetKey = "Launcher_9" };

        public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => GetLauncherShellRequest(1);
    }
}
