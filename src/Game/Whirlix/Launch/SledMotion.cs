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

    /// <summary>The bands snap back once the sled has come this part of its way to where the hand let go.</summary>
    private const float Drawn = 0.85f;

    private float speed;
    private float launchSpeed;
    private float drawnPull;

    /// <summary>0 while the sled is still drawn back.</summary>
    private float acceleration;

    public float Pull { get; private set; }

    /// <summary>Before the last step of a throw.</summary>
    public float PreviousPull { get; private set; }

    /// <summary>The part of the way still before it that the last step of a throw went. 0 while the sled is drawn back, 1 when it arrives.</summary>
    public float StepShare => acceleration == 0 ? 0 : Numbers.Clamp01(1 - (Pull / PreviousPull));

    public void Follow(float target, float delta) =>
        Pull = Smoothing.Damp(Pull, target, ref speed, handling.FollowSeconds, delta);

    /// <summary>Lets the bands push so hard that the sled arrives with the given speed.</summary>
    /// <param name="arrivalSpeed">In m/s.</param>
    /// <param name="from">Where the hand let go. After a flick the sled first follows it there, or nobody would see a pull.</param>
    public void BeginThrow(float arrivalSpeed, float from)
    {
        (launchSpeed, drawnPull, acceleration) = (MathF.Max(arrivalSpeed, handling.MinLaunchReturnSpeed), from * Drawn, 0);
        PreviousPull = Pull;
        SnapIfDrawn();
    }

    /// <summary>Moves a physics step on, and tells whether the sled has arrived.</summary>
    public bool Throw(float delta)
    {
        PreviousPull = Pull;
        if (acceleration == 0)
        {
            Follow(drawnPull / Drawn, delta);
            SnapIfDrawn();
            return false;
        }

        speed -= acceleration * delta;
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

    private void SnapIfDrawn()
    {
        if (Pull >= drawnPull)
            (speed, acceleration) = (0, launchSpeed * launchSpeed / (2 * Pull));
    }
}
