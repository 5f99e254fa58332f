/*
 * Shows a controller stick that is drawn down and springs back in an endless loop, visible while
 * the input device is a controller. Add puts the component on the well around the knob. LateUpdate
 * compares the device with the running motion: Play starts the loop, Rest ends it and centres the
 * knob. A null motion means that nothing plays.
 */
using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Tutorial.UI;

namespace Game.Idle;

/// <summary>The stick of a game controller that is pulled and let go, again and again, while the player uses one.</summary>
public sealed class PullingStick : UiComponent, ILateUpdate
{
    private const float SpringSeconds = 0.08f;

    /// <summary>Of the size of its well.</summary>
    private const float Way = 0.3f;

    private CanvasGroup group = null!;
    private UiRect knob = null!;
    private PlayerInput input = null!;
    private Tween? motion;

    private PullHint Hint => field ??= World.Settings<HintSettings>().Pull;

    public static PullingStick Add(UiRect parent, float size)
    {
        var knob = StickPicture.Add(parent, size);
        var well = knob.ParentRect!;
        return well.Object.Add(new PullingStick { knob = knob, group = well.Object.Add<CanvasGroup>() });
    }

    public void LateUpdate()
    {
        var isUsed = input.Device == InputDevice.Controller;
        group.Alpha = isUsed ? 1 : 0;
        if (!isUsed)
            Rest();
        else if (motion is null)
            Play();
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();

    /// <summary>
    /// Sets the visibility at once, so that a player without a controller does not see the stick
    /// until the next late update.
    /// </summary>
    protected override void OnEnabled() => LateUpdate();

    protected override void OnDisabled() => Rest();

    private void Play() => motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever()
        .AppendPause(Hint.OpenHoldDuration)
        .Append(knob.AnchoredYTo(-Way * Rect.Size.Y, Hint.MoveDuration).WithEase(Hint.MoveEase))
        .AppendPause(Hint.OpenHoldDuration)
        .Append(knob.AnchoredYTo(0, SpringSeconds));

    private void Rest()
    {
        if (motion is null)
            return;

        motion.Kill();
        motion = null;
        // The kill may come in mid-pull; this lets the next loop start from the centre again.
        knob.AnchoredPosition = Vector2.Zero;
    }
}
