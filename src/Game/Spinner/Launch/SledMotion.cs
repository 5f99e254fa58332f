namespace Kestrun.Whirlix;

/// <summary>
/// How far the sled of the launcher stands back, and how it gets there: it follows the hand with some weight, is thrown
/// forward by the bands, and swings out when the whirlix has left it.
/// </summary>
public sealed class SledMotion(LauncherHandlingSO handling)
{
    /// <summary>A spring is only stable in steps that are short against its swing.</summary>
    private const float SpringStep = 0.004f;

    private const float Still = 1e-3f;

    private float speed;
    private float acceleration;

    public float Pull { get; private set; }

    /// <summary>Before the last step of a throw.</summary>
    public float PreviousPull { get; private set; }

    public void Follow(float target, float delta) =>
        Pull = Smoothing.Damp(Pull, target, ref speed, handling.FollowSeconds, delta);

    /// <summary>Lets the bands push so hard that the sled arrives with the given speed.</summary>
    public void BeginThrow(float launchSpeed)
    {
        speed = 0;
        PreviousPull = Pull = MathF.Max(Pull, 0.01f);
        acceleration = launchSpeed * launchSpeed / (2 * Pull);
    }

    /// <summary>Moves a physics step on, and tells whether the sled has arrived.</summary>
    public bool Throw(float delta)
    {
        speed -= acceleration * delta;
        PreviousPull = Pull;
        Pull = MathF.Max(0, Pull + (speed * delta));
        if (Pull > 0)
            return false;

        speed *= handling.RecoilShare;
        return true;
    }

    /// <summary>Swings around the front end, less and less, until it stands.</summary>
    public void SwingOut(float delta)
    {
        if (MathF.Abs(Pull) + MathF.Abs(speed) < Still)
        {
            Reset();
            return;
        }

        var stiffness = MathF.Tau * handling.RecoilSwingsPerSecond;
        for (var left = delta; left > 0; left -= SpringStep)
        {
            var step = MathF.Min(left, SpringStep);
            speed -= ((stiffness * stiffness * Pull) + (2 * handling.RecoilDamping * stiffness * speed)) * step;
            Pull += speed * step;
        }
    }

    public void Reset() => Pull = PreviousPull = speed = 0;
}
