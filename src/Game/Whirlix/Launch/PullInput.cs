using Engine.Input;
using Engine.Platform;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>Finds out which presses are meant for the launcher, and follows them until they are let go.</summary>
public sealed class PullInput(GameWorld world, LauncherHandlingSO handling)
{
    private readonly PlayerInput input = world.Get<PlayerInput>();
    private readonly Screen screen = world.Get<Screen>();
    private readonly UserInterface? userInterface = world.Find<UserInterface>();
    private readonly WorldKey key = new(world);
    private readonly WorldStick stick = new(world, handling);
    private bool isPressOnWorld;

    public bool IsPulling { get; private set; }

    /// <summary>The present pull, or the last one that was let go.</summary>
    public PullGesture Gesture { get; private set; }

    /// <summary>So far it is a tap, which launches nothing.</summary>
    public bool IsTap { get; private set; }

    /// <summary>Called in every frame in which there is a whirlix to pull. True when the player lets go.</summary>
    /// <param name="mayPull">
    /// Whether it is ready. It may become so after the press: a touch that begins on the idle screen goes on as a pull.
    /// </param>
    public bool Update(bool mayPull)
    {
        var pointer = input.Pointer;
        if (pointer.IsPressed)
            isPressOnWorld = userInterface?.IsPointerOver() != true;

        key.Update();
        stick.Update();
        mayPull &= !DebugConsoleState.IsDebugConsoleOpen;
        var (isByPointer, isByKey) = (isPressOnWorld && mayPull, mayPull && (key.IsHeld || key.IsReleased));
        var isByStick = mayPull && !isByPointer && !isByKey && (stick.IsHeld || stick.IsReleased);
        isPressOnWorld &= pointer.IsHeld;
        IsPulling = (isByPointer && pointer.IsHeld) || (isByKey && key.IsHeld) || (isByStick && stick.IsHeld);
        // A slow frame in which a key goes down or up mustn't make a pull of a tap.
        var heldSeconds = key.IsPressed || key.IsReleased ? 0 : world.Clock.Delta;
        Gesture = isByPointer ? PullGesture.Of(pointer, screen.Height, handling)
            : isByKey ? Gesture.HeldOn(heldSeconds, key.Side != 0 ? key.Side : input.Stick.X, handling)
            : isByStick ? stick.Gesture
            : default;
        IsTap = handling.IsTap(Gesture.Charge, !isByPointer);
        return (isByPointer && pointer.IsReleased) || (isByKey && key.IsReleased) || (isByStick && stick.IsReleased);
    }

    /// <summary>Something else had taken the present press, and hands it over now.</summary>
    public void TakeOverPress()
    {
        isPressOnWorld = input.Pointer.IsHeld;
        key.TakeOver();
        stick.TakeOver();
    }

    public void Cancel()
    {
        key.Cancel();
        stick.Cancel();
        isPressOnWorld = IsPulling = false;
        Gesture = default;
    }
}
