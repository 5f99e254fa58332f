/*
 * Turns the game's haptic patterns into one rumble strength per frame. Play only stores a pattern
 * with its start time, in the slot of its type, where it replaces the one before, even a stronger
 * one. EndFrame works out what each slot gives at the current unscaled time and sends the greatest
 * to the controllers. Cancel empties the slots and stops the motor.
 */
using Engine.Haptics;
using Engine.Input;

namespace Engine.Platform.Desktop;

/// <summary>Lets the controller that is played with rumble. Of several impacts at once the strongest is felt.</summary>
internal sealed class ControllerHaptics : IHaptics
{
    private readonly GameControllers controllers;
    private readonly GameHost host;

    /// <summary>The last of each kind.</summary>
    private readonly Impact[] impacts = new Impact[Enum.GetValues<HapticType>().Length];

    private bool wasStill;

    public ControllerHaptics(GameControllers controllers, GameHost host)
    {
        this.controllers = controllers;
        this.host = host;
        host.Application.PauseChanged += _ => Cancel();
    }

    public bool HasMotor => controllers.CanRumble;

    public bool IsEnabled
    {
        get;
        set
        {
            field = value;
            if (!value)
                Cancel();
        }
    } = true;

    private Clock Clock => host.World.Clock;

    public void Play(HapticType type, in HapticPattern pattern)
    {
        if (IsEnabled)
            impacts[(int)type] = new Impact(pattern, Clock.UnscaledTime);
    }

    public void Cancel()
    {
        Array.Clear(impacts);
        controllers.Rumble(0);
    }

    /// <summary>Call it in each frame, once the game has asked for its impacts.</summary>
    public void EndFrame()
    {
        var isStill = Clock is { TimeScale: 0 } or { IsHeld: true };
        // Only the moment in which time stops cancels. Impacts played while it stands still are
        // felt, since they run on unscaled time.
        if (isStill && !wasStill)
            Cancel();

        wasStill = isStill;
        // The slots stay filled while another device or window is in use, so an impact that still
        // lasts can be felt on return.
        var isInHands = host.Input.Device == InputDevice.Controller && host.Application.HasFocus;
        controllers.Rumble(isInHands ? Strongest(Clock.UnscaledTime) : 0);
    }

    private float Strongest(double now)
    {
        var strongest = 0f;
        foreach (var impact in impacts)
            strongest = Math.Max(strongest, impact.StrengthAt(now));

        return strongest;
    }

    private readonly record struct Impact(HapticPattern Pattern, double Start)
    {
        /// <summary>A pause follows each pulse.</summary>
        public float StrengthAt(double now)
        {
            // Pulses and pauses are equally long, and even parts are pulses. With 2 pulses of 0.1
            // s, 0.25 s after the start is part 2.5, cut to 2, so it rumbles; from part 3 on it is
            // over. Zero seconds give infinity and so no strength.
            var part = Pattern.Seconds > 0 ? (now - Start) / Pattern.Seconds : double.PositiveInfinity;
            return part < (2 * Pattern.Pulses) - 1 && (int)part % 2 == 0 ? Pattern.Strength : 0;
        }
    }
}
