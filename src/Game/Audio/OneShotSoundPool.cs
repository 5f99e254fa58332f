using Engine.Audio;

namespace QL.Sound;

/// <summary>Plays sounds that come and go on a few sources. When all are busy, the oldest sound gives way.</summary>
/// <param name="owner">Carries the sources.</param>
public sealed class OneShotSoundPool(SceneObject owner, SoundCatalogSO catalogue)
{
    /// <summary>What begins within this many seconds is heard as one.</summary>
    private const double OneMoment = 0.06;

    private readonly List<AudioSource> sources = [];
    private readonly List<Shot> playing = [];
    private readonly Random random = new(1);
    private readonly GameWorld world = owner.World;

    /// <summary>Of all sounds, 0 to 1. At 0 they end.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            if (value <= 0)
                StopAll();

            foreach (var shot in playing)
                shot.Source.Volume = shot.OwnVolume * value;
        }
    }

    /// <summary>The first time a sound may come late, since its file must be read.</summary>
    public void Play(SoundPresetId preset, float volume, float pitch, CancellationToken cancellation)
    {
        if (catalogue.TryGetOneShot(preset, out var profile) && profile.FindClip(world) is { } clip)
            PlayAsync(preset, profile, clip, volume, pitch, cancellation).Forget(profile.SoundKey);
    }

    public void StopPreset(SoundPresetId preset)
    {
        foreach (var shot in playing)
        {
            if (shot.Preset == preset)
                shot.Source.Stop();
        }
    }

    public void StopAll()
    {
        foreach (var source in sources)
            source.Stop();

        playing.Clear();
    }

    private async Task PlayAsync(
        SoundPresetId preset, SoundClipProfile profile, AudioClip clip, float volume, float pitch, CancellationToken cancellation)
    {
        if (profile.DelaySeconds > 0)
            await world.Tasks.Delay(profile.DelaySeconds, ClockKind.Game, cancellation);

        if (await clip.IsLoadedAsync(world, cancellation) && Volume > 0)
        {
            var spread = profile.Spread;
            Start(preset, clip, profile.Volume * volume * (1 - Any(spread)), pitch * (1 + Any(spread) - Any(spread)));
        }
    }

    private float Any(float most) => random.NextSingle() * most;

    private void Start(SoundPresetId preset, AudioClip clip, float volume, float pitch)
    {
        playing.RemoveAll(static shot => !shot.Source.IsPlaying);
        var now = world.Clock.UnscaledTime;
        // Or a pile of crates would drown everything else.
        var together = 1;
        foreach (var shot in playing)
            together += shot.Source.Clip == clip && now - shot.Start < OneMoment ? 1 : 0;

        volume /= together;
        var source = FindFree();
        source.Stop();
        (source.Clip, source.Volume, source.Pitch) = (clip, volume * Volume, pitch);
        source.Play();
        playing.Add(new Shot(preset, source, volume, now));
    }

    private AudioSource FindFree()
    {
        if (playing.Count >= catalogue.OneShotSources)
        {
            var oldest = playing[0].Source;
            playing.RemoveAt(0);
            return oldest;
        }

        if (sources.Find(static source => !source.IsPlaying) is { } free)
            return free;

        sources.Add(owner.Add<AudioSource>());
        return sources[^1];
    }

    private readonly record struct Shot(SoundPresetId Preset, AudioSource Source, float OwnVolume, double Start);
}

internal static class ClipLoading
{
    /// <summary>Waits until the clip can be played. False for one that can't be read, which the engine has reported.</summary>
    public static async Task<bool> IsLoadedAsync(this AudioClip clip, GameWorld world, CancellationToken cancellation)
    {
        clip.Load();
        if (clip.State != ClipState.Loaded)
            await world.Tasks.Until(() => clip.State != ClipState.Loading, cancellation);

        return clip.State == ClipState.Loaded;
    }
}
