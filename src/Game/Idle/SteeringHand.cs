using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;
using Tutorial.UI;

namespace Game.Idle;

/// <summary>
/// A hand, or the stick of a game controller, that slides from side to side until the player has steered, once and for all. Players at the
/// keyboard see its arrows go down in turn.
/// </summary>
public sealed class SteeringHand : UiComponent, ILateUpdate
{
    private const string DoneKey = "idle_screen_slide_tutorial_completed";

    private const float Reach = (640 - 260) / 2;
    private const float KeySize = 112;
    private const float KeyWay = 14;

    private CanvasGroup group = null!;
    private UiRect slider = null!;
    private Image hand = null!;
    private UiRect stick = null!;
    private KeyCap left = null!;
    private KeyCap right = null!;
    private float keyTop;
    private PlayerInput input = null!;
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
        var slider = area.NewChild("Slider");
        slider.Hang(new Vector2(0.5f), -Reach, 0, 260, 260);
        var stick = StickPicture.AddKnob(slider, 150);
        var hand = slider.AddIcon("hand", shadow: 7);
        hand.Rect.Hang(new Vector2(0.5f), 0, -70, 260, 260);
        return area.Object.Add(new SteeringHand
        {
            group = area.Object.Add<CanvasGroup>(), slider = slider, hand = hand, stick = stick,
            left = AddKey("arrow-left", 62), right = AddKey("arrow-right", 578),
        });

        KeyCap AddKey(string icon, float x)
        {
            var key = KeyCap.AddArrow(area, icon, KeySize);
            key.Rect.Around(x, 60, KeySize, KeySize);
            return key;
        }
    }

    public void LateUpdate()
    {
        if (group.Alpha > 0)
            ShowDevice();

        if (isNeeded && !IdleScreenInputGate.IsSuspendedByPopup
            && CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix
            && MathF.Abs(whirlix.SteeringSide) >= Hint.SlideTutorialCompleteDragThreshold)
            Finish();
    }

    protected override void OnCreated() => (input, keyTop) = (World.Get<PlayerInput>(), left.Cap!.AnchoredPosition.Y);

    protected override void OnEnabled()
    {
        group.Alpha = 0;
        isNeeded = Settings?.ShouldSkipTutorials != true && !SaveStore.LoadOrNew<bool>(DoneKey);
        if (isNeeded)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private void ShowDevice()
    {
        stick.Object.IsActiveSelf = input.Device == InputDevice.Controller;
        hand.Object.IsActiveSelf = input.Device == InputDevice.Pointer;
        MoveKey(left, slider.AnchoredPosition.X < -Reach / 2);
        MoveKey(right, slider.AnchoredPosition.X > Reach / 2);
    }

    private void MoveKey(KeyCap key, bool isDown) =>
        key.Cap!.AnchoredPosition = key.Cap.AnchoredPosition with { Y = isDown ? keyTop - KeyWay : keyTop };

    private void Play()
    {
        slider.AnchoredPosition = slider.AnchoredPosition with { X = -Reach };
        fade = group.FadeTo(1, Hint.FadeInDuration).WithEase(Hint.FadeInEase).WithDelay(Hint.InitialStartDelay).Unscaled();
        slide = slider.AnchoredXTo(Reach, Hint.MoveDuration).WithEase(Hint.MoveEase)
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
