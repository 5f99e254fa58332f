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

    protected override void OnEnabled()
    {
        GameEvents.ReloadLevelData += Prepare;
        GameEvents.ScreenChanged += Follow;
    }

    protected override void OnDisabled()
    {
        GameEvents.ReloadLevelData -= Prepare;
        GameEvents.ScreenChanged -= Follow;
        SoundLoopSlots.ReleaseLoop(ref loop);
        wanted = null;
    }

    private SoundPresetId ChoosePreset() => Levels.GetCurrentStats()?.EnvironmentTheme switch
    {
        LevelTheme.Winter => SoundPresetId.GameplayWinterAmbient,
        LevelTheme.Desert => SoundPresetId.GameplayDesertAmbient,
        LevelTheme.Japan => SoundPresetId.GameplayJapanAmbient,
        _ => SoundPresetId.GameplayAmbient,
    };

    /// <summary>While the level is still being built: the files are long, and the idle screen must not be silent.</summary>
    private void Prepare() => SoundService.Prepare(ChoosePreset());

    /// <summary>Not at the win, which already leads to the next level while the whirlix still rolls in this one.</summary>
    private void Follow(ScreenType screen)
    {
        if (!GameEvents.IsIdleScreenFree)
            return;

        var preset = ChoosePreset();
        if (preset != wanted)
            SoundLoopSlots.ReleaseLoop(ref loop);

        wanted = preset;
    }
}
