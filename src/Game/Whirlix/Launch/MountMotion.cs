using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>
/// How the whirlix takes its seat. On show it stands turned to the side; to be pulled it hops round into the sled. A pull need not
/// wait for that.
/// </summary>
public sealed class MountMotion(LauncherHandlingSO handling)
{
    private float seated;

    /// <summary>Above the seat.</summary>
    public float Lift => handling.MountHopMeters * MathF.Sin(MathF.PI * Eased);

    /// <summary>Away from how it sits.</summary>
    public float YawDegrees => handling.LaunchMountYawDegrees * (Eased - 1);

    private float Eased => Easing.At(handling.MountPoseEase, seated);

    public void Update(bool isMounted, float delta) => seated = handling.MountPoseDuration <= 0
        ? (isMounted ? 1 : 0)
        : Numbers.MoveTowards(seated, isMounted ? 1 : 0, delta / handling.MountPoseDuration);

    /// <summary>Does a part of what is left, from 0 to 1: the whirlix is thrown already.</summary>
    public void Hurry(float part) => seated = Numbers.Lerp(seated, 1, part);

    /// <summary>Puts it on show at once.</summary>
    public void Reset() => seated = 0;
}
