/*
 * Plays upgrades of the spinner and the launcher in a running game world and checks which steps
 * are shown, in what order, and what the devices wear afterwards. The constructor brings a
 * launcher into the upgrade phase; each test then calls Begin with a catalogue to build the
 * sequencer, and Upgrade to write a level and play it. Nothing moves until the test advances
 * frames through player. Results are read from Look for the placement of parts, from busy for the
 * raised busy events, and from the Probe steps, whose record TakeCourse turns into text.
 */
using System.Globalization;
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Game.Core;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using Scriptables;

namespace Game.Tests.Upgrades;

/// <summary>Upgrades as they are shown on the real launcher and its whirlix, without services and interface.</summary>
public sealed class UpgradeSceneTests : IDisposable
{
    private const ThreeButtonUpgradeType Launcher = ThreeButtonUpgradeType.LAUNCHER;
    private const ThreeButtonUpgradeType Spinner = ThreeButtonUpgradeType.SPINNER;

    /// <summary>
    /// Both devices start at level 4, one short of the rows that unlock at 5, so an upgrade to 5 is
    /// a milestone, one to 6 is minor and one to 10 is a milestone again. The rows for level 10
    /// share an ExclusiveGroup with a starting part and take its place: at launcher level 10 the
    /// racing sled is worn and the red one is gone, while the springs from level 5 stay.
    /// </summary>
    private readonly TestStats stats = new()
    {
        SpinnerLevel = 4,
        LauncherLevel = 4,
        SpinnerParts = new UpgradeablePartsProfileSO
        {
            DeviceKind = UpgradeableDeviceKind.Spinner,
            Slots =
            [
                new() { Slot = "Base", Part = "whirlix/Spinner_Wooden_Hull", ExclusiveGroup = "hull" },
                new() { Slot = "Core", Part = "whirlix/Spinner_Circus_Dome" },
                new() { Slot = "Blades", Part = "whirlix/Spinner_Sun_Blade", UnlockLevel = 5 },
                new() { Slot = "Base", Part = "whirlix/Spinner_Blue_Hull", UnlockLevel = 10, ExclusiveGroup = "hull" },
            ],
        },
        LauncherParts = new UpgradeablePartsProfileSO
        {
            DeviceKind = UpgradeableDeviceKind.Launcher,
            Slots =
            [
                new() { Slot = "Base", Part = "launcher/Launcher_Blue_Base" },
                new() { Slot = "Pin", Part = "launcher/Launcher_Red_Sled", ExclusiveGroup = "sled" },
                new() { Slot = "Left", Part = "launcher/Launcher_Steel_Springs", UnlockLevel = 5 },
                new() { Slot = "Pin1", Part = "launcher/Launcher_Racing_Sled", UnlockLevel = 10, ExclusiveGroup = "sled" },
            ],
        },
    };

    private readonly TestLauncher player;
    private readonly GameSetttingsSO settings = new();
    /// <summary>
    /// Each value that the busy event raised, in order. A single scene, or several that follow
    /// without a gap, leaves [true, false]; minor and skipped upgrades must leave nothing.
    /// </summary>
    private readonly List<bool> busy = [];
    /// <summary>
    /// The probes of the current test in the order in which Begin was given their kinds, so
    /// steps[0] is the first probed kind.
    /// </summary>
    private readonly List<Probe> steps = [];
    private UpgradePresentationSequencer? upgrades;

    /// <summary>
    /// The event is subscribed to only after the 60 frames that lead into the upgrade phase, so
    /// busy starts empty for the upgrades of the test itself.
    /// </summary>
    public UpgradeSceneTests()
    {
        player = new TestLauncher(stats);
        player.Launcher.RequestUpgradePhase();
        player.Frames(60);
        GameEvents.UpgradePresentationBusyChanged += busy.Add;
    }

    private Transform Whirlix => player.Whirlix.GetMotionOffsetPivot();

    private Transform Shell => player.Shell.PullMechanism!.Transform;

    public void Dispose()
    {
        // Still null if the test never reached Begin. A test that disposes of the sequencer itself
        // gets here a second time with the same one, so disposing twice must do no harm. The
        // sequencer goes before the world it works in.
        upgrades?.Dispose();
        player.Dispose();
    }

    /// <summary>
    /// Compares the device after a played scene with the same device after it was stripped and
    /// dressed again without one. Any offset, tilt or leftover model from the animation would make
    /// the two texts differ.
    /// </summary>
    [Theory]
    [InlineData(Spinner, 5)]
    [InlineData(Spinner, 10)]
    [InlineData(Launcher, 5)]
    [InlineData(Launcher, 10)]
    public void A_scene_leaves_the_devices_as_if_it_had_been_skipped(ThreeButtonUpgradeType type, int level)
    {
        Begin(player.World.Settings<UpgradePresentationCatalogSO>());
        Upgrade(type, level - 1);
        // Bought in haste, while the device still rattles from the last one.
        player.Frames(18);
        // The earlier upgrade, to 4 or 9, is minor and its shake may still be running after 18
        // frames. The scene must not take a device in mid-shake for one at rest.
        Upgrade(type, level);
        player.Frames(60);
        Assert.True(upgrades!.IsBusy);
        player.FramesUntil(() => !upgrades.IsBusy).Frames(30);
        var shown = Look();

        // Going down to level 0 takes off the milestone parts, so the next call has to build the
        // expected state anew instead of finding it in place.
        Upgrade(type, 0, isShown: false);
        Upgrade(type, level, isShown: false);

        Assert.Equal(shown, Look());
        // One pair, because neither the minor upgrade before the scene nor the two skipped ones
        // after it may report busy.
        Assert.Equal([true, false], busy);
    }

    /// <summary>
    /// The press is held through the scene. Without a popup the launcher goes on to Attached and
    /// pulls as soon as the scene ends; with the settings open it stays in Upgrade and the hold has
    /// no effect.
    /// </summary>
    [Theory]
    [InlineData(ScreenType.None, WhirlixPhase.Attached)]
    [InlineData(ScreenType.Settings, WhirlixPhase.Upgrade)]
    public void Whoever_takes_hold_of_the_launcher_during_a_scene_pulls_when_it_is_over_unless_a_popup_comes(ScreenType popup, WhirlixPhase phase)
    {
        Begin(player.World.Settings<UpgradePresentationCatalogSO>());
        Upgrade(Launcher, 5);
        player.Frames(60).Press().Frames(60);
        Assert.Equal((true, WhirlixPhase.Upgrade), (upgrades!.IsBusy, player.Whirlix.Phase));

        // Set while the scene still runs, since the popup is meant to count at the moment when the
        // scene ends, not when the press began.
        GameEvents.CurrentPopup = popup;
        player.FramesUntil(() => !upgrades.IsBusy).Frames(30);

        Assert.Equal((phase == WhirlixPhase.Attached, phase), (player.Launcher.IsPulling, player.Whirlix.Phase));
    }

    /// <summary>
    /// Checks which parts of the authored list are obeyed and which are not. The camera opens and
    /// closes the scene although the list names neither, the name comes after the middle steps
    /// although it is listed first, and the particle plays once, beside the punch, although it is
    /// listed twice. The rest keeps its order, including the second PartSnapIn.
    /// </summary>
    [Fact]
    public void The_catalogue_decides_what_is_shown_within_a_fixed_course()
    {
        // Outside the named values but given a probe below, so it must be played like any other
        // kind.
        const UpgradeFeedbackStepKind Another = (UpgradeFeedbackStepKind)99;
        // Has no step in the registry, so it must drop out of the course without stopping the
        // scene.
        const UpgradeFeedbackStepKind Unbuilt = (UpgradeFeedbackStepKind)100;
        // Every kind is probed, so no real step runs and the course depends on the sequencer and
        // the scene alone.
        Begin(new UpgradePresentationCatalogSO
        {
            MilestoneSteps =
            [
                UpgradeFeedbackStepKind.PartNameOverlay,
                UpgradeFeedbackStepKind.PartParticle,
                UpgradeFeedbackStepKind.PartSnapIn,
                UpgradeFeedbackStepKind.DeviceShake,
                Another,
                Unbuilt,
                UpgradeFeedbackStepKind.PartSnapIn,
                UpgradeFeedbackStepKind.MilestoneScalePunch,
                UpgradeFeedbackStepKind.PartParticle,
            ],
            MinorSteps = [UpgradeFeedbackStepKind.DeviceShake, UpgradeFeedbackStepKind.MilestoneScalePunch],
        }, [.. Enum.GetValues<UpgradeFeedbackStepKind>(), Another]);

        Upgrade(Spinner, 5);
        player.FramesUntil(() => !upgrades!.IsBusy);
        Assert.Equal(
            "CameraFocus, PartSnapIn, DeviceShake, 99, PartSnapIn, MilestoneScalePunch + PartParticle, "
            + "PartNameOverlay, CameraReturn + PartNameOverlayHide",
            TakeCourse());

        // Level 6 unlocks nothing, so MinorSteps is used: its steps run one after another in the
        // listed order, with no camera or name around them.
        Upgrade(Spinner, 6);
        player.Frames(10);
        Assert.Equal("DeviceShake, MilestoneScalePunch", TakeCourse());
    }

    /// <summary>Slots that the shell lacks, models that are missing, the same part twice, durations of nothing.</summary>
    [Theory]
    [InlineData(Spinner)]
    [InlineData(Launcher)]
    public void Whatever_designers_write_a_scene_ends_and_the_device_wears_its_parts(ThreeButtonUpgradeType type)
    {
        stats.SpinnerParts = stats.SpinnerParts with { Slots = Spoil(stats.SpinnerParts.Slots) };
        stats.LauncherParts = stats.LauncherParts with { Slots = Spoil(stats.LauncherParts.Slots) };
        var hasty = new SpinnerBloomPresentationSettings { DurationMultiplier = 0, IdleTrembleCycleSeconds = 0, AssemblyTiltAxis = Vector3.Zero };
        // Between them these cover absent bloom settings, zero and negative durations, zero
        // vectors, empty step lists, and a list that snaps the part in twice. Each one has to end
        // its scene, or FramesUntil would not get past it.
        UpgradePresentationCatalogSO[] catalogs =
        [
            new() { SpinnerBloom = null, LauncherBloom = null, SnapInDuration = 0, RemoveDuration = 0, DefaultSnapInLocalOffset = Vector3.Zero },
            new()
            {
                SpinnerBloom = hasty,
                LauncherBloom = new() { CloseDuration = 0, OpenDuration = -1, PartScaleInDuration = 0 },
                CameraFocusDuration = 0,
            },
            new() { MilestoneSteps = [], MinorSteps = [], NameOverlayDuration = -1, CameraReturnDuration = 0 },
            new() { MilestoneSteps = [UpgradeFeedbackStepKind.PartSnapIn, UpgradeFeedbackStepKind.PartSnapIn] },
        ];

        player.Errors.Expect("'Missing' can't be fitted");
        foreach (var catalog in catalogs)
        {
            // Builds a new sequencer in the same world for each catalogue, which is why the
            // previous one is disposed of at the end of the loop. Level 4 is then applied without
            // a scene, so that the parts of level 5 are new again.
            Begin(catalog);
            Upgrade(type, 4, isShown: false);
            Upgrade(type, 5);
            player.FramesUntil(() => !upgrades!.IsBusy).Frames(120);
            var shown = Look();
            Upgrade(type, 0, isShown: false);
            Upgrade(type, 5, isShown: false);
            Assert.Equal(shown, Look());
            upgrades!.Dispose();
        }

        static IReadOnlyList<UpgradeablePartSlotEntry> Spoil(IReadOnlyList<UpgradeablePartSlotEntry> rows)
        {
            // Adds three rows at level 5 to the valid ones: the same part again, the same part in
            // a slot that does not exist, and a model that cannot be found. The last one causes
            // the expected error.
            var brought = rows.First(static row => row.UnlockLevel == 5);
            return [.. rows, brought, brought with { Slot = "Nowhere" }, rows[0] with { UnlockLevel = 5, Part = "Missing", ExclusiveGroup = "" }];
        }
    }

    /// <summary>
    /// With the test level active, the milestone of level 5 is shown for the upgrade to 8 as well,
    /// though no row unlocks there. The focus part is Blades both times.
    /// </summary>
    [Fact]
    public void Whoever_tests_a_level_sees_its_milestone_with_every_upgrade()
    {
        stats.SpinnerParts = stats.SpinnerParts with { TestUpgradeLevelActive = true, TestUpgradeLevel = 5 };
        Begin(new UpgradePresentationCatalogSO(), UpgradeFeedbackStepKind.PartNameOverlay);

        foreach (var level in (int[])[5, 8])
        {
            Upgrade(Spinner, level);
            player.FramesUntil(() => !upgrades!.IsBusy);
        }

        Assert.Equal(["Blades", "Blades"], steps[0].Played.Select(static upgrade => upgrade.FocusPart?.Slot));
    }

    /// <summary>
    /// MinorSteps names CameraFocus but no CameraReturn. The view must be led away within 10 frames
    /// and be released by itself within the next 60.
    /// </summary>
    [Fact]
    public void A_small_upgrade_that_leads_the_view_away_also_brings_it_home()
    {
        Begin(new UpgradePresentationCatalogSO { MinorSteps = [UpgradeFeedbackStepKind.CameraFocus, UpgradeFeedbackStepKind.DeviceShake] });
        var cameras = player.World.FindFirst<WhirlixIdleCameraController>()!;

        Upgrade(Spinner, 6);
        player.Frames(10);
        Assert.True(cameras.UpgradeFocusActive);
        player.Frames(60);

        Assert.False(cameras.UpgradeFocusActive);
    }

    /// <summary>
    /// Puts one step out of order in two ways, first by throwing and then by never finishing, and
    /// checks that both devices still get their parts and that the launcher can still be pulled.
    /// </summary>
    [Theory]
    [InlineData(UpgradeFeedbackStepKind.CameraFocus)]
    [InlineData(UpgradeFeedbackStepKind.PartSnapIn)]
    [InlineData(UpgradeFeedbackStepKind.MilestoneScalePunch)]
    [InlineData(UpgradeFeedbackStepKind.PartNameOverlay)]
    [InlineData(UpgradeFeedbackStepKind.CameraReturn)]
    public void A_step_that_fails_or_is_cut_short_costs_neither_the_part_nor_the_next_pull(UpgradeFeedbackStepKind kind)
    {
        Begin(new UpgradePresentationCatalogSO(), kind);
        player.Errors.Expect("This step is broken.");
        // Throws before any task is returned, so the caller meets the exception in the call itself
        // and not in an awaited result.
        steps[0].Play = _ => throw new InvalidOperationException("This step is broken.");
        Upgrade(Spinner, 5);
        player.FramesUntil(() => !upgrades!.IsBusy).Frames(2);
        var afterFailure = Look();

        // Waits for something that never becomes true, so only cancellation ends it. After 300
        // frames the scene is therefore still busy, and asking for the attached phase has to cut
        // it short.
        steps[0].Play = cancellation => player.World.Tasks.Until(static () => false, cancellation);
        Upgrade(Launcher, 5);
        player.Frames(300);
        Assert.True(upgrades!.IsBusy);
        player.Launcher.RequestAttachedPhase();
        player.Frames(3);

        Assert.Equal([true, false, true, false], busy);
        Assert.Equal(["Blue_Base", "Red_Sled", "Steel_Springs"], TestLauncher.PartsOf(Shell));
        Assert.Equal(["Circus_Dome", "Sun_Blade", "Wooden_Hull"], TestLauncher.PartsOf(Whirlix));
        player.Launcher.RequestUpgradePhase();
        player.Frames(60);
        Upgrade(Spinner, 5, isShown: false);
        // Only the whirlix is compared, because the launcher has gained its springs since
        // afterFailure was taken.
        Assert.Equal(afterFailure.Whirlix, Look().Whirlix);
        player.Launcher.RequestAttachedPhase();
        player.Pull(new Vector2(0, -300)).FramesUntil(() => player.Whirlix.IsSpinning);
    }

    /// <summary>
    /// All four upgrades arrive without a frame between them. The spinner's 5 is shown, but the
    /// launcher's 5 is still waiting when its 10 arrives and gives way to it, so three scenes play.
    /// The skipped one still leaves its part: the launcher wears the steel springs. Busy stays on
    /// across the scenes instead of dropping between them.
    /// </summary>
    [Fact]
    public void Of_milestones_in_a_row_the_newest_are_shown_one_after_another()
    {
        Begin(new UpgradePresentationCatalogSO(), Enum.GetValues<UpgradeFeedbackStepKind>());

        foreach (var (type, level) in new[] { (Spinner, 5), (Launcher, 5), (Spinner, 10), (Launcher, 10) })
            Upgrade(type, level);

        player.FramesUntil(() => !upgrades!.IsBusy);
        var shown = steps.Single(step => step.Kind == UpgradeFeedbackStepKind.CameraFocus).Played;
        Assert.Equal(
            [(UpgradeableDeviceKind.Spinner, 5), (UpgradeableDeviceKind.Spinner, 10), (UpgradeableDeviceKind.Launcher, 10)],
            shown.Select(upgrade => (upgrade.DeviceKind, upgrade.NewLevel)));
        Assert.Equal(["Blue_Base", "Racing_Sled", "Steel_Springs"], TestLauncher.PartsOf(Shell));
        Assert.Equal([true, false], busy);
    }

    /// <summary>
    /// Marking busy succeeds only for a step over an unlock level of a device: 4 to 5 does, 5 to 6
    /// does not, and neither does INCOME. With no PlayUpgrade to follow, the mark must lapse within
    /// two frames.
    /// </summary>
    [Fact]
    public void A_purchase_that_is_announced_and_does_not_come_locks_nothing()
    {
        Begin(new UpgradePresentationCatalogSO());

        Assert.False(upgrades!.TryMarkMilestoneBusy(Spinner, 5, 6));
        Assert.False(upgrades.TryMarkMilestoneBusy(ThreeButtonUpgradeType.INCOME, 4, 5));
        player.World.Run(() => Assert.True(upgrades.TryMarkMilestoneBusy(Spinner, 4, 5)));
        Assert.True(upgrades.IsBusy);
        player.Frames(2);

        Assert.Equal([true, false], busy);
    }

    /// <summary>
    /// Restarts the minor animation while it may still be running. Over 60 frames a spacing of 3
    /// gives 20 upgrades, 8 gives 8 and 20 gives 3, and each time the device has to keep moving
    /// without standing still or drifting away.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    [InlineData(20)]
    public void A_device_that_gets_upgrade_after_upgrade_trembles_until_it_comes_to_rest(int framesBetween)
    {
        Begin(new UpgradePresentationCatalogSO
        {
            MinorSteps = [UpgradeFeedbackStepKind.MilestoneScalePunch, UpgradeFeedbackStepKind.DeviceShake],
            SpinnerMinorFeedbackMode = MinorDeviceFeedbackMode.RotationShake,
        });
        var (moved, sides) = (0, new HashSet<int>());
        for (var frame = 0; frame < 60; frame++)
        {
            if (frame % framesBetween == 0)
                Upgrade(Spinner, 6);

            var (scale, rotation) = (Whirlix.LocalScale.X, Whirlix.LocalRotation);
            player.Frames();
            // A frame counts as moved if either scale or rotation changed noticeably, since the
            // two steps animate one each. At most ten of the 60 frames may be still.
            moved += MathF.Abs(Whirlix.LocalScale.X - scale) > 0.002f || Rotations.Angle(Whirlix.LocalRotation, rotation) > 0.3f ? 1 : 0;
            sides.Add(MathF.Sign(Whirlix.LocalRotation.X));
        }

        Assert.InRange(moved, 50, 60);
        // The device has to lean both ways, and in at least one frame not at all. A shake that
        // began anew on the same side with every upgrade would miss one of the signs.
        Assert.Equal([-1, 0, 1], sides.Order());
        player.Frames(30);
        // Compared exactly, so the motion must end by setting the rest values and not merely by
        // coming close to them.
        Assert.Equal((Vector3.One, Quaternion.Identity), (Whirlix.LocalScale, Whirlix.LocalRotation));
        Assert.Empty(busy);
    }

    /// <summary>
    /// A disassembled whirlix has no parts to show, so the upgrade must play no scene and raise no
    /// busy event. The level is kept, and the part appears when the whirlix is put together after
    /// the run.
    /// </summary>
    [Fact]
    public void A_broken_whirlix_takes_on_a_free_part_when_it_is_whole_again()
    {
        Begin(new UpgradePresentationCatalogSO());
        player.World.Run(() => player.Whirlix.Disassemble());
        player.Frames(5);

        Upgrade(Spinner, 5);
        player.Frames(5);
        Assert.Empty(TestLauncher.PartsOf(Whirlix));

        player.Launcher.ResetAfterRun();
        player.Frames(2);
        Assert.Equal(["Circus_Dome", "Sun_Blade", "Wooden_Hull"], TestLauncher.PartsOf(Whirlix));
        Assert.Empty(busy);
    }

    [Fact]
    public void Both_devices_lose_what_the_player_has_wiped()
    {
        Begin(new UpgradePresentationCatalogSO());
        Upgrade(Launcher, 10, isShown: false);
        Upgrade(Spinner, 5);
        player.Frames(60);

        (stats.SpinnerLevel, stats.LauncherLevel) = (1, 1);
        // The levels are already down to 1 here, so whatever dresses the devices in answer to the
        // deletion reads the new ones. It also has to end the spinner's scene, which is still
        // running.
        player.World.Run(SaveStore.DeleteAll);
        player.Frames(2);

        Assert.Equal(["Blue_Base", "Red_Sled"], TestLauncher.PartsOf(Shell));
        Assert.Equal(["Circus_Dome", "Wooden_Hull"], TestLauncher.PartsOf(Whirlix));
        Assert.False(upgrades!.IsBusy);
    }

    /// <param name="probed">These steps only say that they were played.</param>
    private void Begin(UpgradePresentationCatalogSO catalog, params UpgradeFeedbackStepKind[] probed)
    {
        // Motions, parts and view are each created once and shared, so that the steps, the scene
        // and the sequencer act on the same state. Probes are added to steps and are not cleared,
        // so a test that calls Begin repeatedly should pass no kinds, or the registry would
        // receive a kind twice.
        var world = player.World;
        var motions = new UpgradeDeviceMotions(world);
        var parts = new MilestonePartApplier(world, stats, catalog);
        var view = new UpgradePresentationCameraDirector(world, new UpgradePresentationCameraProfileSO(), catalog);
        steps.AddRange(probed.Select(kind => new Probe(kind, world)));
        UpgradeFeedbackStep[] real =
        [
            new DeviceShakeStep(catalog, motions),
            new MilestoneScalePunchStep(catalog, motions),
            new PartSnapInStep(parts),
            new PartParticleStep(world, catalog),
            new CameraFocusStep(view),
            new CameraReturnStep(view),
        ];
        // A probe replaces the real step of its kind; the other real steps stay.
        var registry = new UpgradeFeedbackStepRegistry([.. steps, .. real.Where(step => !probed.Contains(step.Kind))]);
        var scene = new MilestoneScene(world, catalog, registry, new PresentationStage(world, catalog, motions), view);
        upgrades = new UpgradePresentationSequencer(world, stats, catalog, settings, registry, parts, scene);
    }

    private void Upgrade(ThreeButtonUpgradeType type, int level, bool isShown = true)
    {
        // The level is written before the upgrade is played, because the parts are worked out from
        // stats. The old level passed on is always level - 1, whatever stats held before.
        if (type == Spinner)
            stats.SpinnerLevel = level;
        else
            stats.LauncherLevel = level;

        // Set on every call, since settings is shared and would otherwise keep the choice of the
        // previous one. A skipped upgrade gets one frame to take effect; a shown one gets none, so
        // callers decide how far it runs.
        settings.ShouldSkipUpgradePresentation = !isShown;
        player.World.Run(() => upgrades!.PlayUpgrade(type, level - 1, level));
        if (!isShown)
            player.Frames();
    }

    /// <summary>Every part of both devices and where it is, to a tenth of a millimetre.</summary>
    private (string Whirlix, string Launcher) Look()
    {
        return (Describe(Whirlix), Describe(Shell));

        // Up and forward together fix the rotation; scale is not included. Hidden renderers count
        // too, and sorting the lines makes the order of the children irrelevant.
        static string Describe(Transform device) => string.Join('\n', device.Object.GetAllInChildren<Renderer>(includeInactive: true)
            .Select(static model => (model.Object, At: model.Transform))
            .Select(static model => $"{model.Object} {Round(model.At.Position)} {Round(model.At.Up)} {Round(model.At.Forward)}").Order());

        // A value such as -0.00003 prints as -0.0000 and would differ from 0.0000 in the text
        // alone, so the sign is dropped.
        static string Round(Vector3 value) =>
            string.Create(CultureInfo.InvariantCulture, $"{value.X:0.0000} {value.Y:0.0000} {value.Z:0.0000}").Replace("-0.0000", "0.0000");
    }

    private string TakeCourse()
    {
        // Steps that began in the same frame are joined by a plus in alphabetical order, and later
        // frames follow after a comma. The record is cleared at the end, so the next call tells
        // only what was played since.
        var course = from step in steps
                     from frame in step.Frames
                     group step.Kind.ToString() by frame into together
                     orderby together.Key
                     select string.Join(" + ", together.Order(StringComparer.Ordinal));
        var told = string.Join(", ", course);
        steps.ForEach(step => step.Frames.Clear());
        return told;
    }

    /// <summary>
    /// Records the upgrade and the frame in which it was started, then runs Play. The record comes
    /// first, so a step that throws or never ends is still counted.
    /// </summary>
    private sealed class Probe : UpgradeFeedbackStep
    {
        private readonly GameWorld world;

        /// <summary>
        /// The default delay of 0.03 seconds makes a step last beyond its own frame, so steps that
        /// wait for each other land in different frames and can be told from those that start
        /// together.
        /// </summary>
        public Probe(UpgradeFeedbackStepKind kind, GameWorld world) : base(kind) =>
            (this.world, Play) = (world, cancellation => world.Tasks.Delay(0.03, ClockKind.Game, cancellation));

        public Func<CancellationToken, Task> Play { get; set; }

        public List<UpgradePresentationContext> Played { get; } = [];

        public List<long> Frames { get; } = [];

        public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
        {
            Played.Add(upgrade);
            Frames.Add(world.Clock.FrameCount);
            return Play(cancellation);
        }
    }
}
