/*
 * Shows how to pull the launcher, in a way that suits the input device in use. Add builds the
 * track with the hand, the space key and the stick under one CanvasGroup, so a single alpha fades
 * them all. LateUpdate compares the launcher and the device with the frame before: Leave fades the
 * hint out when a pull begins, and Play starts it afresh when the pull is over or the device
 * changes. Both replace the one tween in motion.
 */
using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Tutorial.UI;

namespace Game.Idle;

/// <summary>
/// A hand that takes hold and pulls down, again and again, until the player pulls. Players at the keyboard see the long key held down instead,
/// and those with a game controller its stick.
/// </summary>
public sealed class LaunchHand : UiComponent, ILateUpdate
{
    private const float Size = 270;
    private const float AreaHeight = 440;
    /// <summary>
    /// The hand moves as far as the track is longer than the hand: 440 - 270 = 170.
    /// </summary>
    private const float Way = AreaHeight - Size;
    private const float KeyWay = 18;
    private const float KeySeconds = 0.1f;

    private static readonly Sprite Open = Parts.Picture("hand-open", shadow: 7);
    private static readonly Sprite Closed = Parts.Picture("hand-closed", shadow: 7);

    private CanvasGroup group = null!;
    private UiRect track = null!;
    private Image hand = null!;
    private KeyCap key = null!;
    private float handTop;
    private float keyTop;
    private PlayerInput input = null!;
    private Tween? motion;
    private WhirlixLauncherController? launcher;
    private bool isPulled;
    private InputDevice device;

    private PullHint Hint => field ??= World.Settings<HintSettings>().Pull;

    public static LaunchHand Add(UiRect parent)
    {
        var area = parent.NewChild("Launch hand").Fill();
        var track = AddTrack(area);
        var hand = track.AddImage("Hand", Open);
        hand.Rect.Around(87, 146, Size, Size);
        var key = KeyCap.AddSpace(area, 480, Key.None);
        key.Rect.Around(540, 1560, 480, 120);
        // The stick is not switched on or off in this class, unlike track and key; it only fades
        // with the group.
        PullingStick.Add(area, 290).Rect.Around(540, 1610, 290, 290);
        return area.Object.Add(new LaunchHand
        {
            group = area.Object.Add<CanvasGroup>(), track = track, hand = hand, key = key,
            handTop = hand.Rect.AnchoredPosition.Y, keyTop = key.Cap!.AnchoredPosition.Y,
        });
    }

    public void LateUpdate()
    {
        // The old values are kept first, because only a change may start or stop a tween;
        // otherwise the hint would begin anew in each frame.
        var (wasPulled, lastDevice) = (isPulled, device);
        // A throw counts as pulled, so the hand stays away between letting go and the end of the
        // throw. Without a launcher this is false and the hint keeps playing.
        isPulled = launcher is { IsPulling: true } or { IsThrowing: true };
        device = input.Device;
        if (isPulled && !wasPulled)
            Leave();
        else if (!isPulled && (wasPulled || device != lastDevice))
            Play(waitSeconds: 0);
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();

    /// <summary>
    /// The device is noted here so that the first LateUpdate sees no change, which would restart
    /// the hint without its delay. If a pull is already under way, that update sees it begin and
    /// hides the hint.
    /// </summary>
    protected override void OnEnabled()
    {
        launcher = World.FindFirst<WhirlixLauncherController>();
        (isPulled, device) = (false, input.Device);
        Play(Hint.InitialStartDelay);
    }

    protected override void OnDisabled() => motion?.Kill();

    private static UiRect AddTrack(UiRect area)
    {
        var track = area.AddImage("Track", new BoxSprite(Theme.Ink with { A = 0.1f }, Theme.Ink with { A = 0.42f }, radius: 75)).Rect;
        track.At(465, 1400, 150, AreaHeight);
        for (var i = 0; i < 3; i++)
        {
            var arrow = track.AddIcon("arrow-left", shadow: 3);
            // Further down the arrows get stronger: alpha 0.45, 0.7 and 0.95. The quarter turn
            // makes the left arrow point down.
            arrow.Rect.Around(75, 62 + (i * 62), 84, 84);
            (arrow.Alpha, arrow.Transform.LocalRotation) = (0.45f + (0.25f * i), Rotations.FromEuler(0, 0, 90));
        }

        return track;
    }

    /// <summary>
    /// A killed tween leaves things where they were, so alpha, hand and key are put back before the
    /// next one starts.
    /// </summary>
    private void Play(float waitSeconds)
    {
        motion?.Kill();
        group.Alpha = 0;
        track.Object.IsActiveSelf = device == InputDevice.Pointer;
        key.Object.IsActiveSelf = device == InputDevice.Keys;
        hand.Rect.AnchoredPosition = hand.Rect.AnchoredPosition with { Y = handTop };
        key.Cap!.AnchoredPosition = key.Cap.AnchoredPosition with { Y = keyTop };
        // For a controller the group fades in once and stays until Leave; there is no loop.
        if (device == InputDevice.Controller)
        {
            motion = FadeIn().Unscaled().WithDelay(waitSeconds);
            return;
        }

        var hint = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).WithDelay(waitSeconds).Forever()
            .AppendCall(() => hand.Sprite = Open)
            .Append(FadeIn())
            .AppendPause(Hint.OpenHoldDuration)
            .AppendCall(() => hand.Sprite = Closed);
        // The key drops within 0.1 s and is then held for MoveDuration, as long as the hand takes
        // for its way.
        hint = device == InputDevice.Keys
            ? hint.Append(key.Cap.AnchoredYTo(keyTop - KeyWay, KeySeconds)).AppendPause(Hint.MoveDuration)
            : hint.Append(hand.Rect.AnchoredYTo(handTop - Way, Hint.MoveDuration).WithEase(Hint.MoveEase));
        motion = hint.Append(FadeOut()).AppendPause(Hint.LoopPauseDuration);
    }

    private void Leave()
    {
        motion?.Kill();
        motion = FadeOut().Unscaled();
    }

    private Tween FadeIn() => group.FadeTo(1, Hint.FadeInDuration).WithEase(Hint.FadeInEase);

    private Tween FadeOut() => group.FadeTo(0, Hint.FadeOutDuration).WithEase(Hint.FadeOutEase);
}
