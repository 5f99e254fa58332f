/*
 * Starts a sound loop and a vibration loop when constructed and stops both in Dispose, so a using
 * scope decides how long they last.
 */
using QL.Haptic;
using QL.Sound;

namespace UI.Screens.Rewards;

/// <summary>Coins are heard and felt while they are counted.</summary>
public sealed class LevelEndFeedback : IDisposable
{
    private readonly ISoundLoopHandle? sound = SoundService.StartLoop(SoundPresetId.LevelEndMoney);
    private readonly IHapticLoopHandle? vibration = HapticService.StartContinuousPreset(HapticPresetId.LevelEndMoneyContinuous);

    public void Dispose()
    {
        sound?.Stop();
        vibration?.Stop();
    }
}
