using Kestrun.Whirlix;
using Scriptables;

namespace QL.Sound;

/// <summary>Lets the landscape of the level be heard, from the first idle screen on and quietly below the runs.</summary>
public sealed class LevelAmbienceController : Component, IFrameUpdate
{
    private SoundPresetId? wanted;
    private ISoundLoopHandle? loop;

    [Inject]
    public IWhirlixStatsProvider Levels { get; set; } = null!;

    /// <summary>Starts it again when the player has switched it off and on.</summary>
    public void FrameUpdate()
    {
        if (wanted is { } preset && SoundService.MusicEnabled)
            SoundLoopSlots.EnsureLoop(preset, ref loop);
    }

    protected override void OnEnabled()
    {
        GameEvents.ScreenChanged += Begin;
        GameEvents.IdleWorldBuilt += Follow;
    }

    protected override void OnDisabled()
    {
        GameEvents.ScreenChanged -= Begin;
        GameEvents.IdleWorldBuilt -= Follow;
        SoundLoopSlots.ReleaseLoop(ref loop);
        wanted = null;
    }

    private static SoundPresetId PresetOf(LevelTheme? theme) => theme switch
    {
        LevelTheme.Winter => SoundPresetId.GameplayWinterAmbient,
        LevelTheme.Desert => SoundPresetId.GameplayDesertAmbient,
        LevelTheme.Japan => SoundPresetId.GameplayJapanAmbient,
        _ => SoundPresetId.GameplayAmbient,
    };

    private void Begin(ScreenType screen)
    {
        if (wanted is null && GameEvents.CurrentScreen == ScreenType.Idle)
            Choose();
    }

    /// <summary>Not before the world is another one: a won level is saved as such while the whirlix still rolls there.</summary>
    private void Follow()
    {
        if (wanted is not null)
            Choose();
    }

    private void Choose()
    {
        var preset = PresetOf(Levels.GetCurrentStats()?.EnvironmentTheme);
        if (preset != wanted)
            SoundLoopSlots.ReleaseLoop(ref loop);

        wanted = preset;
    }
}
