using Game.Levels;
using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>The player's place in the sequence of released levels, from 1. It decides which level is loaded.</summary>
public interface ISpinnerFunnelService
{
    int GetCurrentFunnelLevel();

    int GetFunnelLevelCount();

    /// <summary>After the last level comes the first.</summary>
    void AdvanceFunnelLevel();

    void RetreatFunnelLevel();

    bool IsAtLastFunnelLevel();

    /// <summary>Finds the player's place by other saved numbers, where its own was damaged.</summary>
    void RestoreFunnelLevel();
}

public sealed class SpinnerFunnelService(
    LevelSettingsSO levelSettings,
    [Inject("SpinnerFunnelLevelId")] GenericParameter<int> savedLevel,
    ISpinnerAbPartsResolver? variants = null,
    [Inject("IdleVisualLevel")] GenericParameter<int>? shownLevel = null,
    [Inject("CurrentLevelID")] GenericParameter<int>? currentLevelId = null) : ISpinnerFunnelService
{
    private int Released => levelSettings.GetReleasedSpinnerLevelCount();

    /// <summary>Whoever is further than an A/B test goes plays that level to its end.</summary>
    public int GetCurrentFunnelLevel() => FunnelSlotMath.Clamp(savedLevel.Value, Released);

    /// <summary>A test may leave out the last levels, but there are no others.</summary>
    public int GetFunnelLevelCount() => Math.Min(FallbackMath.PositiveOr(variants?.GetFunnelSlotCount() ?? 0, Released), Released);

    public void AdvanceFunnelLevel() => Set(FunnelSlotMath.Next(GetCurrentFunnelLevel(), GetFunnelLevelCount()));

    public void RetreatFunnelLevel() => Set(FunnelSlotMath.Previous(GetCurrentFunnelLevel(), GetFunnelLevelCount()));

    public bool IsAtLastFunnelLevel() => GetCurrentFunnelLevel() >= GetFunnelLevelCount();

    /// <summary>What players read counts on after the last level. It is younger than the game, and begins at 1 for whoever came before.</summary>
    public void RestoreFunnelLevel()
    {
        if (savedLevel.Value > 0)
            return;

        var known = shownLevel is { Value: > 1 } ? shownLevel.Value : currentLevelId?.Value ?? 1;
        savedLevel.Value = ((Math.Max(known, 1) - 1) % GetFunnelLevelCount()) + 1;
    }

    private void Set(int level)
    {
        savedLevel.Value = level;
        SaveStore.SaveParameters();
    }
}
