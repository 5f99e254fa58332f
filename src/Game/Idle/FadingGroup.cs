using Engine.Motion;
using Engine.UI;

namespace Game.Idle;

/// <summary>A part of a screen that comes and goes as a whole. While it is away it rests.</summary>
public sealed class FadingGroup : UiComponent
{
    private Tween? fade;

    /// <summary>Asked for before the group wakes, too.</summary>
    private CanvasGroup Group => field ??= Object.GetOrAdd<CanvasGroup>();

    /// <summary>Takes touches at once, so that none falls through a button that is still pale.</summary>
    public void Show(float seconds = 0)
    {
        fade?.Kill();
        if (seconds <= 0)
            Group.Alpha = 1;
        else if (!Object.IsActiveSelf)
            Group.Alpha = 0;

        Object.IsActiveSelf = Group.BlocksPointer = true;
        if (seconds > 0)
            fade = Group.FadeTo(1, seconds).WithEase(Ease.InOutCubic).Unscaled();
    }

    public void Hide(float seconds = 0)
    {
        fade?.Kill();
        Group.BlocksPointer = false;
        if (seconds > 0 && Object.IsActive)
            fade = Group.FadeTo(0, seconds).Unscaled().OnComplete(Rest);
        else
            Rest();
    }

    private void Rest() => Object.IsActiveSelf = false;
}
