using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;
using Tutorial.UI;

namespace Game.Idle;

/// <summary>A hand that slides from side to side until the player has steered, once and for all.</summary>
public sealed class SteeringHand : UiComponent, ILateUpdate
{
    private const string DoneKey = "idle_screen_slide_tutorial_completed";

    private const float Reach = (640 - 260) / 2;

    private CanvasGroup group = null!;
    private UiRect hand = null!;
    private Tween? fade;
    private Tween? slide;
    private bool isNeeded;

    [Inject]
    public GameSetttingsSO? Settings { get; set; }

    private SteerHint Hint => field ??= World.Settings<HintSettings>().Steer;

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
            && CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix
            && MathF.Abs(whirlix.SteeringSide) >= Hint.SlideTutorialCompleteDragThreshold)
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
        fade = group.FadeTo(1, Hint.FadeInDuration).WithEase(Hint.FadeInEase).WithDelay(Hint.InitialStartDelay).Unscaled();
        slide = hand.AnchoredXTo(Reach, Hint.MoveDuration).WithEase(Hint.MoveEase)
            .WithDelay(Hint.InitialStartDelay + Hint.FadeInDuration).Forever(LoopKind.BackAndForth).Unscaled();
    }

    private void Finish()
    {
        isNeeded = false;
        SaveStore.Save(DoneKey, true);
        fade?.Kill();
        fade = group.FadeTo(0, Hint.FadeOutDuration).WithEase(Hint.FadeOutEase).Unscaled().OnComplete(Stop);
    }

    private void Stop()
    {
        fade?.Kill();
        slide?.Kill();
    }
}
