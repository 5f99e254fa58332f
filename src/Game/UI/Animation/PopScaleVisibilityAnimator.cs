using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets an element pop in and shrink away. Each call takes over from wherever the last one has got.</summary>
public sealed class PopScaleVisibilityAnimator : UiComponent
{
    private const float ShowSeconds = 0.28f;
    private const float HideSeconds = 0.18f;

    private Tween? tween;

    /// <summary>It is shrinking, and will be switched off.</summary>
    public bool IsHiding { get; private set; }

    public void Show(Action? onComplete = null)
    {
        tween?.Kill();
        IsHiding = false;
        if (!Object.IsActiveSelf)
            Transform.LocalScale = Vector3.Zero;

        Object.IsActiveSelf = true;
        tween = Transform.ScaleTo(1, ShowSeconds).WithEase(Ease.OutBack).Unscaled().OnComplete(() => onComplete?.Invoke());
    }

    public void Hide(Action? onComplete = null)
    {
        tween?.Kill();
        IsHiding = Object.IsActive;
        if (IsHiding)
            tween = Transform.ScaleTo(0, HideSeconds).WithEase(Ease.InBack).Unscaled().OnComplete(() => Finish(onComplete));
        else
            Finish(onComplete);
    }

    protected override void OnDisabled()
    {
        tween?.Kill();
        IsHiding = false;
        Transform.LocalScale = Vector3.One;
    }

    private void Finish(Action? onComplete)
    {
        Object.IsActiveSelf = false;
        onComplete?.Invoke();
    }
}
