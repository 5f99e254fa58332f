using Kestrun.Whirlix;

namespace QL.Sound;

/// <summary>Lets a boost be heard as long as it lasts.</summary>
public sealed class PlayerBoostSoundBridge : Component, IFrameUpdate
{
    private const float FadeSeconds = 0.25f;

    private WhirlixController whirlix = null!;
    private FadingLoop? loop;

    public void FrameUpdate() => loop?.Update(
        whirlix.Boost.IsBoostActive && whirlix.IsSpinning && World.Clock.TimeScale > 0, SoundService.SoundEffectsVolume, FadeSeconds);

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        loop = FadingLoop.Add(Object, SoundPresetId.BoosterContinuous);
    }
}
