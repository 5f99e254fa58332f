/*
 * Plays device upgrades in the launcher world and checks that a device is whole again however the
 * scene ends: by itself, by cancellation or by a new set of parts. Prepare dresses a device for
 * the level before the upgrade, and Begin starts the scene and hands back its task while it still
 * runs. The tests then move the world on by frames, look at the parts on the way and wait for the
 * task. AssertRests holds the common rule for a device at rest.
 */
using System.Numerics;
using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Game.Core;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;

namespace Game.Tests.Upgrades;

/// <summary>Parts that change in full view, on the real devices.</summary>
public sealed class BloomTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly SettingsStore settings;

    /// <summary>
    /// The bloom without its idle floating and trembling, so that heights can be compared exactly
    /// while the device stands open.
    /// </summary>
    private SpinnerBloomPresentationSettings StillBloom =>
        settings.Get<UpgradePresentationCatalogSO>().SpinnerBloom! with { IdleFloatAmplitude = 0, IdleTrembleShakeStrength = 0 };

    public BloomTests() => settings = launcher.World.Get<SettingsStore>();

    public void Dispose() => launcher.Dispose();

    [Theory]
    [InlineData("Spinner1", 5)]
    [InlineData("Spinner3", 5)]
    [InlineData("Launcher2", 5)]
    [InlineData("Launcher3", 5)]
    public void However_a_part_comes_the_device_is_ready_from_that_moment_on(string profile, int upgrade)
    {
        // A fixed seed stops the scene at the same frames in each run of the test.
        var random = new Random(upgrade);
        // The first run goes to its end and gives the length, from which the twelve others draw a
        // frame to stop at. That may be 0, which cancels before any frame has run.
        var whole = Show(profile, upgrade, stopAfter: int.MaxValue);
        Assert.InRange(whole, 70, 120);
        for (var i = 0; i < 12; i++)
            Show(profile, upgrade, stopAfter: random.Next(whole));
    }

    /// <summary>So does a level that comes only when the first upgrade for it is on show.</summary>
    [Theory]
    [InlineData("Spinner1", "Spinner3")]
    [InlineData("Launcher2", "Launcher3")]
    public void Whoever_dresses_a_device_anew_ends_its_scene_at_any_moment(string profile, string next)
    {
        // Twelve starts, at 0 to 66 frames, so that the change falls into different stages of the
        // scene.
        for (var frames = 0; frames < 70; frames += 6)
        {
            var (upgrade, shell) = Prepare(profile, 5);
            var playing = Begin(upgrade, settings.Get<UpgradePresentationCatalogSO>(), default);
            launcher.Frames(frames);

            // Other parts are put on while the scene still moves the old ones. The new ones must
            // be at rest at once, before another frame.
            launcher.World.Run(() => shell.Apply(PartsOf(next), 10));
            AssertRests(shell);
            launcher.Frames(2);

            // The task may end normally or as cancelled, but not with an error.
            Assert.True(playing.IsCompleted && !playing.IsFaulted, $"After {frames} frames: {playing.Status} {playing.Exception}");
        }
    }

    /// <summary>Any of them may leave to the side.</summary>
    [Theory]
    [InlineData("Spinner1")]
    [InlineData("Spinner8")]
    public void An_open_whirlix_keeps_its_parts_in_order_and_clear_of_each_other(string profile)
    {
        var (upgrade, shell) = Prepare(profile, 10);
        // Several rows can name the same slot for different levels, and a slot may have no part
        // yet, hence the distinct and filled ones only.
        var slots = upgrade.Profile.Slots.Select(row => row.Slot).Distinct().Where(slot => shell.FindPart(slot) is not null).ToList();
        // The order from bottom to top is taken before the scene begins, as the measure for the
        // opened device.
        var closed = slots.OrderBy(slot => shell.FindPart(slot)!.Position.Y).ToList();
        var playing = Begin(upgrade, new UpgradePresentationCatalogSO { SpinnerBloom = StillBloom }, default);

        launcher.Frames(40);

        var open = slots.OrderBy(slot => shell.FindPart(slot)!.Position.Y).ToList();
        Assert.Equal(closed, open);
        // Each part is compared with the next one above it: the top of the lower must lie below
        // the bottom of the upper.
        Assert.All(open.Zip(open.Skip(1)), pair => Assert.True(BoundsOf(pair.First).Max.Y < BoundsOf(pair.Second).Min.Y, $"{pair} touch."));
        launcher.FramesUntil(() => playing.IsCompleted);

        // Looks the part up anew and joins the bounds of its meshes, as the scene may have
        // exchanged it since the list was made.
        Bounds BoundsOf(string slot) => shell.FindPart(slot)!.Object.GetAllInChildren<MeshRenderer>()
            .Aggregate(Bounds.Empty, static (bounds, renderer) => bounds.Include(renderer.Bounds));
    }

    [Theory]
    [InlineData("Spinner1")]
    [InlineData("Launcher3")]
    public void A_device_without_time_to_rise_and_open_stays_as_it_is(string profile)
    {
        var catalog = settings.Get<UpgradePresentationCatalogSO>();
        var (upgrade, shell) = Prepare(profile, 5);
        var parts = shell.Profile!.Slots.Select(row => shell.FindPart(row.Slot)).OfType<Transform>().ToList();
        // Both blooms get zero times, since the profile decides which of the two is played.
        var playing = Begin(
            upgrade,
            catalog with
            {
                SpinnerBloom = catalog.SpinnerBloom! with { IntroLiftDuration = 0, OpenDuration = 0 },
                LauncherBloom = catalog.LauncherBloom! with { IntroLiftDuration = 0, OpenDuration = 0 },
            },
            default);

        launcher.Frames(6);

        // With no time to lift or open, neither the parts nor the pivot of the whole device may
        // have moved.
        Assert.All(parts.Append(upgrade.FeedbackTarget!), static part => Assert.Equal(Vector3.Zero, part.LocalPosition));
        launcher.FramesUntil(() => playing.IsCompleted);
    }

    [Fact]
    public void A_new_part_may_also_float_above_all_others_which_stay_where_they_are()
    {
        var (upgrade, shell) = Prepare("Spinner1", 5);
        // In this mode the new part goes above the stack instead of the stack making room for it.
        var bloom = StillBloom with { InstallStackMode = SpinnerBloomInstallStackMode.Fixed };
        var playing = Begin(upgrade, new UpgradePresentationCatalogSO { SpinnerBloom = bloom }, default);
        launcher.FramesUntil(() => shell.FindPart("Blades") is not null);
        // The height is read when the new blades appear, with the device already open.
        var knob = shell.FindPart("BitChip")!.Position.Y;

        launcher.Frames(20);

        Assert.Equal(knob, shell.FindPart("BitChip")!.Position.Y, 1e-3f);
        // The blades float one full spread above the chip, which has not moved in the meantime.
        Assert.Equal(knob + bloom.VerticalSpread, shell.FindPart("Blades")!.Position.Y, 1e-2f);
        launcher.FramesUntil(() => playing.IsCompleted);
    }

    /// <summary>All four wheels are one model with its middle in the launcher.</summary>
    [Fact]
    public void Wheels_grow_at_the_sides_of_the_launcher()
    {
        var playing = Begin(Prepare("Launcher3", 10).Upgrade, settings.Get<UpgradePresentationCatalogSO>(), default);
        var shell = UpgradeableShellVisuals.Find(launcher.World, UpgradeableDeviceKind.Launcher)!;
        // Waits for the first frame in which the wheels have any height.
        launcher.FramesUntil(() => shell.FindPart("Bot") is { LocalScale.Y: > 0 });

        // They grow in height while their width is full from the start. Scaled in width too, the
        // single model would draw the wheels in towards its middle, inside the launcher.
        Assert.Equal((1, true), (shell.FindPart("Bot")!.LocalScale.X, shell.FindPart("Bot")!.LocalScale.Y < 0.5f));
        launcher.FramesUntil(() => playing.IsCompleted);
    }

    [Fact]
    public void The_light_around_a_new_part_does_not_hang_in_the_air_of_the_next_level()
    {
        var bursts = launcher.World.FindFirst<MilestoneParticleSpawner>()!.Object.GetAllInChildren<ParticleSystem>()
            .Where(system => system.Object.Name is "Flash" or "Streaks" or "Leaves").ToList();
        var playing = Begin(Prepare("Launcher2", 5).Upgrade, settings.Get<UpgradePresentationCatalogSO>(), default);
        // The three bursts must all have live particles first, or the check for none afterwards
        // would prove nothing.
        launcher.FramesUntil(() => bursts.Count(system => system.Count > 0) == 3);

        // No frame runs between this event and the check, so the particles must go at once and not
        // fade out by age.
        launcher.World.Run(static () => GameEvents.ReloadLevelData.Raise());

        Assert.All(bursts, static system => Assert.Equal(0, system.Count));
        launcher.FramesUntil(() => playing.IsCompleted);
    }

    /// <summary>A sled gives way to another, and the rockets go.</summary>
    [Fact]
    public void Without_a_bloom_old_parts_shrink_in_turn_and_new_ones_slide_in()
    {
        // Two exchanges at level 5: the new sled sits in another slot and replaces the old one
        // through their common group, while the rockets' slot gets a part whose model does not
        // exist.
        var profile = new UpgradeablePartsProfileSO
        {
            DeviceKind = UpgradeableDeviceKind.Launcher,
            Slots =
            [
                Row("Pin", "Red_Sled", 0, "sled"), Row("Rear", "Twin_Rockets", 0, "gone"), Row("Pin1", "Racing_Sled", 5, "sled"),
                Row("Rear", "Missing", 5, "gone"),
            ],
        };
        // The missing model is reported as an error, which has to be announced here.
        launcher.Errors.Expect("'launcher/Launcher_Missing' can't be fitted");
        var (upgrade, shell) = Prepare(profile, 5);

        // Without settings for a launcher bloom, the plain exchange is played.
        var playing = Begin(upgrade, new UpgradePresentationCatalogSO { LauncherBloom = null }, default);
        launcher.Frames(6);
        // The sled is already changing its size while the rockets still have theirs: the old parts
        // go one after the other. The limit above 1 leaves room for a short swelling.
        Assert.InRange(shell.FindPart("Pin")!.LocalScale.X, 0.01f, 1.2f);
        Assert.Equal(Vector3.One, shell.FindPart("Rear")!.LocalScale);
        launcher.FramesUntil(() => shell.FindPart("Pin1") is not null);
        // By the time the new sled is there both old parts are gone, and the rear slot stays empty
        // as its new part could not be fitted.
        Assert.Equal((null, null), (shell.FindPart("Pin"), shell.FindPart("Rear")));
        // The new sled starts away from its place and slides to it.
        Assert.NotEqual(Vector3.Zero, shell.FindPart("Pin1")!.LocalPosition);
        launcher.FramesUntil(() => playing.IsCompleted);

        AssertRests(shell);
    }

    private static UpgradeablePartSlotEntry Row(string slot, string part, int level, string group) =>
        new() { Slot = slot, Part = "launcher/Launcher_" + part, UnlockLevel = level, ExclusiveGroup = group };

    /// <summary>
    /// At rest, each fitted part has no offset, turn or scale of its own, no LOD group is held at
    /// its finest level, and the pivot of the device is back at zero. Empty slots are passed over.
    /// </summary>
    private static void AssertRests(UpgradeableShellVisuals shell)
    {
        var parts = shell.Profile!.Slots.Select(row => shell.FindPart(row.Slot)).OfType<Transform>().ToList();
        // A check over an empty list would pass, so there has to be at least one part.
        Assert.NotEmpty(parts);
        Assert.All(parts, part => Assert.Equal(
            (Vector3.Zero, Quaternion.Identity, Vector3.One), (part.LocalPosition, part.LocalRotation, part.LocalScale)));
        Assert.DoesNotContain(shell.Object.GetAllInChildren<LodGroup>(includeInactive: true), static group => group.HoldsFinest);
        var pivot = UpgradePresentationContext.FeedbackTargetOf(shell.DeviceKind, shell.World)!;
        Assert.Equal((Vector3.Zero, Quaternion.Identity), (pivot.LocalPosition, pivot.LocalRotation));
    }

    /// <summary>Plays one upgrade, to its end or until it is stopped.</summary>
    /// <returns>The frames that it took.</returns>
    private int Show(string profile, int upgradeLevel, int stopAfter)
    {
        var (upgrade, shell) = Prepare(profile, upgradeLevel);
        using var stop = new CancellationTokenSource();
        var playing = Begin(upgrade, settings.Get<UpgradePresentationCatalogSO>(), stop.Token);
        var frames = 0;
        // Goes frame by frame, so that the count is the length of the scene or the frame at which
        // it is stopped.
        for (; !playing.IsCompleted && frames < stopAfter; frames++)
            launcher.Frames();

        // After a scene that has ended by itself this changes nothing; otherwise it cancels in the
        // middle.
        launcher.World.Run(stop.Cancel);
        AssertReady();
        // The second look, 40 frames on, finds movements that were left running and would pull the
        // parts away again.
        launcher.Frames(40);
        AssertReady();
        Assert.True(playing.IsCompleted);
        return frames;

        void AssertReady()
        {
            AssertRests(shell);
            // The launcher must also have exactly one band out, in whatever stage the scene was
            // stopped.
            Assert.Equal(1, launcher.Shell.PullMechanism!.BandsOut);
        }
    }

    private UpgradeablePartsProfileSO PartsOf(string profile) =>
        settings.Get<UpgradeablePartsProfileSO>($"WhirlixSettings/{profile}_UpgradeableParts");

    private (UpgradePresentationContext Upgrade, UpgradeableShellVisuals Shell) Prepare(string profile, int upgrade) =>
        Prepare(PartsOf(profile), upgrade);

    private (UpgradePresentationContext Upgrade, UpgradeableShellVisuals Shell) Prepare(UpgradeablePartsProfileSO profile, int upgrade)
    {
        var shell = UpgradeableShellVisuals.Find(launcher.World, profile.DeviceKind)!;
        // The device wears the level before the upgrade, so that the parts which come with it are
        // still missing when the scene begins.
        shell.Apply(profile, upgrade - 1);
        launcher.Frames();
        return (new UpgradePresentationContext(profile.DeviceKind, upgrade - 1, upgrade, profile, shell), shell);
    }

    /// <summary>
    /// Starts the scene inside the world and returns its task without waiting, for the caller has
    /// to run the frames. A failure before the first wait shows up here already, with its exception
    /// as the message.
    /// </summary>
    private Task Begin(UpgradePresentationContext upgrade, UpgradePresentationCatalogSO catalog, CancellationToken cancellation)
    {
        var playing = Task.CompletedTask;
        launcher.World.Run(() =>
            playing = new MilestonePartApplier(launcher.World, launcher.Stats, catalog).ApplyMilestoneAsync(upgrade, cancellation));
        Assert.False(playing.IsFaulted, playing.Exception?.ToString());
        return playing;
    }
}
