using Engine.Audio;

namespace QL.Sound;

/// <summary>Plays one loop at a time on the source of a bus. The newest one plays, unless a more important one does.</summary>
public sealed class SoundContinuousRunner(GameWorld world, AudioSource source)
{
    private Run? current;

    /// <summary>Of the bus, 0 to 1. At 0 the loop ends; its owner starts it again.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            if (value <= 0)
                Stop();
            else if (current is { } run)
                source.Volume = run.Profile.Volume * value;
        }
    }

    public bool IsPlaying => source.IsPlaying;

    public ISoundLoopHandle? Play(SoundClipProfile profile, AudioClip clip, CancellationToken cancellation)
    {
        if (Volume <= 0 || (current is { IsPlaying: true } && current.Profile.Priority > profile.Priority))
            return null;

        var run = new Run(this, profile);
        current = run;
        Start(run, clip, cancellation).Forget($"Playing '{profile.SoundKey}'");
        return run;
    }

    public void Stop()
    {
        current = null;
        source.Stop();
    }

    /// <summary>The last loop sounds on until the new one can take over.</summary>
    private async Task Start(Run run, AudioClip clip, CancellationToken cancellation)
    {
        if (run.Profile.DelaySeconds > 0)
            await world.Tasks.Delay(run.Profile.DelaySeconds, ClockKind.Game, cancellation);

        var isLoaded = await clip.IsLoadedAsync(world, cancellation);
        if (current != run)
            return;

        if (!isLoaded)
        {
            Stop();
            return;
        }

        source.Stop();
        (source.Clip, source.IsLooping, source.Volume) = (clip, run.Profile.Loop, run.Profile.Volume * Volume);
        source.Play();
        run.HasStarted = true;
    }

    private sealed class Run(SoundContinuousRunner runner, SoundClipProfile profile) : ISoundLoopHandle
    {
        public SoundClipProfile Profile { get; } = profile;

        public bool HasStarted { get; set; }

        /// <summary>One that is still being read counts; one that has come to its end does not.</summary>
        public bool IsPlaying => runner.current == this && (!HasStarted || runner.IsPlaying);

        public void Stop()
        {
            if (runner.current == this)
                runner.Stop();
        }
    }
}
