using UI.Screens.IdleScreen;

namespace QL.Sound;

/// <summary>Lets the wind blow round the launcher until the whirlix is off. Not yet while the screen is made behind the loading screen.</summary>
public sealed class IdleWindSoundBridge : Component, IFrameUpdate
{
    private IdleScreenController screen = null!;
    private ISoundLoopHandle? loop;

    public void FrameUpdate()
    {
        if (!screen.IsIdleOrLaunch)
            SoundLoopSlots.ReleaseLoop(ref loop);
        else if (SoundService.MusicEnabled && GameEvents.CurrentScreen == ScreenType.Idle)
            SoundLoopSlots.EnsureLoop(SoundPresetId.IdleWind, ref loop);
    }

    protected override void OnCreated() => screen = Object.Require<IdleScreenController>();

    protected override void OnDisabled() => SoundLoopSlots.ReleaseLoop(ref loop);
}
