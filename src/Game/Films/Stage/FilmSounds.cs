using Engine.Audio;
using Engine.Content;
using QL.Sound;

namespace Game.Films;

/// <summary>The sounds of a film, from the game's catalogue. They are heard while the game itself is silent.</summary>
/// <param name="volume">What the player has chosen, 0 to 1.</param>
internal sealed class FilmSounds(float volume) : Component
{
    private const int Sources = 8;

    private OneShotSoundPool pool = null!;
    private SoundCatalogSO catalogue = null!;

    public void Play(SoundPresetId preset, float loudness = 1, float pitch = 1)
    {
        if (volume > 0 && Find(preset) is { } sound)
            pool.PlayAsync(sound.Profile, sound.Clip, loudness, pitch, DestroyToken).Forget($"Playing {preset} in a film");
    }

    /// <summary>So that none comes late.</summary>
    public void Prepare(SoundPresetId preset) => Find(preset)?.Clip.Load();

    protected override void OnCreated()
    {
        catalogue = World.Get<SettingsStore>().Get<SoundCatalogSO>();
        pool = new OneShotSoundPool(World, [.. Enumerable.Range(0, Sources).Select(_ => Object.Add<AudioSource>())]) { Volume = volume };
    }

    private (SoundClipProfile Profile, AudioClip Clip)? Find(SoundPresetId preset) =>
        catalogue.OneShotPresets.TryGetValue(preset, out var profile)
        && World.Get<ContentStore>().LoadOptional<AudioClip>(profile.SoundKey, "The film goes on without this sound.") is { } clip
            ? (profile, clip)
            : null;
}
