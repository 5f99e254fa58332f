using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// The body stays upright while it is fast. Once it has slowed down again it is free to tip, and a little later the drawn
/// tip hands over to physics, until something makes the whirlix fast again.
/// </summary>
public sealed class TipOver(WhirlixMotion motion) : RunPart
{
    private const BodyAxes TipAxes = BodyAxes.RotationX | BodyAxes.RotationZ;

    private float secondsSinceStart;

    /// <summary>Physics tips the body now; steering and the landing colliders rest.</summary>
    public bool IsSettling { get; private set; }

    /// <summary>Nothing holds the body upright.</summary>
    public bool IsFree => (motion.Body.FrozenAxes & TipAxes) == 0;

    /// <summary>Returns whether the hand-over happens in this step.</summary>
    public bool Update(float delta)
    {
        secondsSinceStart += delta;
        var handling = motion.Handling;
        if (IsSettling || secondsSinceStart < handling.TipPhysicsSettleMinSecondsAfterLaunch || motion.SpeedKmh >= ReleaseSpeedKmh(handling))
            return false;

        if (motion.PeakSpeedKmh >= ReleaseSpeedKmh(handling))
            Release();

        var armed = MathF.Max(handling.TipPhysicsSettleSpeedKmh, handling.TipStartSpeedKmh);
        IsSettling = motion.SpeedKmh < handling.TipPhysicsSettleSpeedKmh && motion.PeakSpeedKmh >= armed;
        return IsSettling;
    }

    /// <summary>Holds the body upright again.</summary>
    public override void Reset()
    {
        motion.Body.FrozenAxes |= TipAxes;
        secondsSinceStart = 0;
        IsSettling = false;
    }

    public override void EndRun(WhirlixPhase end) => Release();

    private void Release() => motion.Body.FrozenAxes &= ~TipAxes;

    private static float ReleaseSpeedKmh(WhirlixHandlingSO handling) =>
        handling.TipPhysicsSettleSpeedKmh > 0 ? handling.TipPhysicsSettleSpeedKmh
        : handling.TipStartSpeedKmh > 0 ? handling.TipStartSpeedKmh
        : handling.StopSpeedKmh;
}
