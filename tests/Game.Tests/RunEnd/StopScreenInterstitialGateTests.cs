/*
 * Tests the gate for adverts after a run: closed on the first level, opened by TryUnlock once the
 * second is reached, and closed when its saved value can't be read.
 */
using Engine.Preferences;
using Game.RunEnd;
using Scriptables;

namespace Game.Tests.RunEnd;

public sealed class StopScreenInterstitialGateTests
{
    [Fact]
    public void Adverts_after_runs_begin_with_the_second_level_and_stay()
    {
        using var game = new TestScreens();
        var gate = TestGame.Service<StopScreenInterstitialGate>();
        var levels = TestGame.Service<ISpinnerFunnelService>();
        gate.TryUnlock();
        Assert.False(gate.IsUnlocked);

        levels.AdvanceFunnelLevel();
        gate.TryUnlock();
        // Back on the first level another try must not close the gate again.
        levels.RetreatFunnelLevel();
        gate.TryUnlock();
        Assert.True(gate.IsUnlocked);
    }

    [Fact]
    public void Damaged_progress_keeps_nobody_on_a_result()
    {
        using var game = new TestScreens();
        // Announced before the value is read, since reading it reports the error.
        game.Errors.Expect("'StopScreenInterstitialUnlocked' can't be read");
        game.World.Get<PreferenceStore>().SetString("StopScreenInterstitialUnlocked", "{");

        Assert.False(TestGame.Service<StopScreenInterstitialGate>().IsUnlocked);
    }
}
