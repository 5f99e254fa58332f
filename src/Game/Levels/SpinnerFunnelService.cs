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
}

public sealed class SpinnerFunnelService(
    LevelSettingsSO levelSettings,
    [Inject("SpinnerFunnelLevelId")] GenericParameter<int> savedLevel,
    ISpinnerAbPartsResolver? variants = null) : ISpinnerFunnelService
{
    private int Released => levelSettings.GetReleasedSpinnerLevelCount();

    /// <summary>Whoever is further than an A/B test goes plays that level to its end.</summary>
    public int GetCurrentFunnelLevel() => Math.Clamp(savedLevel.Value, 1, Released);

    /// <summary>A test may leave out the last levels, but there are no others.</summary>
    public int GetFunnelLevelCount() => variants?.GetFunnelSlotCount() is > 0 and var count ? Math.Min(count, Released) : Released;

    public void AdvanceFunnelLevel() => Set(IsAtLastFunnelLevel() ? 1 : GetCurrentFunnelLevel() + 1);

    public void RetreatFunnelLevel() => Set(GetCurrentFunnelLevel() == 1 ? GetFunnelLevelCount() : GetCurrentFunnelLevel() - 1);

    public bool IsAtLastFunnelLevel() => GetCurrentFunnelLevel() >= GetFunnelLevelCount();

    private void Set(int level)
    {
        savedLevel.Value = level;
        SaveStore.SaveParameters();
    }
}
