using Engine.Input;

namespace Game.Interruptions;

/// <summary>
/// Tells when the player has done nothing on the idle screen for a while, so that nothing comes between them and what they are about to press.
/// Ask it in every frame.
/// </summary>
public sealed class PlayerPause(GameWorld world, IdlePause idle, double seconds)
{
    private readonly PlayerInput input = world.Get<PlayerInput>();
    private double busyUntil;

    public bool HasLasted
    {
        get
        {
            if (!idle.IsNow || IsPressing)
                Restart();

            return world.Clock.UnscaledTime >= busyUntil;
        }
    }

    /// <summary>Something is held, perhaps a card that buys on and on.</summary>
    private bool IsPressing =>
        input.Pointer.IsHeld || input.IsHeld(Key.Space) || input.IsHeld(Key.Enter) || input.Stick != Vector2.Zero;

    /// <summary>A player who has just done something may be about to do more.</summary>
    public void Restart() => busyUntil = world.Clock.UnscaledTime + seconds;
}
