using Kestrun.Whirlix;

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

    protected override void OnEnabled() => GameEvents.ScreenChanged += Follow;

    protected override void OnDisabled()
    {
        GameEvents.ScreenChanged -= Follow;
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

    /// <summary>Not at the win, which already leads to the next level while the whirlix still rolls in this one.</summary>
    private void Follow(ScreenType screen)
    {
        if (!GameEvents.IsIdleScreenFree)
            return;

        var preset = PresetOf(Levels.GetCurrentStats()?.EnvironmentTheme);
        if (preset != wanted)
            SoundLoopSlots.ReleaseLoop(ref loop);

        wanted = preset;
    }
}
