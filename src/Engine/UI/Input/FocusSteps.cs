using Engine.Input;

namespace Engine.UI;

/// <summary>Turns the arrows and a game controller's cross and stick into steps to one of four sides. Held, they go on stepping.</summary>
internal sealed class FocusSteps(PlayerInput input, Clock clock)
{
    private const double SecondsToSecond = 0.4;
    private const double SecondsToNext = 0.15;

    /// <summary>A stick steps once it is pushed this far, and again after it was nearer to its middle than <see cref="LetGoWithin"/>.</summary>
    private const float PushedFrom = 0.55f;
    private const float LetGoWithin = 0.35f;

    /// <summary>A held stick that turns aside changes its way only when that is plain.</summary>
    private const float TurnFactor = 1.5f;

    private static readonly (Key Key, Vector2 Way)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY),
    ];

    private Vector2 way;
    private Vector2 stickWay;
    private double nextAt;

    /// <summary>It leads for as long as it is held; with none the stick does.</summary>
    private Key arrow;

    public bool IsByStick => arrow == Key.None;

    /// <summary>The step of this frame; zero in most.</summary>
    public Vector2 Take()
    {
        var now = clock.UnscaledTime;
        if (Follow())
            nextAt = now + SecondsToSecond;
        else if (way != Vector2.Zero && now >= nextAt)
            nextAt = now + SecondsToNext;
        else
            return Vector2.Zero;

        return way;
    }

    /// <summary>What is held now was meant for something else, and steps nowhere until it is pressed anew.</summary>
    public void Rest()
    {
        Follow();
        nextAt = double.PositiveInfinity;
    }

    /// <returns>Whether something was pressed anew.</returns>
    private bool Follow()
    {
        var isNew = FollowStick();
        foreach (var (key, side) in Arrows)
        {
            if (!input.IsPressed(key))
                continue;

            (way, arrow) = (side, key);
            return true;
        }

        if (!IsByStick && input.IsHeld(arrow))
            return false;

        (way, arrow) = (stickWay, Key.None);
        return isNew;
    }

    private bool FollowStick()
    {
        var (old, across, along) = (stickWay, MathF.Abs(input.Stick.X), MathF.Abs(input.Stick.Y));
        var isAcross = old == Vector2.Zero ? across > along : old.X != 0 ? across * TurnFactor > along : across > along * TurnFactor;
        stickWay = MathF.Max(across, along) < (old == Vector2.Zero ? PushedFrom : LetGoWithin) ? Vector2.Zero
            : isAcross ? new Vector2(MathF.Sign(input.Stick.X), 0)
            : new Vector2(0, MathF.Sign(input.Stick.Y));
        return stickWay != old && stickWay != Vector2.Zero;
    }
}
