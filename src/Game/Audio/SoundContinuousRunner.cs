using Engine.Audio;

namespace QL.Sound;

/// <summary>Plays one loop at a time on a bus. The newest one fades in over the last, unless that one matters more.</summary>
/// <param name="owner">Carries a source for each loop that was played.</param>
public sealed class SoundContinuousRunner(SceneObject owner, SoundCatalogSO catalogue)
{
    private readonly Dictionary<SoundPresetId, FadingLoop> loops = [];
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

    /// <summary>Not while the last loop only fades away, nor after the end of one that doesn't repeat.</summary>
    public bool IsPlaying => current is { Loop.HasEnded: false };

    public ISoundLoopHandle? Play(SoundPresetId preset)
    {
        if (!loops.TryGetValue(preset, out var loop))
            loops[preset] = loop = new FadingLoop(owner.Add<AudioSource>(), catalogue, preset);

        if (Volume <= 0 || (IsPlaying && current?.Loop.Profile.Priority > loop.Profile.Priority))
            return null;

        // Somebody else wants to hear it.
        if (loop.HasEnded)
            loop.Stop();

        return current = new Run(this, loop);
    }

    /// <summary>Call it every frame.</summary>
    /// <param name="presence">1 as loud as the player has chosen; less when something else is to be heard.</param>
    public void Update(float presence = 1)
    {
        foreach (var loop in loops.Values)
            loop.Update(current?.Loop == loop, Volume * presence, loop.Profile.FadeSeconds);
    }

    /// <summary>At once, whatever plays.</summary>
    public void Stop()
    {
        current = null;
        foreach (var loop in loops.Values)
            loop.Stop();
    }

    private sealed class Run(SoundContinuousRunner runner, FadingLoop loop) : ISoundLoopHandle
    {
        public FadingLoop Loop => loop;

        public bool IsPlaying => runner.current == this;

        public void Stop()
        {
            if (IsPlaying)
                runner.current = null;
        }
    }
}
