using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets an element pop in and shrink away. Each call takes over from wherever the last one has got.</summary>
public sealed class PopScaleVisibilityAnimator : UiComponent
{
    private Vector3? ownScale;
    private Tween? tween;

    /// <summary>It is shrinking, and will be switched off.</summary>
    public bool IsHiding { get; private set; }

    /// <summary>At which it comes and goes.</summary>
    public Vector3 HiddenScaleVector => OwnScale * Motion.HiddenScale;

    private PopMotion Motion => field ??= World.Settings<InterfaceMotionSettings>().Pops;

    /// <summary>Only before its first change is the element's scale its own.</summary>
    private Vector3 OwnScale => ownScale ??= Transform.LocalScale;

    /// <param name="onComplete">Called at once where nobody sees it, since something above is switched off.</param>
    public void Show(Action? onComplete = null)
    {
        TakeOver();
        if (!Object.IsActiveSelf)
            Transform.LocalScale = HiddenScaleVector;

        Object.IsActiveSelf = true;
        if (Object.IsActive)
        {
            tween = ScaleTo(OwnScale, Motion.ShowDuration, onComplete).WithEase(Ease.OutBack, Motion.ShowOvershoot);
            return;
        }

        ShowImmediate();
        onComplete?.Invoke();
    }

    /// <inheritdoc cref="Show"/>
    public void Hide(Action? onComplete = null)
    {
        TakeOver();
        IsHiding = Object.IsActive;
        if (IsHiding)
        {
            tween = ScaleTo(HiddenScaleVector, Motion.HideDuration, () => Finish(onComplete)).WithEase(Ease.InBack);
            return;
        }

        Finish(onComplete);
    }

    public void ShowImmediate() => Place(isShown: true);

    public void HideImmediate() => Place(isShown: false);

    protected override void OnDisabled()
    {
        TakeOver();
        Transform.LocalScale = OwnScale;
    }

    private void TakeOver()
    {
        tween?.Kill();
        IsHiding = false;
    }

    /// <summary>What is hidden keeps its own scale, for those who measure it.</summary>
    private void Place(bool isShown)
    {
        TakeOver();
        Transform.LocalScale = OwnScale;
        Object.IsActiveSelf = isShown;
    }

    private void Finish(Action? onComplete)
    {
        HideImmediate();
        onComplete?.Invoke();
    }

    private Tween ScaleTo(Vector3 scale, float seconds, Action? onComplete) =>
        Transform.ScaleTo(scale, seconds).Unscaled().LinkedTo(Object).OnComplete(() => onComplete?.Invoke());
}
