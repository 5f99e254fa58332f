/*
 * Plays a launch from mounting to giving up and checks which sounds are started and which loop. A
 * recording player takes the place of the real one in SoundService, which is static, so Dispose
 * has to clear it again for other tests. Played keeps growing over the test, hence the expected
 * lists do as well.
 */
using System.Numerics;
using Game.Tests.Audio;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Tests.Presentation;

public sealed class LaunchFeedbackTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly PlayedSounds sounds = new();

    public LaunchFeedbackTests() => SoundService.Player = sounds;

    public void Dispose()
    {
        SoundService.Player = null;
        launcher.Dispose();
    }

    [Fact]
    public void One_hears_the_whirlix_take_its_seat_the_bands_while_they_move_and_the_throw()
    {
        launcher.Launcher.RequestUpgradePhase();
        Assert.Empty(sounds.Played);
        launcher.Launcher.RequestAttachedPhase();
        Assert.Equal([SoundPresetId.LauncherMount], Heard());

        launcher.Press().Drag(new Vector2(0, -200), seconds: 0.1f);
        Assert.Equal([SoundPresetId.LaunchPullStretch], sounds.Loops);
        // The finger stays down but no longer moves, and that alone must end the loop.
        launcher.Frames(30);
        Assert.Empty(sounds.Loops);

        launcher.Release();
        // Letting go makes no sound by itself; the throw is heard once the whirlix spins.
        Assert.Equal([SoundPresetId.LauncherMount], Heard());
        launcher.FramesUntil(() => launcher.Whirlix.IsSpinning);
        Assert.Equal([SoundPresetId.LauncherMount, SoundPresetId.LaunchThrow], Heard());

        launcher.Launcher.GiveUpRun();
        Assert.Equal(WhirlixPhase.Upgrade, launcher.Whirlix.Phase);
        Assert.Equal(2, sounds.Played.Count);
    }

    private IEnumerable<SoundPresetId> Heard() => sounds.Played.Select(static sound => sound.Preset);
}
