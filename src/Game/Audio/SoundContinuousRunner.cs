using Engine.Audio;

namespace QL.Sound;

/// <summary>Plays one loop at a time on a bus. The newest one fades in over the last, unless that one matters more.</summary>
/// <param name="owner">Carries a source for each loop that was played.</param>
public sealed class SoundContinuousRunner(SceneObject owner)
{
    private readonly Dictionary<SoundClipProfile, FadingLoop> loops = [];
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
        }
    }

    private double Now => owner.World.Clock.Time;

    public ISoundLoopHandle? Play(SoundClipProfile profile, AudioClip clip)
    {
        if (Volume <= 0 || current?.Profile.Priority > profile.Priority)
            return null;

        clip.Load();
        if (!loops.TryGetValue(profile, out var loop))
            loops[profile] = loop = FadingLoop.Add(owner, profile, clip);

        return current = new Run(this, profile, loop, Now + profile.DelaySeconds);
    }

    /// <summary>Call it every frame.</summary>
    /// <param name="presence">1 as loud as the player has chosen; less when something else is to be heard.</param>
    public void Update(float presence = 1)
    {
        if (current?.HasEnded() == true)
            current = null;

        foreach (var (profile, loop) in loops)
            loop.Update(current?.Loop == loop && Now >= current.Start, Volume * presence, profile.FadeSeconds);
    }

    /// <summary>At once, whatever plays.</summary>
    public void Stop()
    {
        current = null;
        foreach (var loop in loops.Values)
            loop.Stop();
    }

    private sealed class Run(SoundContinuousRunner runner, SoundClipProfile profile, FadingLoop loop, double start) : ISoundLoopHandle
    {
        private bool hasStarted;

        public SoundClipProfile Profile => profile;

        public FadingLoop Loop => loop;

        public double Start => start;

        public bool IsPlaying => runner.current == this;

        public void Stop()
        {
            if (IsPlaying)
                runner.current = null;
        }

        /// <summary>Only those do that don't repeat. One that is still being read has not.</summary>
        public bool HasEnded()
        {
            hasStarted |= loop.IsPlaying;
            return !profile.Loop && hasStarted && !loop.IsPlaying;
        }
    }
}
