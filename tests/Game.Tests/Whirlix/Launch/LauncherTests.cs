/*
 * Checks the way from pointer or key input through pull, charge and throw to the launched whirlix,
 * and back to the sled. TestLauncher plays the input and runs frames; the tests then read phase,
 * charge and velocity. A throw takes some frames after the release, hence the waits for IsSpinning
 * before a speed is read. Several tests change the handling through ReadAnew before they pull.
 */
using System.Globalization;
using System.Numerics;
using Engine.Input;
using Game.Core;
using Game.Economy;
using Game.RunEnd;
using Game.Tests.Economy;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Tests.Whirlix.Launch;

/// <summary>Without upgrade tables, a full pull has a power of 100 and throws with 32 m/s.</summary>
public sealed class LauncherTests
{
    private static readonly Vector2 FullPull = new(0, -200);

    /// <summary>
    /// The pull counts in relation to the window's height: 50 of 200 pixels give a quarter of 32,
    /// so 8, and 900 give no more than 200. In a window twice as high the same 200 pixels are half
    /// a pull, 16.
    /// </summary>
    [Theory]
    [InlineData(-50, 960, 8)]
    [InlineData(-200, 960, 32)]
    [InlineData(-900, 960, 32)]
    [InlineData(-200, 1920, 16)]
    public void The_pull_decides_the_speed_of_the_launch(float drag, int windowHeight, float speed)
    {
        using var launcher = new TestLauncher(windowHeight: windowHeight);

        launcher.Pull(new Vector2(0, drag)).FramesUntil(() => launcher.Whirlix.IsSpinning);
        launcher.Frames(2);

        // The two frames after the start may cost up to 3 % of the speed, but must never add any.
        Assert.InRange(launcher.Body.Velocity.Z, speed * 0.97f, speed);
        Assert.Equal(0, launcher.Body.Velocity.X, 1e-3);
    }

    /// <summary>
    /// None of these is a pull: the first goes the wrong way, the second is too short and the third
    /// goes only sideways.
    /// </summary>
    [Theory]
    [InlineData(0, 150)]
    [InlineData(0, -20)]
    [InlineData(300, 0)]
    public void Without_a_real_pull_the_whirlix_stays_on_its_sled(float right, float up)
    {
        using var launcher = new TestLauncher();
        var at = launcher.Body.Position;

        launcher.Pull(new Vector2(right, up)).Frames(60);

        Assert.True(launcher.Whirlix.IsAttached);
        Assert.Equal(0, launcher.Launcher.ChargePercent);
        Assert.Equal(0, Vector3.Distance(at, launcher.Body.Position), 1e-3);
    }

    [Fact]
    public void A_key_pulls_while_it_is_held_and_arrows_aim()
    {
        using var launcher = new TestLauncher();

        // 24 frames charge about half. The 60 further ones below fill it up, so the launch comes
        // close to 32.
        launcher.Key(Key.Space, true).Key(Key.Right, true).Frames(24);
        Assert.True(launcher.Launcher.IsPulling);
        Assert.InRange(launcher.Launcher.ChargePercent, 45, 55);

        // The arrow is let go long before the launch, so the aim has to stay where it was turned.
        // Unlike a drag, the right arrow aims to the right, towards positive X.
        launcher.Key(Key.Right, false).Frames(60).Key(Key.Space, false).FramesUntil(() => launcher.Whirlix.IsSpinning);
        launcher.Frames(2);

        Assert.InRange(launcher.Body.Velocity.Length(), 31, 32);
        Assert.InRange(launcher.Body.Velocity.X, 5, 15);
    }

    /// <summary>
    /// The first tap lasts 12 frames, 0.2 s. In the second, press and release come without a frame
    /// between them, at a rate where a single frame lasts 0.2 s.
    /// </summary>
    [Theory]
    [InlineData(60, 12)]
    [InlineData(5, 0)]
    public void A_tap_on_a_key_launches_nothing(int frameRate, int frames)
    {
        using var launcher = new TestLauncher(frameRate: frameRate);

        launcher.Key(Key.Enter, true).Frames(frames).Key(Key.Enter, false).Frames(frameRate);

        Assert.True(launcher.Whirlix.IsAttached);
        Assert.Equal(0, launcher.Launcher.ChargePercent);
    }

    /// <summary>
    /// With both limits at 0 the settings no longer stop anything, so a press without a drag has to
    /// be told from a pull in another way.
    /// </summary>
    [Fact]
    public void A_click_launches_nothing_even_without_limits()
    {
        using var launcher = new TestLauncher();
        launcher.ReadAnew("WhirlixSettings/LauncherHandling", """{ "minLaunchPullChargePercent": 0, "minLaunchPullDistance": 0 }""");

        launcher.Press().Frames(5).Release().Frames(60);

        Assert.True(launcher.Whirlix.IsAttached);
    }

    [Theory]
    [InlineData("minLaunchPullChargePercent", 100)]
    [InlineData("minKeyLaunchCharge", 30)]
    [InlineData("maxPullDistance", 0.3)]
    public void A_limit_that_no_pull_could_pass_is_refused(string field, double value)
    {
        using var launcher = new TestLauncher();
        // The invariant culture keeps 0.3 valid JSON where the system writes a decimal comma.
        launcher.ReadAnew("WhirlixSettings/LauncherHandling", $$"""{ "{{field}}": {{value.ToString(CultureInfo.InvariantCulture)}} }""");

        launcher.Key(Key.Space, down: true).Frames(90).Key(Key.Space, down: false);

        // This wait is the check itself: it ends only if the key still launches, which it couldn't
        // do if the limit had been taken over.
        launcher.FramesUntil(() => launcher.Whirlix.IsSpinning);
    }

    [Fact]
    public void A_pull_that_the_system_takes_away_goes_back()
    {
        using var launcher = new TestLauncher();

        // Cancel comes in place of a release: a full pull must go back to a charge of 0 without a
        // throw.
        launcher.Press().Drag(new Vector2(0, -200)).Cancel().Frames(60);

        Assert.Equal((WhirlixPhase.Attached, false, 0), (launcher.Whirlix.Phase, launcher.Launcher.IsThrowing, launcher.Launcher.ChargePercent));
    }

    [Fact]
    public void Nobody_launches_from_under_a_popup()
    {
        using var launcher = new TestLauncher();

        launcher.Press().Drag(FullPull);
        // The popup opens after the pull and before the release, so it is the release that must be
        // ignored. CurrentPopup is shared state and is set back before the check.
        GameEvents.CurrentPopup = ScreenType.Settings;
        launcher.Release().Frames(60);
        GameEvents.CurrentPopup = ScreenType.None;

        Assert.Equal((WhirlixPhase.Attached, false), (launcher.Whirlix.Phase, launcher.Launcher.IsThrowing));
    }

    /// <summary>
    /// The slow and the quick drag have to give the same aim, even if the quick one spans very few
    /// frames. The aim turns by 12 degrees, less than the 26.6 of the drag itself.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.03f)]
    public void A_drag_to_the_right_aims_left_like_a_slingshot(float seconds)
    {
        using var launcher = new TestLauncher();

        launcher.Press().Drag(FullPull with { X = 100 }, seconds).Release().FramesUntil(() => launcher.Whirlix.IsSpinning);
        launcher.Frames(2);

        var velocity = launcher.Body.Velocity.Planar();
        Assert.Equal(-12, Vectors.SignedAngle(Vector3.UnitZ, velocity, Vector3.UnitY), 0.5);
    }

    [Fact]
    public void A_whirlix_that_does_not_turn_with_the_launcher_flies_where_that_aims_all_the_same()
    {
        using var launcher = new TestLauncher();
        launcher.ReadAnew("WhirlixSettings/LauncherHandling", """{ "alignCarYawToPullDirection": false }""");

        launcher.Press().Drag(new Vector2(100, -200));
        // The whirlix still looks straight ahead during the pull. Only the velocity after the
        // launch shows the 12 degrees.
        Assert.Equal(0, Vectors.SignedAngle(Vector3.UnitZ, launcher.Body.Object.Transform.Forward, Vector3.UnitY), 0.1);

        launcher.Release().FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(2);
        Assert.Equal(-12, Vectors.SignedAngle(Vector3.UnitZ, launcher.Body.Velocity.Planar(), Vector3.UnitY), 0.5);
    }

    [Fact]
    public void The_touch_that_ends_the_show_goes_on_as_a_pull()
    {
        using var launcher = new TestLauncher();
        launcher.Launcher.RequestUpgradePhase();
        launcher.Frames(30);

        // The drag takes just 0.05 s and starts while the show is on. The press that ends the show
        // must also begin the pull, or the charge wouldn't reach 100.
        launcher.Press().Drag(FullPull, seconds: 0.05f).Release().FramesUntil(() => launcher.Whirlix.IsSpinning);

        Assert.Equal(100, launcher.Launcher.ChargePercent);
    }

    [Fact]
    public void The_same_pull_gives_the_same_run()
    {
        using var launcher = new TestLauncher();
        var distances = new List<float>();
        for (var run = 0; run < 3; run++)
        {
            launcher.Pull(FullPull / 2).FramesUntil(() => launcher.Whirlix.Phase == WhirlixPhase.Stopped);
            // Read before the reset, while the result is still that of this run.
            distances.Add(LastRunResult.Current.Distance);
            launcher.Launcher.ResetAfterRun();
            launcher.Frames(30);
        }

        Assert.InRange(distances[0], 10, 100);
        // Compared without a tolerance: something left over from an earlier run, even a tiny
        // offset, would show here. The range above rules out runs that are equal because they went
        // nowhere.
        Assert.All(distances, distance => Assert.Equal(distances[0], distance));
    }

    [Fact]
    public void A_run_can_be_taken_back_in_the_middle()
    {
        using var launcher = new TestLauncher();
        var at = launcher.Body.Position;
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(30);

        // The reset comes 30 frames into the run, without a stop before it. Position and phase
        // must both be those from before the pull.
        launcher.Launcher.ResetAfterRun();
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(60);

        Assert.True(launcher.Whirlix.IsAttached);
        Assert.Equal(0, Vector3.Distance(at, launcher.Body.Position), 1e-3);
    }

    [Fact]
    public void Launches_stop_when_the_energy_is_used_up()
    {
        using var launcher = new TestLauncher();
        var energy = new Energy { Launches = 1 };
        launcher.Launcher.Energy = energy;

        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning);
        launcher.Launcher.ResetAfterRun();
        launcher.Launcher.RequestAttachedPhase();
        // The single launch is gone, so this pull leads to the upgrade phase and the energy screen
        // in place of a throw. Later, back on the sled, not even a pull begins.
        launcher.Pull(FullPull).Frames(60);

        Assert.Equal((WhirlixPhase.Upgrade, true), (launcher.Whirlix.Phase, energy.IsEnergyScreenPending));
        launcher.Launcher.RequestAttachedPhase();
        Assert.False(launcher.Press().Drag(FullPull).Launcher.IsPulling);
    }

    [Fact]
    public void A_run_is_paid_before_anybody_hears_of_its_end_and_only_once()
    {
        using var player = new TestWallet();
        using var launcher = new TestLauncher();
        var coins = new SoftCurrencyGrantService(new TestBoost(), player.Wallet);
        var paid = 0.0;
        GameEvents.AddMoney += amount => paid += amount;
        launcher.Whirlix.Services = new WhirlixServices
        {
            RunEnd = new RunEndRewardCoordinator(new GameSetttingsSO(), new LevelSettingsProvider(new LevelSettingsSO(), launcher.Stats), coins),
        };
        (double Paid, double Earned) atEnd = default;
        // Takes down, at the moment the stop is announced, what was paid and what the result says.
        // Other phases keep the earlier value.
        CurrentWhirlix.Instance.PhaseChanged += phase => atEnd = phase == WhirlixPhase.Stopped ? (paid, LastRunResult.Current.TotalGranted) : atEnd;

        launcher.Pull(FullPull / 2).FramesUntil(() => launcher.Whirlix.Phase == WhirlixPhase.Stopped);
        launcher.Build();

        Assert.True(atEnd.Paid > 0);
        // The first half shows that nothing was paid after the announcement, not even by the Build
        // above; the second that the payment equals the result's total.
        Assert.Equal((paid, paid), atEnd);
    }

    private sealed class Energy : ILaunchEnergy
    {
        public int Launches { get; set; }

        public bool IsEnergyScreenPending { get; private set; }

        /// <summary>
        /// Compares before it counts down: with 1 left the call succeeds and leaves 0, the next one
        /// fails.
        /// </summary>
        public bool TryConsumeLaunch() => Launches-- > 0;

        public void ShowEnergyScreenIfEmpty() => IsEnergyScreenPending = true;
    }
}
