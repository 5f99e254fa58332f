using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.Idle;

/// <summary>A part of a screen that comes and goes as a whole. While it is away it rests, unless it is asked to stay awake.</summary>
public sealed class FadingGroup : UiComponent
{
    private Tween? fade;

    /// <summary>Asked for before the group wakes, too.</summary>
    private CanvasGroup Group => field ??= Object.GetOrAdd<CanvasGroup>();

    private IdleScreenSettings Settings => field ??= World.Settings<IdleScreenSettings>();

    /// <summary>Takes touches at once, so that none falls through a button that is still pale.</summary>
    public void Show(float seconds = 0)
    {
        fade?.Kill();
        // What has only faded comes in like all others.
        if (Group.Alpha == 0)
            Object.IsActiveSelf = false;

        if (seconds <= 0)
            Group.Alpha = 1;
        else if (!Object.IsActiveSelf)
            Group.Alpha = 0;

        Object.IsActiveSelf = Group.BlocksPointer = true;
        if (seconds > 0)
            fade = Group.FadeTo(1, seconds).WithEase(Settings.StateFadeEase).Unscaled();
    }

    /// <param name="staysAwake">For what is pressed there all the same; see <see cref="CanvasGroup.KeepsPointer"/>.</param>
    public void Hide(float seconds = 0, bool staysAwake = false)
    {
        fade?.Kill();
        Group.BlocksPointer = false;
        if ((seconds <= 0 && !staysAwake) || !Object.IsActive)
        {
            Rest();
            return;
        }

        fade = Group.FadeTo(0, seconds).WithEase(Settings.IngameRunEndFadeEase).Unscaled();
        if (!staysAwake)
            fade.OnComplete(Rest);
    }

    private void Rest() => Object.IsActiveSelf = false;
}
