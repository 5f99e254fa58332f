using Engine.Motion;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>How devices swell and rattle. Upgrades may follow each other faster than these end; a new one takes over from the last.</summary>
public sealed class UpgradeDeviceMotions(GameWorld world)
{
    private const string Punch = "WhirlixUpgradeScalePunch";
    private const string Shake = "WhirlixUpgradeRotationShake";

    private Tweens Tweens => world.Get<Tweens>();

    public async Task PunchAsync(Transform device, MinorScalePunchSettings punch, CancellationToken cancellation)
    {
        Tweens.Kill(Punch);
        try
        {
            await Tweens.Sequence().WithId(Punch).LinkedTo(device.Object)
                .Append(device.ScaleTo(punch.PeakScale, punch.UpDuration).WithEase(Ease.OutQuad))
                .Append(device.ScaleTo(1, punch.DownDuration).WithEase(Ease.InOutQuad))
                .WaitForEnd(cancellation);
        }
        finally
        {
            if (device.Object.Exists())
                device.LocalScale = Vector3.One;
        }
    }

    public Task ShakeAsync(Transform device, float seconds, float degrees, CancellationToken cancellation)
    {
        // Stopped halfway, the device would stay crooked.
        Tweens.Kill(Shake, complete: true);
        return device.ShakeRotation(seconds, new Vector3(degrees)).WithId(Shake).WaitForEnd(cancellation);
    }
}
