namespace Kestrun.Whirlix;

/// <summary>Shows early, behind a covered screen, what the player will see first: no picture is then drawn for the first time in play.</summary>
public sealed partial class WhirlixIdleCameraController
{
    private const float LeastOrbitMetres = 28;

    /// <summary>Flies around a place and comes home, also when it is cancelled.</summary>
    public async Task RunOrbitWarmupAsync(float seconds, float yawDegrees, Transform pivot, CancellationToken cancellation = default)
    {
        var place = pivot.Position;
        var away = (camera.Transform.Position - place).Planar() * 2;
        if (away.Length() < LeastOrbitMetres)
            away = (away.NormalizedOrZero() is var way && way != Vector3.Zero ? way : -Vector3.UnitZ) * LeastOrbitMetres;

        var height = MathF.Max(camera.Transform.Position.Y + (away.Length() * 0.1f), place.Y + (away.Length() * 0.4f));
        Brain.Enabled = false;
        try
        {
            for (var elapsed = 0f; elapsed < seconds; elapsed += World.Clock.UnscaledDelta)
            {
                var eye = place + Vector3.Transform(away, Rotations.AngleAxis(yawDegrees * elapsed / seconds, Vector3.UnitY));
                eye.Y = height;
                camera.Transform.SetPose(eye, Rotations.Look(place - eye));
                await World.Tasks.NextFrame(cancellation);
            }
        }
        finally
        {
            Brain.Enabled = true;
            Brain.ResetState();
        }
    }

    /// <summary>Shows the view of a run for some frames, also when it is cancelled.</summary>
    public async Task RunLaunchInGameWarmupAsync(int frames, CancellationToken cancellation = default)
    {
        HandViewOver();
        try
        {
            for (var i = 0; i < Math.Max(frames, 1); i++)
                await World.Tasks.NextFrame(cancellation);
        }
        finally
        {
            TakeViewBack();
        }
    }
}
