using Engine.Motion;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// How devices swell, rattle and change their size. A new motion takes over from the last of its kind, so that a device which gets one
/// upgrade after another stays swollen and trembles until the last. At rest it is upright and has a scale of 1.
/// </summary>
public sealed class UpgradeDeviceMotions(GameWorld world)
{
    /// <summary>More would be too fast to be seen.</summary>
    private const int Swings = 4;

    /// <summary>Of a crouch. What a device loses in height it gains in width.</summary>
    private static readonly Vector3 Crouched = new(1.07f, 0.87f, 1.07f);

    private const float SpringUpSeconds = 0.28f;

    private int side = 1;

    private Tweens Tweens => world.Get<Tweens>();

    public Task PunchAsync(Transform device, MinorScalePunchSettings punch, CancellationToken cancellation)
    {
        Tweens.Kill(device);
        return Tweens.Sequence().WithTarget(device).LinkedTo(device.Object)
            .Append(device.ScaleTo(punch.PeakScale, punch.UpDuration).WithEase(Ease.OutQuad))
            .Append(device.ScaleTo(1, punch.DownDuration).WithEase(Ease.InOutQuad))
            .WaitForEnd(cancellation);
    }

    /// <summary>Gathers strength for so long, then springs up. Nobody waits for that.</summary>
    public void Crouch(Transform device, float seconds)
    {
        Tweens.Kill(device);
        Tweens.Sequence().WithTarget(device).LinkedTo(device.Object)
            .Append(device.ScaleTo(Crouched, seconds).WithEase(Ease.InOutQuad))
            .Append(device.ScaleTo(1, SpringUpSeconds).WithEase(Ease.OutBack));
    }

    public Task ResizeAsync(Transform device, float scale, float seconds, Ease ease, CancellationToken cancellation)
    {
        Tweens.Kill(device);
        return device.ScaleTo(scale, seconds).WithEase(ease).WaitForEnd(cancellation);
    }

    /// <summary>
    /// It may go on while the size changes, hence another target. Once begun it plays out, also when nobody waits for it any more: a device
    /// that stood up at once would jerk.
    /// </summary>
    public Task ShakeAsync(Transform device, float seconds, float degrees, CancellationToken cancellation)
    {
        Tweens.Kill(device.Object);
        // In a quick series only the beginnings are seen, and those must not all go to the same side.
        side = -side;
        Tweens.Shake(
                static () => Vector3.Zero, angles => device.LocalRotation = Rotations.FromEuler(angles), seconds, new Vector3(side * degrees), Swings)
            .WithTarget(device.Object).LinkedTo(device.Object).OnEnd(() => StandUp(device));
        return world.Tasks.Delay(seconds, ClockKind.Game, cancellation);
    }

    /// <summary>Ends whatever moves a device.</summary>
    public void Rest(Transform device)
    {
        Tweens.Kill(device);
        Tweens.Kill(device.Object);
        device.LocalScale = Vector3.One;
    }

    private static void StandUp(Transform device)
    {
        if (device.Object.Exists())
            device.LocalRotation = Quaternion.Identity;
    }
}
