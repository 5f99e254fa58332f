/*
 * Checks how upgrade levels turn into visible parts on the whirlix and its launcher. A profile
 * lists rows of slot, part, unlock level and group; SelectActiveSlots picks the rows worn at a
 * level, and the shells build them. Most tests make small profiles with Row and hand them to a
 * TestLauncher through TestStats, then compare PartsOf with the names expected; the last two use
 * the shipped profiles. Others replace the spawn requests to see models exchanged. The class
 * shares the collection of static game state, so it does not run in parallel.
 */
using Engine;
using Engine.Content;
using Engine.Graphics;
using Engine.Localization;
using Engine.Motion;
using Game.Core;
using Game.Tests.Economy;
using Game.Tests.Spinner.Launch;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Spinner;

[Collection("Static game state")]
public sealed class PartsTests
{
    /// <summary>
    /// Core, Wing1 and Wing2 share the group disc and unlock at 0, 5 and 10, so level 4 wears Core,
    /// 5 Wing1 and 10 Wing2. Pin and Blades have no group and are worn beside them once unlocked.
    /// </summary>
    [Theory]
    [InlineData(0, "Pin Core")]
    [InlineData(4, "Pin Core")]
    [InlineData(5, "Pin Wing1")]
    [InlineData(10, "Pin Blades Wing2")]
    public void Of_a_group_only_the_newest_part_is_worn(int level, string slots)
    {
        var profile = new UpgradeablePartsProfileSO
        {
            Slots = [Row("Pin", 0), Row("Wing2", 10, "disc"), Row("Core", 0, "disc"), Row("Wing1", 5, "disc"), Row("Blades", 10)],
        };

        // The result holds indices into Slots, so each has to be turned back into its row.
        var worn = profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Slot);

        Assert.Equal(slots.Split(' ').Order(), worn.Order());
    }

    [Fact]
    public void An_upgrade_changes_its_part_and_leaves_the_others_as_they_are()
    {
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
        // Keeps the object itself, since a part built anew would look the same by name.
        var knob = launcher.Whirlix.Transform.FindDeep("Spinner_Red_Knob_Runtime")!.Object;
        Assert.Equal(["Red_Knob", "Wooden_Dome"], TestLauncher.PartsOf(launcher.Whirlix.Transform));

        launcher.Stats.SpinnerLevel = 10;
        // A changed level in the stats shows only once the upgrades are applied again.
        Assert.True(launcher.ReapplyUpgrades());
        launcher.Frames(2);

        // Both domes are unlocked at level 10, but they share a group and the one from level 5
        // wins over the one from 0.
        Assert.Equal(["Circus_Dome", "Red_Knob", "Sun_Blade"], TestLauncher.PartsOf(launcher.Whirlix.Transform));
        Assert.True(knob.Exists());
    }

    [Fact]
    public void A_bought_upgrade_is_worn_at_once()
    {
        var parts = new UpgradeablePartsProfileSO
        {
            DeviceKind = UpgradeableDeviceKind.Launcher,
            Slots = [Row("Front", 0, part: "launcher/Launcher_Yellow_Horns"), Row("Left", 2, part: "launcher/Launcher_Steel_Springs")],
        };
        using var launcher = new TestLauncher(new TestStats { LauncherParts = parts, LauncherLevel = 1 });
        using var player = new TestWallet();
        launcher.World.AddModule(new Tweens(launcher.World));
        var names = new UpgradePartDisplayNames(launcher.World.Get<Texts>());
        // Declared last and so disposed first, while the sales and the world it listens to still
        // exist.
        using var listener = new UpgradePurchaseListener(
            player.Sales, launcher.World, launcher.Stats, names, new UpgradePresentationCatalogSO(), new GameSetttingsSO());

        // The stats stand apart from the sales here, so the new level has to be in place before
        // the gift makes the listener apply the parts.
        launcher.Stats.LauncherLevel = 2;
        player.Sales.TryGive(ThreeButtonUpgradeType.LAUNCHER);
        // No frame has run since the gift, which is what makes it "at once".
        Assert.Equal(["Steel_Springs", "Yellow_Horns"], TestLauncher.PartsOf(launcher.Shell.ShellRoot!));

        launcher.Frames(60);
        // Whatever the purchase does to the size of the shell, it must be back at 1 after 60
        // frames.
        Assert.Equal(1, launcher.Shell.ShellRoot!.LocalScale.X, 1e-5);
    }

    [Fact]
    public void The_launcher_takes_on_the_colour_of_each_level()
    {
        using var launcher = new TestLauncher();
        var bands = launcher.Shell.ShellRoot!.Find("LauncherBands/BandLeft")!.Object.Require<MeshRenderer>();
        // The funnel needs an entry for each of the four levels that the loop walks through.
        var levels = new LevelSettingsSO { WhirlixStatsByLevelId = Enumerable.Range(1, 4).ToDictionary(id => id, _ => new WhirlixStatsSO()) };
        launcher.Shell.Funnel = new SpinnerFunnelService(levels, new IntParameter(1));
        var colours = new List<Color>();
        for (var level = 1; level <= 4; level++)
        {
            launcher.Shell.ApplyUpgradeableParts();
            // Read before the funnel moves on, so that colours[0] belongs to level 1 and
            // colours[3] to level 4.
            colours.Add(bands.Material!.GetColor("_BaseColor"));
            launcher.Shell.Funnel.AdvanceFunnelLevel();
        }

        Assert.Equal(3, colours.Distinct().Count());
        // Three colours take turns, so level 4 looks like level 1 again.
        Assert.Equal(colours[0], colours[3]);
    }

    [Fact]
    public void A_level_with_another_launcher_puts_it_in_the_place_of_the_old_one()
    {
        using var launcher = new TestLauncher();
        var first = launcher.Shell.ShellRoot!.Object;
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());
        // Showing a level with the same launcher must keep the shell and not build it again.
        Assert.Same(first, launcher.Shell.ShellRoot!.Object);

        // Nobody has a model for it, so that the standard one comes anew.
        launcher.Shell.SpawnRequests = new OtherLauncher();
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());

        Assert.False(first.Exists());
        // The pull mechanism has to belong to the new shell; one left on the old object would be
        // gone with it.
        Assert.Same(launcher.Shell.ShellRoot!.Object, launcher.Shell.PullMechanism!.Object);
        launcher.Pull(new System.Numerics.Vector2(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning);
    }

    [Fact]
    public void What_can_not_be_fitted_is_left_out_and_the_whirlix_still_runs()
    {
        // One row fits, one names a model that does not exist, and one names a slot, Wheel, that
        // the whirlix does not have.
        var parts = new UpgradeablePartsProfileSO
        {
            Slots = [Row("Pin", 0, part: "whirlix/Spinner_Steel_Pin"), Row("Base", 0, part: "whirlix/Nothing"), Row("Wheel", 0)],
        };
        using var launcher = new TestLauncher(new TestStats { SpinnerParts = parts });

        Assert.Equal(["Steel_Pin"], TestLauncher.PartsOf(launcher.Whirlix.Transform));

        launcher.Pull(new(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning);
    }

    [Fact]
    public async Task A_damaged_part_does_not_hold_up_the_others()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            // A lone question mark is no valid glb, so loading this model must fail.
            await File.WriteAllTextAsync(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "models")).FullName, "Broken.glb"), "?", TestContext.Current.CancellationToken);
            using var world = new GameWorld();
            world.AddModule(new ContentStore(new ContentIndex(folder)).AddEngineTypes());

            // There is nothing to assert: the test passes if the preload ends without throwing.
            await UpgradeableShellVisuals.PreloadAsync(
                world, new UpgradeablePartsProfileSO { Slots = [Row("Pin", 0, part: "Broken")] }, TestContext.Current.CancellationToken);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void A_whirlix_that_stood_in_for_an_unknown_one_gives_way_to_the_next()
    {
        using var launcher = new TestLauncher();
        launcher.Launcher.Object.Require<AsyncWhirlixBuilder>().SpawnRequests = new UnknownWhirlix();
        launcher.Build();
        var standIn = launcher.Whirlix;
        Assert.True(launcher.ReapplyUpgrades());

        launcher.Build();

        Assert.True(launcher.Whirlix.Exists());
        Assert.False(standIn.Exists());
    }

    [Theory]
    [InlineData("Spinner1")]
    [InlineData("Spinner2")]
    [InlineData("Spinner3")]
    [InlineData("Launcher1")]
    [InlineData("Launcher2")]
    [InlineData("Launcher3")]
    public void Every_part_that_ships_fits_its_shell_at_every_level(string name)
    {
        var profile = Shipped(name);
        using var launcher = new TestLauncher();
        var isSpinner = profile.DeviceKind == UpgradeableDeviceKind.Spinner;
        // The visuals sit below the whirlix for a spinner and below the launcher's shell root
        // otherwise.
        var shell = (isSpinner ? launcher.Whirlix.Transform : launcher.Shell.ShellRoot!).Object.GetInChildren<UpgradeableShellVisuals>()!;
        // All levels go onto the same shell one after the other, so parts left over from a lower
        // level would show up too.
        for (var level = 0; level <= 10; level++)
        {
            shell.Apply(profile, level);
            launcher.Frames();

            // Cuts at the first underscore only: "launcher/Launcher_Yellow_Horns" becomes
            // "Yellow_Horns", the form that PartsOf returns.
            var expected = profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Part.Split('_', 2)[1]);
            Assert.Equal(expected.Order(), TestLauncher.PartsOf(shell.Transform));
        }
    }

    [Theory]
    [InlineData("Spinner")]
    [InlineData("Launcher")]
    public void Each_level_begins_with_the_parts_that_the_one_before_ended_with(string device)
    {
        var profiles = Enumerable.Range(1, 8).Select(id => Shipped(device + id)).ToArray();

        // Eight profiles give seven pairs, each comparing level 10 of one with level 0 of the
        // next.
        Assert.All(profiles.Zip(profiles[1..]), pair => Assert.Equal(Worn(pair.First, 10), Worn(pair.Second, 0)));

        static IEnumerable<string> Worn(UpgradeablePartsProfileSO profile, int level) =>
            profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Part).Order();
    }

    /// <summary>
    /// An empty group means that the row competes with no other. The default part is a model that
    /// exists, for tests where only slots and levels matter.
    /// </summary>
    private static UpgradeablePartSlotEntry Row(string slot, int level, string group = "", string part = "whirlix/Spinner_Red_Knob") =>
        new() { Slot = slot, Part = part, UnlockLevel = level, ExclusiveGroup = group };

    private static UpgradeablePartsProfileSO Shipped(string name) =>
        new SettingsStore(new ContentIndex(ContentIndex.FindFolder())).Get<UpgradeablePartsProfileSO>($"WhirlixSettings/{name}_UpgradeableParts");

    private sealed class UnknownWhirlix : IWhirlixSpawnRequestProvider
    {
        public WhirlixSpawnRequest GetCurrentSpinnerRequest() => WhirlixSpawnRequest.StandardWhirlix with { AssetKey = "Nobody" };

        public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => WhirlixSpawnRequest.StandardLauncher;
    }

    private sealed class OtherLauncher : IWhirlixSpawnRequestProvider
    {
        public WhirlixSpawnRequest GetCurrentSpinnerRequest() => WhirlixSpawnRequest.StandardWhirlix;

        /// <summary>
        /// The key differs from the standard one, which is what makes the launcher replace its
        /// shell.
        /// </summary>
        public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => WhirlixSpawnRequest.StandardLauncher with { AssetKey = "Launcher_9" };
    }
}
