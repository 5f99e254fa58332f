using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>A hand that takes hold and pulls down, again and again, until the player pulls.</summary>
public sealed class LaunchHand : UiComponent, ILateUpdate
{
    private const float FirstWaitSeconds = 0.75f;
    private const float FadeSeconds = 0.25f;
    private const float OpenSeconds = 0.6f;
    private const float PullSeconds = 0.8f;
    private const float PauseSeconds = 0.15f;
    private const float Size = 270;
    private const float AreaHeight = 440;
    private const float Way = AreaHeight - Size;

    private static readonly Sprite Open = Parts.Picture("hand-open", shadow: 7);
    private static readonly Sprite Closed = Parts.Picture("hand-closed", shadow: 7);

    private CanvasGroup group = null!;
    private Image hand = null!;
    private float top;
    private Tween? motion;
    private WhirlixLauncherController? launcher;
    private bool isPulled;

    public static LaunchHand Add(UiRect parent)
    {
        var area = parent.AddImage("Launch hand", new BoxSprite(Theme.Ink with { A = 0.1f }, Theme.Ink with { A = 0.42f }, radius: 75)).Rect;
        area.At(465, 1400, 150, AreaHeight);
        for (var i = 0; i < 3; i++)
        {
            var arrow = area.AddIcon("arrow-left", shadow: 3);
            arrow.Rect.Around(75, 62 + (i * 62), 84, 84);
            (arrow.Alpha, arrow.Transform.LocalRotation) = (0.45f + (0.25f * i), Rotations.FromEuler(0, 0, 90));
        }

        var hand = area.AddImage("Hand", Open);
        hand.Rect.Around(87, 146, Size, Size);
        return area.Object.Add(new LaunchHand { group = area.Object.Add<CanvasGroup>(), hand = hand, top = hand.Rect.AnchoredPosition.Y });
    }

    public void LateUpdate()
    {
        var isPulledNow = launcher is { IsPulling: true } or { IsThrowing: true };
        if (isPulledNow == isPulled)
            return;

        isPulled = isPulledNow;
        if (isPulled)
            Leave();
        else
            Play(waitSeconds: 0);
    }

    protected override void OnEnabled()
    {
        launcher = World.FindFirst<WhirlixLauncherController>();
        isPulled = false;
        Play(FirstWaitSeconds);
    }

    protected override void OnDisabled() => motion?.Kill();

    private void Play(float waitSeconds)
    {
        motion?.Kill();
        group.Alpha = 0;
        hand.Rect.AnchoredPosition = hand.Rect.AnchoredPosition with { Y = top };
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).WithDelay(waitSeconds).Forever()
            .AppendCall(() => hand.Sprite = Open)
            .Append(group.FadeTo(1, FadeSeconds))
            .AppendPause(OpenSeconds)
            .AppendCall(() => hand.Sprite = Closed)
            .Append(hand.Rect.AnchoredYTo(top - Way, PullSeconds).WithEase(Ease.InOutSine))
            .Append(group.FadeTo(0, FadeSeconds).WithEase(Ease.InQuad))
            .AppendPause(PauseSeconds);
    }

    private void Leave()
    {
        motion?.Kill();
        motion = group.FadeTo(0, FadeSeconds).WithEase(Ease.InQuad).Unscaled();
    }
}
