using Engine.Graphics;
using Game.World.Grass;
using Utilities;

namespace TheOrvanel;

/// <summary>All that can be mown on one piece of land, whatever its kinds.</summary>
public sealed class GrassSystem(GrassCell[] cells, Material material) : Component
{
    private readonly Bounds bounds = cells.Aggregate(Bounds.Empty, static (all, cell) => all.Include(cell.Bounds));
    private readonly List<(GrassKind Kind, GrassRenderer Renderer)> renderers = [];

    /// <summary>Cells in which something grows back.</summary>
    private readonly List<GrassCell> growing = [];
    private GrassManager? manager;
    private QualityController? quality;

    /// <summary>In percent: once the meadow stands there, whenever something is cut, and whenever something stands again.</summary>
    public event Action<float>? CutGrassPercentageChanged;

    public int TotalInstanceCount { get; } = cells.Sum(static cell => cell.Count);

    public int CutInstanceCount => cells.Sum(static cell => cell.CutCount);

    public float CutGrassPercentage => TotalInstanceCount == 0 ? 0 : 100f * CutInstanceCount / TotalInstanceCount;

    /// <summary>Cuts what something has passed on its way.</summary>
    /// <param name="cut">Gets the tufts that weren't fully cut before.</param>
    public void Cut(Vector3 from, Vector3 to, float radius, List<CutTuft> cut)
    {
        var before = cut.Count;
        var around = Bounds.Empty.Include(from).Include(to).Expand(radius);
        if (!bounds.Intersects(around))
            return;

        foreach (var cell in cells)
        {
            if (!cell.Bounds.Intersects(around))
                continue;

            cell.Cut(from, to, radius, cut);
            if (cell is { CutCount: > 0, Kind.RegrowSeconds: >= 0 } && !growing.Contains(cell))
                growing.Add(cell);
        }

        if (cut.Count == before)
            return;

        GrassCutFrameMarker.MarkCutThisFrame(World.Clock);
        CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    /// <summary>Lets grow on what was cut, if its kind does so.</summary>
    /// <param name="low">Gets the tufts that aren't whole yet.</param>
    public void Grow(float seconds, List<CutTuft> low)
    {
        var risen = 0;
        for (var i = growing.Count - 1; i >= 0; i--)
        {
            var cell = growing[i];
            risen += cell.CutCount;
            cell.Grow(seconds, low);
            risen -= cell.CutCount;
            if (cell.CutCount == 0)
                growing.RemoveAt(i);
        }

        if (risen > 0)
            CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    public void ResetCutState()
    {
        growing.Clear();
        foreach (var cell in cells)
            cell.GrowBack();

        CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    /// <summary>Whether grass grows at a place or within the radius around it, whatever its height. Cut grass counts too.</summary>
    public bool ContainsXZ(Vector3 position, float radius)
    {
        if (!IsAbove(bounds, position, radius))
            return false;

        foreach (var cell in cells)
        {
            if (IsAbove(cell.Bounds, position, radius) && cell.GrowsAt(position, radius))
                return true;
        }

        return false;
    }

    protected override void OnCreated()
    {
        (manager, quality) = (Object.GetInParents<GrassManager>(), World.Find<QualityController>());
        foreach (var kind in cells.GroupBy(static cell => cell.Kind))
            renderers.Add((kind.Key, Object.Add(new GrassRenderer([.. kind]) { Material = material })));
    }

    protected override void OnEnabled()
    {
        quality?.TierChanged += UseModels;
        UseModels(default);
        manager?.RegisterSystem(this);
        GrassAreaQuery.Register(this);
        CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    protected override void OnDisabled()
    {
        // The launcher's reset reaches only meadows that are awake, and the first one sleeps at the end of a long run.
        ResetCutState();
        quality?.TierChanged -= UseModels;
        manager?.UnregisterSystem(this);
        GrassAreaQuery.Unregister(this);
    }

    private void UseModels(QualityLevel tier)
    {
        foreach (var (kind, renderer) in renderers)
        {
            if (kind is PlantKind { Models: { } models })
                renderer.Model = models.For(quality?.GetCurrentAllowedBand() ?? QualityBand.High);
        }
    }

    private static bool IsAbove(in Bounds area, Vector3 position, float margin) =>
        position.X >= area.Min.X - margin && position.X <= area.Max.X + margin
        && position.Z >= area.Min.Z - margin && position.Z <= area.Max.Z + margin;
}
