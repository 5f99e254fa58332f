namespace Engine.Platform.Desktop;

/// <summary>Goes on with the frames, so that on a slow machine no more comes back or runs out during a run than on a fast one.</summary>
internal sealed class FrameTime(Clock clock) : TimeProvider
{
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => TimeSpan.FromSeconds(clock.RealTime).Ticks;
}
