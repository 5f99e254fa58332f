/*
 * Fades a panel out while the pointer is held and back in when it is released, and pulses it while
 * it is enabled. FrameUpdate compares the pointer with isHidden and calls Show on a difference
 * alone, so one press or release starts one fade.
 */
using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>Hints at what to do with the launcher, the one thing that calls all the time. It makes way while the player presses.</summary>
public sealed class TapToStartPanel : UiComponent, IFrameUpdate
{
    private PlayerInput input = null!;
    private CanvasGroup group = null!;
    private Tween? fade;
    private Tween? beat;
    private bool isHidden;

    private IdleScreenSettings Settings => field ??= World.Settings<IdleScreenSettings>();

    public void FrameUpdate()
    {
        // Turns the present state round: held while isHidden is false gives Show(false), released
        // while it is true gives Show(true).
        if (input.Pointer.IsHeld != isHidden)
            Show(isHidden);
    }

    protected override void OnCreated() => (input, group) = (World.Get<PlayerInput>(), Object.GetOrAdd<CanvasGroup>());

    protected override void OnEnabled()
    {
        Show(true);
        beat = Transform.Pulse(Settings.TapToStartBeatScale, Settings.TapToStartBeatDuration);
    }

    protected override void OnDisabled()
    {
        fade?.Kill();
        beat?.Kill();
        // Disabling can catch the pulse in mid-beat.
        Transform.LocalScale = Vector3.One;
    }

    private void Show(bool isShown)
    {
        isHidden = !isShown;
        fade?.Kill();
        fade = group.FadeTo(isShown ? 1 : 0, Settings.TapToStartFadeDuration).WithEase(Settings.TapToStartFadeEase).Unscaled();
    }
}
