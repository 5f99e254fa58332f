using Engine.Content;
using Engine.Graphics;
using Game.World.Lighting;
using Game.World.Scenery;
using RemoteConfig;
using Utilities;
using Utilities.Quality;

namespace Kestrun.LevelDesign;

/// <summary>
/// Gives the plants of a level cheap materials on tiers below <see cref="QualityLevel.MidHigh"/> and in the test of the clear view, and their
/// own again elsewhere. Single trees may have the cheap ones everywhere.
/// </summary>
internal sealed class TreeFoliageLowMaterialApplier(IReadOnlyList<SceneryModel> plants) : Component
{
    private const string CutOut = "CUTOUT";

    private readonly Dictionary<SceneryModel, SceneryDress> dresses =
        plants.ToDictionary(static plant => plant, static plant => new SceneryDress(plant));

    /// <summary>One for each of theirs, so that plants still share them.</summary>
    private readonly Dictionary<(Material, bool IsLit), Material> solid = [];

    private SettingsStore settings = null!;
    private QualityController? quality;

    [Inject]
    public IRemoteConfig? Remote { get; set; }

    /// <summary>Null for what always has its own materials.</summary>
    public SceneryDress? DressOf(SceneryModel model) => dresses.GetValueOrDefault(model);

    protected override void OnCreated() => (settings, quality) = (World.Get<SettingsStore>(), World.Find<QualityController>());

    protected override void OnEnabled()
    {
        settings.Changed += Apply;
        quality?.TierChanged += Apply;
        Remote?.AddFetchedListener(Apply);
        Apply();
    }

    protected override void OnDisabled()
    {
        settings.Changed -= Apply;
        quality?.TierChanged -= Apply;
        Remote?.RemoveFetchedListener(Apply);
    }

    private void Apply(QualityLevel tier) => Apply();

    private void Apply()
    {
        var band = World.Settings<QualityBandSettingsSO>();
        var isLow = quality?.CurrentTier < QualityLevel.MidHigh || Remote?.SeesFar() == true;
        foreach (var (plant, dress) in dresses)
        {
            var usesCatalog = plant.IsForcedLow || (isLow && band.UseAuthoredLowFoliageMaterialsOnLowBand);
            var isSolid = plant.IsForcedLow || (isLow && band.DisableTreeFoliageAlphaClipOnLowBand);
            dress.Change(stock => (usesCatalog ? FindLow(stock) : null) ?? (isSolid ? ToSolid(stock, isLit: false) : stock));
        }

        if (isLow && GameLog.IsEnabled)
            LogCheapPath();
    }

    private void LogCheapPath()
    {
        var mappings = World.Settings<TreeFoliageLowMaterialCatalogSO>().Mappings.Count;
        var swapped = dresses.Values.Count(static dress => !dress.IsOwn);
        GameLog.Info($"[TreeFoliageQuality] Cheap-path apply mappings={mappings} swappedModels={swapped}");
    }

    private Material? FindLow(Material stock) =>
        World.Settings<TreeFoliageLowMaterialCatalogSO>().FindLowMaterial(stock.Name) is { } name
        && World.Get<ContentStore>().LoadOptional<Material>(name, $"Plants have '{stock.Name}' at every quality.") is { } low
            ? ToSolid(low, isLit: true)
            : null;

    /// <summary>Cutting leaves out of a picture costs much: only a pixel that was painted tells whether it hides what is behind it.</summary>
    private Material ToSolid(Material material, bool isLit)
    {
        if (!material.Keywords.Contains(CutOut))
            return material;

        if (!solid.TryGetValue((material, isLit), out var copy))
            solid.Add((material, isLit), copy = (isLit ? material.Copy() : ToUnlit(material)).SetKeyword(CutOut, false));

        return copy;
    }

    private static Material ToUnlit(Material material)
    {
        var copy = material.Copy(shader: "unlit").SetKeyword("FOGGED");
        copy.Cull = CullMode.Back;
        return copy;
    }
}
