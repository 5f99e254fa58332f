using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Idle;

/// <summary>A hand that slides from side to side until the player has steered, once and for all.</summary>
public sealed class SteeringHand : UiComponent, ILateUpdate
{
    private const string DoneKey = "idle_screen_slide_tutorial_completed";

    /// <summary>This far to a side counts as steering.</summary>
    private const float Enough = 0.18f;

    private const float FirstWaitSeconds = 0.5f;
    private const float FadeSeconds = 0.25f;
    private const float SlideSeconds = 0.8f;
    private const float Reach = (640 - 260) / 2;

    private CanvasGroup group = null!;
    private UiRect hand = null!;
    private Tween? fade;
    private Tween? slide;
    private bool isNeeded;

    [Inject]
    public GameSetttingsSO? Settings { get; set; }

    public static SteeringHand Add(UiRect parent)
    {
        var area = parent.AddImage("Steering hand", new BoxSprite(Theme.Ink with { A = 0.42f }, radius: 60)).Rect;
        area.At(220, 1330, 640, 120);
        area.AddIcon("arrow-left", shadow: 3).Rect.Around(62, 60, 92, 92);
        area.AddIcon("arrow-right", shadow: 3).Rect.Around(578, 60, 92, 92);
        var hand = area.AddIcon("hand", shadow: 7).Rect;
        hand.Hang(new Vector2(0.5f), -Reach, -70, 260, 260);
        return area.Object.Add(new SteeringHand { group = area.Object.Add<CanvasGroup>(), hand = hand });
    }

    public void LateUpdate()
    {
        if (isNeeded && !IdleScreenInputGate.IsSuspendedByPopup
            && CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix && MathF.Abs(whirlix.SteeringSide) >= Enough)
            Finish();
    }

    protected override void OnEnabled()
    {
        group.Alpha = 0;
        isNeeded = Settings?.ShouldSkipTutorials != true && !SaveStore.LoadOrNew<bool>(DoneKey);
        if (isNeeded)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private void Play()
    {
        hand.AnchoredPosition = hand.AnchoredPosition with { X = -Reach };
        fade = group.FadeTo(1, FadeSeconds).WithDelay(FirstWaitSeconds).Unscaled();
        slide = hand.AnchoredXTo(Reach, SlideSeconds).WithEase(Ease.InOutSine)
            .WithDelay(FirstWaitSeconds + FadeSeconds).Forever(LoopKind.BackAndForth).Unscaled();
    }

    private void Finish()
    {
        isNeeded = false;
        SaveStore.Save(DoneKey, true);
        fade?.Kill();
        fade = group.FadeTo(0, FadeSeconds).WithEase(Ease.InQuad).Unscaled().OnComplete(Stop);
    }

    private void Stop()
    {
        fade?.Kill();
        slide?.Kill();
    }
}
