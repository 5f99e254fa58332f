/*
 * Connects SoundService with the catalogue and the player's settings. While enabled it is
 * SoundService.Player: single sounds go to a pool, loops to the runner of their bus. The two
 * parameters hold percents, which become volumes for the pool, the runners and the switches in
 * SoundService. OnCreated has to build the pool and the runners before OnEnabled applies volumes
 * to them; FrameUpdate then drives the fades.
 */
using Engine.Audio;
using Managers;
using QuarletSDK.ParameterSystem;

namespace QL.Sound;

/// <summary>The sound player of the game: plays presets from the catalogue at the volumes that the player has chosen.</summary>
public sealed partial class SoundServiceBootstrap : Component, ISoundPlayer, IFrameUpdate
{
    /// <summary>What is left of the landscape while a new part is shown. So even the breath before the part comes is heard.</summary>
    private const float PresenceBehindUpgrade = 0.35f;

    /// <summary>
    /// At 2 per second the way from 1 down to 0.35 takes about a third of a second.
    /// </summary>
    private const float PresenceChangePerSecond = 2;

    private OneShotSoundPool oneShots = null!;

    /// <summary>One for each <see cref="SoundBus"/>.</summary>
    private SoundContinuousRunner[] loops = [];

    private bool isUpgradeShown;
    private float presence = 1;

    [Inject]
    public SoundCatalogSO Catalog { get; set; } = null!;

    [Inject("SoundFX")]
    public GenericParameter<float> SoundVolume { get; set; } = null!;

    [Inject("Music")]
    public GenericParameter<float> MusicVolume { get; set; } = null!;

    public void Play(SoundPresetId preset, float volume, float pitch) => oneShots.Play(preset, volume, pitch, DestroyToken);

    /// <summary>
    /// Null when the catalogue has no such loop, its bus is switched off or no clip is found, and
    /// also when the runner keeps a loop of higher priority.
    /// </summary>
    public ISoundLoopHandle? StartLoop(SoundPresetId preset)
    {
        if (!Catalog.TryGetContinuous(preset, out var profile) || !SoundService.IsBusEnabled(profile.Bus) || profile.FindClip(World) is not { } clip)
            return null;

        clip.Load();
        return RunnerOf(profile.Bus).Play(preset);
    }

    public void Prepare(SoundPresetId preset)
    {
        Catalog.OneShotPresets.GetValueOrDefault(preset)?.FindClip(World)?.Load();
        Catalog.ContinuousPresets.GetValueOrDefault(preset)?.FindClip(World)?.Load();
    }

    public bool IsBusPlaying(SoundBus bus) =>
        RunnerOf(bus).IsPlaying || (bus == SoundBus.Ambient && RunnerOf(SoundBus.Wind).IsPlaying);

    public void StopBus(SoundBus bus)
    {
        RunnerOf(bus).Stop();
        if (bus == SoundBus.Ambient)
            RunnerOf(SoundBus.Wind).Stop();
    }

    public void StopOneShots(SoundPresetId? preset)
    {
        if (preset is { } only)
            oneShots.StopPreset(only);
        else
            oneShots.StopAll();
    }

    public void FrameUpdate()
    {
        // Unscaled time, so the change goes on while the game's own clock is slowed or halted.
        // Loops on the Sfx bus get 1 below and don't step back.
        presence = Numbers.MoveTowards(presence, isUpgradeShown ? PresenceBehindUpgrade : 1, World.Clock.UnscaledDelta * PresenceChangePerSecond);
        foreach (var runner in loops)
            runner.Update(runner == RunnerOf(SoundBus.Sfx) ? 1 : presence);
    }

    protected override void OnCreated()
    {
        oneShots = new OneShotSoundPool(Object, Catalog);
        // RunnerOf takes the number of a bus as index, so the values of SoundBus must run from 0
        // without gaps. A new runner has volume 0 and refuses to play until ApplyVolumes has
        // raised it.
        loops = [.. Enum.GetValues<SoundBus>().Select(_ => new SoundContinuousRunner(Object, Catalog))];
    }

    protected override void OnEnabled()
    {
        SoundService.Player = this;
        SoundVolume.ValueChanged += ApplySoundVolume;
        MusicVolume.ValueChanged += ApplyMusicVolume;
        GameEvents.SoundEnabledChanged += ApplySuspension;
        GameEvents.UpgradePresentationBusyChanged += MakeRoom;
        HearOlderCode();
        // The events only report changes, so the values that hold already are applied here.
        ApplyVolumes();
        Preload();
    }

    protected override void OnDisabled()
    {
        StopAll();
        SoundService.Player = null;
        SoundVolume.ValueChanged -= ApplySoundVolume;
        MusicVolume.ValueChanged -= ApplyMusicVolume;
        GameEvents.SoundEnabledChanged -= ApplySuspension;
        GameEvents.UpgradePresentationBusyChanged -= MakeRoom;
        IgnoreOlderCode();
    }

    /// <summary>The settings hold percents; a damaged file may hold anything.</summary>
    private static float ToVolume(float percent) =>
        SoundManager.IsSuspended ? 0 : float.IsFinite(percent) ? Numbers.Clamp01(percent / 100) : 1;

    private SoundContinuousRunner RunnerOf(SoundBus bus) => loops[(int)bus];

    private void ApplyVolumes()
    {
        ApplySoundVolume(SoundVolume.Value);
        ApplyMusicVolume(MusicVolume.Value);
    }

    private void ApplySoundVolume(float percent)
    {
        // 50 gives 0.5, 150 gives 1, and NaN gives full volume. At 0 the runner's setter also
        // stops its loops.
        var volume = ToVolume(percent);
        (SoundService.SoundEffectsEnabled, SoundService.SoundEffectsVolume) = (volume > 0, volume);
        (oneShots.Volume, RunnerOf(SoundBus.Sfx).Volume) = (volume, volume);
    }

    /// <summary>
    /// Wind follows the music setting too, in line with SoundService.IsBusEnabled.
    /// </summary>
    private void ApplyMusicVolume(float percent)
    {
        var volume = ToVolume(percent);
        SoundService.MusicEnabled = volume > 0;
        (RunnerOf(SoundBus.Ambient).Volume, RunnerOf(SoundBus.Wind).Volume) = (volume, volume);
    }

    private void MakeRoom(bool isShown) => isUpgradeShown = isShown;

    /// <summary>
    /// The volumes depend on SoundManager.IsSuspended, which is set before the event is raised, not
    /// on the argument. After a resume they are back, but stopped loops stay silent until somebody
    /// starts them again.
    /// </summary>
    private void ApplySuspension(bool isOn)
    {
        ApplyVolumes();
        if (!isOn)
            StopAll();
    }

    private void StopAll()
    {
        oneShots.StopAll();
        foreach (var runner in loops)
            runner.Stop();
    }

    /// <summary>
    /// While the world is being built, so that no sound comes late. Landscapes are long, and a level needs only its own:
    /// whoever plays it asks for it with <see cref="Prepare"/>.
    /// </summary>
    private void Preload()
    {
        var shortLoops = Catalog.ContinuousPresets.Values.Where(static loop => loop.Bus != SoundBus.Ambient);
        // A profile without a clip for this world gives null, which OfType drops.
        var clips = Catalog.OneShotPresets.Values.Concat(shortLoops).Select(profile => profile.FindClip(World)).OfType<AudioClip>();
        AudioClip.LoadInTurn([.. clips]).Forget("Decoding the sounds");
    }
}
