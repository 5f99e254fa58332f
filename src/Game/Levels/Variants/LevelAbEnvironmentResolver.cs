using Game.Levels;
using QuarletSDK.ParameterSystem;
using RemoteConfig;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>
/// The A/B test "levelAb" puts other landscapes in the place of those that are played. Its players go from slot to slot, counted
/// from 1, beside the sequence of levels under which their progress is saved.
/// </summary>
public interface ILevelAbEnvironmentResolver
{
    /// <summary>0 for players without such a variant.</summary>
    int GetSlotCount();

    int GetCurrentSlot();

    bool TryGetOverride(int slot, out LevelTerrainRequest terrain);

    /// <summary>The number of the level whose landscape stands there, and whose goals hold.</summary>
    bool TryMapSlotToLevel(int slot, out int level);

    /// <summary>After the last slot comes the first.</summary>
    void AdvanceSlot();

    void RetreatSlot();
}

/// <param name="savedSlot">0 as long as the player is not in the test.</param>
/// <param name="world">Has a scene for each level that there is. Without one all are believed.</param>
public sealed class LevelAbEnvironmentResolver(
    LevelVariants variants,
    LevelAbEnvironmentCatalogSO catalogue,
    [Inject("LevelAbFunnelSlotId")] GenericParameter<int> savedSlot,
    ISpinnerFunnelService funnel,
    GameWorld? world = null) : ILevelAbEnvironmentResolver
{
    private readonly HashSet<string>? scenes = world?.Scenes.Names.ToHashSet();
    private readonly HashSet<LevelTerrainRequest> missed = [];

    private VariantFunnelEnvironments? Row => catalogue.Variants.FindVariantOrDefault(variants.Landscapes, LevelAbEnvironmentCatalogSO.Standard);

    public int GetSlotCount() => Row?.LevelAssetKeys.Count ?? 0;

    /// <summary>Whoever joins the test goes on where they are.</summary>
    public int GetCurrentSlot() =>
        FunnelSlotMath.Clamp(savedSlot.Value > 0 ? savedSlot.Value : funnel.GetCurrentFunnelLevel(), GetSlotCount());

    public bool TryGetOverride(int slot, out LevelTerrainRequest terrain)
    {
        var found = Row?.TerrainAt(slot);
        terrain = found ?? default;
        return found is not null && Exists(terrain);
    }

    public bool TryMapSlotToLevel(int slot, out int level)
    {
        level = 0;
        return TryGetOverride(slot, out var terrain) && LevelAssetKey.TryParseLevelNumber(terrain.AssetKey, out level);
    }

    public void AdvanceSlot() => Move(FunnelSlotMath.Next(GetCurrentSlot(), GetSlotCount()));

    public void RetreatSlot() => Move(FunnelSlotMath.Previous(GetCurrentSlot(), GetSlotCount()));

    private bool Exists(LevelTerrainRequest level)
    {
        if (scenes is null || (level.ContainerKey == LevelTerrainRequest.Levels && scenes.Contains(level.AssetKey)))
            return true;

        if (missed.Add(level))
            GameLog.Error($"[LevelAb] There is no level '{level.AssetKey}' in '{level.ContainerKey}'. Players keep their own there.");

        return false;
    }

    private void Move(int slot)
    {
        savedSlot.Value = GetSlotCount() == 0 ? 0 : slot;
        SaveStore.SaveParameters();
    }
}

public static class LevelAbEnvironments
{
    /// <summary>Which level's landscape and goals are played now: a slot of the test, or else the player's level.</summary>
    public static int CurrentLevel(this ILevelAbEnvironmentResolver? environments, ISpinnerFunnelService funnel) =>
        environments?.GetSlotCount() > 0 ? environments.GetCurrentSlot() : funnel.GetCurrentFunnelLevel();

    /// <summary>The number under which the goals and stats of a slot stand, or else of a level.</summary>
    public static int StatsLevelOf(this ILevelAbEnvironmentResolver? environments, int level) =>
        environments?.TryMapSlotToLevel(level, out var mapped) == true ? mapped : level;
}
