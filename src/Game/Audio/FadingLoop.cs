using Engine.Audio;
using Engine.Content;

namespace QL.Sound;

/// <summary>A loop on a source of its own. It fades in and out, and never begins at the same place.</summary>
public sealed class FadingLoop(AudioSource source, SoundClipProfile profile)
{
    private float share;

    public bool IsPlaying => source.IsPlaying;

    /// <summary>Null for a preset without a sound.</summary>
    /// <param name="owner">What the source is added to.</param>
    public static FadingLoop? Add(SceneObject owner, SoundPresetId preset) =>
        owner.World.Find<SettingsStore>()?.Get<SoundCatalogSO>().ContinuousPresets.GetValueOrDefault(preset) is { } profile
        && owner.World.Find<ContentStore>()?.LoadOptional<AudioClip>(profile.SoundKey, "The game goes on without this sound.") is { } clip
            ? Add(owner, profile, clip)
            : null;

    public static FadingLoop Add(SceneObject owner, SoundClipProfile profile, AudioClip clip) =>
        new(owner.Add(new AudioSource { Clip = clip, IsLooping = profile.Loop }), profile);

    /// <summary>Call it every frame.</summary>
    /// <param name="isWanted">Whether it is to be heard.</param>
    /// <param name="volume">Of the moment, 0 to 1. The catalogue's own comes on top.</param>
    /// <param name="fadeSeconds">From silence to the full volume or back.</param>
    /// <param name="pitch">1 as recorded.</param>
    public void Update(bool isWanted, float volume, float fadeSeconds, float pitch = 1)
    {
        share = Numbers.MoveTowards(share, isWanted ? 1 : 0, source.World.Clock.UnscaledDelta / MathF.Max(fadeSeconds, 1e-4f));
        source.Volume = profile.Volume * share * volume;
        source.Pitch = pitch;
        if (share == 0)
            source.Stop();
        else if (isWanted && !source.IsPlaying)
            Start();
    }

    /// <summary>At once.</summary>
    public void Stop()
    {
        share = 0;
        source.Stop();
    }

    /// <summary>As if it had played unheard all the time. As long as the file is being read, this does nothing.</summary>
    private void Start()
    {
        source.Clip!.Load();
        source.Play(source.World.Clock.UnscaledTime);
    }
}
