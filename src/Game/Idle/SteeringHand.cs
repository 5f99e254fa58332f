/*
 * Teaches steering during a run, until a saved flag says that it was learnt. Enabling decides
 * whether the hint is needed, and Play fades it in and swings the slider. LateUpdate picks the
 * picture for the input device and waits for enough steering, on which Finish saves the flag and
 * fades out. Two alphas are kept apart: tweens drive that of the group, MakeWay that of the
 * picture, so neither overwrites the other.
 */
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
/// keyboard see two arrows go down in turn. It stands below the road that one looks at, and makes way for whatever else comes there.
/// </summary>
public sealed class SteeringHand : UiComponent, ILateUpdate
{
    /// <summary>
    /// Names the saved flag: under another name, players who have learnt to steer would see the
    /// hint again.
    /// </summary>
    private const string DoneKey = "idle_screen_slide_tutorial_completed";

    private const float Width = 440;
    private const float Height = 180;
    private const float HandSize = 190;
    /// <summary>
    /// Keeps the hand within the area: (440 - 190) / 2 = 125 to either side of the middle.
    /// </summary>
    private const float Reach = (Width - HandSize) / 2;
    private const float KeySize = 112;
    private const float KeyWay = 14;
    private const float MakeWaySeconds = 0.2f;

    private CanvasGroup group = null!;

    /// <summary>What it shows, while there is room for it.</summary>
    private CanvasGroup picture = null!;
    private UiRect arrows = null!;
    private UiRect slider = null!;
    private Image hand = null!;
    private UiRect stick = null!;
    private KeyCap left = null!;
    private KeyCap right = null!;
    /// <summary>
    /// Height of a key that is up, read from the left one and used for both.
    /// </summary>
    private float keyTop;
    private PlayerInput input = null!;
    private FloatingJoystick? ring;
    private UpgradeGains? gains;
    private Tween? fade;
    private Tween? slide;
    private bool isNeeded;

    /// <summary>The player has steered, in this run or an earlier one.</summary>
    public static bool IsUnderstood => SaveStore.LoadOrNew<bool>(DoneKey);

    [Inject]
    public GameSetttingsSO? Settings { get; set; }

    private SteerHint Hint => field ??= World.Settings<HintSettings>().Steer;

    public static SteeringHand Add(UiRect parent)
    {
        // Between the speed and the booster.
        var area = parent.NewChild("Steering hand").Around(540, 1738, Width, Height);
        var picture = area.NewChild("Picture").Fill();
        var arrows = picture.NewChild("Arrows").Fill();
        arrows.AddIcon("arrow-left", shadow: 3).Rect.Hang(new Vector2(0, 0.5f), 42, 0, 84, 84);
        arrows.AddIcon("arrow-right", shadow: 3).Rect.Hang(new Vector2(1, 0.5f), -42, 0, 84, 84);
        var slider = picture.NewChild("Slider").Hang(new Vector2(0.5f), -Reach, 0, HandSize, HandSize);
        var stick = StickPicture.AddKnob(slider, 130);
        var hand = slider.AddIcon("hand", shadow: 6);
        hand.Rect.Hang(new Vector2(0.5f), 0, -30, HandSize, HandSize);
        return area.Object.Add(new SteeringHand
        {
            group = area.Object.Add<CanvasGroup>(), picture = picture.Object.Add<CanvasGroup>(), arrows = arrows,
            slider = slider, hand = hand, stick = stick, left = AddKey("arrow-left", -1), right = AddKey("arrow-right", 1),
        });

        KeyCap AddKey(string icon, int side)
        {
            var key = KeyCap.AddArrow(picture, icon, KeySize);
            key.Rect.Hang(new Vector2(0.5f), side * 0.56f * KeySize, 0, KeySize, KeySize);
            return key;
        }
    }

    public void LateUpdate()
    {
        // An invisible hint needs neither room nor device. The check for steering below runs all
        // the same, since a player may steer before the fade begins.
        if (group.Alpha > 0)
        {
            MakeWay();
            ShowDevice();
        }

        if (isNeeded && !IdleScreenInputGate.IsSuspendedByPopup
            && CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix
            && MathF.Abs(whirlix.SteeringSide) >= Hint.SlideTutorialCompleteDragThreshold)
            Finish();
    }

    protected override void OnCreated() => (input, keyTop) = (World.Get<PlayerInput>(), left.Cap!.AnchoredPosition.Y);

    protected override void OnEnabled()
    {
        group.Alpha = 0;
        (ring, gains) = (World.FindFirst<FloatingJoystick>(includeInactive: true), World.FindFirst<UpgradeGains>());
        // Missing settings count as not skipping, because null != true holds.
        isNeeded = Settings?.ShouldSkipTutorials != true && !IsUnderstood;
        if (isNeeded)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private void MakeWay()
    {
        // A missing ring or gains panel takes no room, as the patterns fail on null.
        var isTaken = gains is { IsTelling: true } || ring is { IsBright: true };
        // The full way from 1 to 0 lasts 0.2 s: a frame of 0.05 s moves the alpha by 0.25.
        picture.Alpha = Numbers.MoveTowards(picture.Alpha, isTaken ? 0 : 1, World.Clock.UnscaledDelta / MakeWaySeconds);
    }

    private void ShowDevice()
    {
        arrows.Object.IsActiveSelf = input.Device != InputDevice.Keys;
        stick.Object.IsActiveSelf = input.Device == InputDevice.Controller;
        hand.Object.IsActiveSelf = input.Device == InputDevice.Pointer;
        // With keys the slider moves on unseen and sets their time: left is down below -62.5,
        // right above 62.5, and in between both are up.
        MoveKey(left, slider.AnchoredPosition.X < -Reach / 2);
        MoveKey(right, slider.AnchoredPosition.X > Reach / 2);
    }

    private void MoveKey(KeyCap key, bool isDown) =>
        key.Cap!.AnchoredPosition = key.Cap.AnchoredPosition with { Y = isDown ? keyTop - KeyWay : keyTop };

    private void Play()
    {
        slider.AnchoredPosition = slider.AnchoredPosition with { X = -Reach };
        fade = group.FadeTo(1, Hint.FadeInDuration).WithEase(Hint.FadeInEase).WithDelay(Hint.InitialStartDelay).Unscaled();
        // Waits for the delay and the fade-in together, so the first swing starts when the group
        // is fully shown.
        slide = slider.AnchoredXTo(Reach, Hint.MoveDuration).WithEase(Hint.MoveEase)
            .WithDelay(Hint.InitialStartDelay + Hint.FadeInDuration).Forever(LoopKind.BackAndForth).Unscaled();
    }

    private void Finish()
    {
        isNeeded = false;
        SaveStore.Save(DoneKey, true);
        ring?.TurnPale();
        // Steering may come during the delay or the fade-in, which would otherwise work against
        // the fade-out.
        fade?.Kill();
        // The swing goes on until the picture is gone; Stop then ends it.
        fade = group.FadeTo(0, Hint.FadeOutDuration).WithEase(Hint.FadeOutEase).Unscaled().OnComplete(Stop);
    }

    private void Stop()
    {
        fade?.Kill();
        slide?.Kill();
    }
}
