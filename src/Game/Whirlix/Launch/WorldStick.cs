using Engine.Input;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>
/// The stick of a game controller in place of a drag on the world: pulled towards the player it pulls the launcher, as far as it is pushed.
/// </summary>
/// <remarks>
/// A stick that is let go springs back through all smaller values. So a pull only becomes weaker once the stick has been nearer to its middle
/// for longer than that takes, and whoever lets go launches with what was pulled.
/// </remarks>
public sealed class WorldStick(GameWorld world, LauncherHandlingSO handling)
{
    /// <summary>A pull begins here, beyond what a resting thumb does.</summary>
    private const float FirstReach = 0.3f;

    /// <summary>And ends here.</summary>
    private const float LastReach = 0.15f;

    /// <summary>How long a stick takes to its middle, with some delay of the radio.</summary>
    private const double SpringSeconds = 0.1;

    /// <summary>No hand holds a stick quite still.</summary>
    private const float Tremor = 0.04f;

    /// <summary>So near to what was pulled a stick isn't springing back yet, and aims.</summary>
    private const float AimingShare = 0.85f;

    private readonly PlayerInput input = world.Get<PlayerInput>();
    private readonly UserInterface? userInterface = world.Find<UserInterface>();

    /// <summary>It has been in its middle since something else was done with it.</summary>
    private bool isFree;

    /// <summary>From then on it was led back, and not let go.</summary>
    private double ledBackAt;

    public bool IsPressed { get; private set; }

    public bool IsHeld { get; private set; }

    public bool IsReleased { get; private set; }

    /// <summary>The present pull, or the one that was just let go.</summary>
    public PullGesture Gesture { get; private set; }

    /// <summary>To be called once a frame.</summary>
    public void Update()
    {
        var (stick, wasHeld) = (input.Stick, IsHeld);
        var reach = PullGesture.ReachOf(stick);
        isFree |= stick.Length() < LastReach;
        IsPressed = !IsHeld && isFree && reach > FirstReach && -stick.Y > MathF.Abs(stick.X);
        // Then it leads through what covers the world, until it is back in its middle.
        if (IsPressed && userInterface?.Focus.IsWorldCovered == true)
            IsPressed = isFree = false;

        IsHeld = IsPressed || (IsHeld && reach > LastReach);
        IsReleased = wasHeld && !IsHeld && !input.IsStickCancelled;
        if (IsPressed)
            Gesture = default;

        if (IsHeld || IsReleased)
            Follow(PullGesture.Of(stick, handling));
    }

    /// <summary>What is pulled now counts, although it has led something else so far.</summary>
    public void TakeOver() => (IsHeld, Gesture) = (PullGesture.ReachOf(input.Stick) > FirstReach, default);

    /// <summary>Only the next pull counts again.</summary>
    public void Cancel() => isFree = IsPressed = IsHeld = IsReleased = false;

    private void Follow(in PullGesture pulled)
    {
        var clock = world.Clock;
        var fall = Gesture.Charge - pulled.Charge;
        // In a long frame it may have been let go at any time.
        if (fall <= 0 || clock.UnscaledTime - clock.UnscaledDelta > ledBackAt)
            (Gesture, ledBackAt) = (pulled, double.PositiveInfinity);
        else
            ledBackAt = fall < Tremor ? double.PositiveInfinity : Math.Min(ledBackAt, clock.UnscaledTime + SpringSeconds);

        if (pulled.Charge > Gesture.Charge * AimingShare)
            Gesture = pulled with { Charge = Gesture.Charge };
    }
}
