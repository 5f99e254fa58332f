using Engine.Audio;
using Engine.Content;

namespace QL.Sound;

/// <summary>A sound that lasts, on a source of its own. It fades in and out. A loop never begins at the same place.</summary>
public sealed class FadingLoop(AudioSource source, SoundCatalogSO catalogue, SoundPresetId preset)
{
    private static readonly SoundClipProfile Silence = new() { Volume = 0 };

    private float share;

    /// <summary>Null while nobody wants to hear it.</summary>
    private double? start;

    /// <summary>Since it was last wanted.</summary>
    private bool hasSounded;

    public bool IsPlaying => source.IsPlaying;

    /// <summary>What doesn't repeat is heard once each time that it is wanted.</summary>
    public bool HasEnded => hasSounded && !source.IsLooping && !source.IsPlaying;

    public SoundClipProfile Profile => catalogue.ContinuousPresets.GetValueOrDefault(preset, Silence);

    /// <param name="owner">What the source is added to.</param>
    public static FadingLoop Add(SceneObject owner, SoundPresetId preset) =>
        new(owner.Add<AudioSource>(), owner.World.Settings<SoundCatalogSO>(), preset);

    /// <summary>Call it every frame.</summary>
    /// <param name="isWanted">Whether it is to be heard.</param>
    /// <param name="volume">Of the moment, 0 to 1. The catalogue's own comes on top.</param>
    /// <param name="fadeSeconds">From silence to the full volume or back.</param>
    /// <param name="pitch">1 as recorded.</param>
    public void Update(bool isWanted, float volume, float fadeSeconds, float pitch = 1)
    {
        var now = source.World.Clock.Time;
        start = isWanted ? start ?? now + Profile.DelaySeconds : null;
        isWanted = now >= start;
        // Designers may have given it another file since it was last heard.
        if (isWanted && share == 0)
            (source.Clip, source.IsLooping) = (Profile.FindClip(source.World), Profile.Loop);

        hasSounded = isWanted && (hasSounded || source.IsPlaying);
        share = Numbers.MoveTowards(share, isWanted ? 1 : 0, source.World.Clock.UnscaledDelta / MathF.Max(fadeSeconds, 1e-4f));
        source.Volume = Profile.Volume * share * volume;
        source.Pitch = pitch;
        if (share == 0)
            source.Stop();
        else if (isWanted && !source.IsPlaying && !HasEnded)
            Start();
    }

    /// <summary>At once.</summary>
    public void Stop()
    {
        (share, start, hasSounded) = (0, null, false);
        source.Stop();
    }

    /// <summary>A loop goes on as if it had played unheard all the time. As long as the file is being read, this does nothing.</summary>
    private void Start()
    {
        source.Clip?.Load();
        source.Play(source.IsLooping ? source.World.Clock.UnscaledTime : 0);
        hasSounded = source.IsPlaying;
    }
}
