using Engine.Content;
using QL.Sound;

namespace Game.Films;

/// <summary>The sounds of a film, from the game's catalogue. They are heard while the game itself is silent.</summary>
/// <param name="volume">What the player has chosen, 0 to 1.</param>
internal sealed class FilmSounds(float volume, FilmClock clock) : Component, IFrameUpdate
{
    private const float HumVolume = 0.5f;
    private const float HumFadeSeconds = 0.4f;

    private OneShotSoundPool pool = null!;
    private SoundCatalogSO catalogue = null!;
    private FadingLoop hum = null!;

    public WhirlixActor? Hero { get; set; }

    public void Play(SoundPresetId preset, float loudness = 1, float pitch = 1)
    {
        if (!catalogue.OneShotPresets.ContainsKey(preset))
            GameLog.Error($"[Films] {preset} is no sound that plays once.");
        else if (volume > 0)
            pool.Play(preset, loudness, pitch, DestroyToken);
    }

    /// <summary>The hum of the whirlix, higher the faster it spins.</summary>
    public void FrameUpdate()
    {
        if (volume > 0 && Hero is { } hero)
            hum.Update(clock.IsRunning, HumVolume * volume, HumFadeSeconds, 0.8f + (0.08f * hero.Spin));
    }

    protected override void OnCreated()
    {
        catalogue = World.Settings<SoundCatalogSO>();
        pool = new OneShotSoundPool(Object, catalogue) { Volume = volume };
        hum = FadingLoop.Add(Object, SoundPresetId.SpinningTopContinuous);
    }
}
