/*
 * Holds the cells of one meadow, which are cut, grow back and tell whether grass grows at a place.
 * The renderer added on creation draws from the same cells. While enabled, the meadow is listed in
 * GrassAreaRegistry, where GrassAreaQuery looks for it, and with a manager above it if there is
 * one. The counts are summed from the cells at each call.
 */
using Engine.Graphics;
using Game.Grass;

namespace TheOrvanel;

/// <summary>A meadow on one piece of land.</summary>
public sealed class GrassSystem(GrassCell[] cells, Material material) : Component, IGrassArea
{
    private GrassManager? manager;

    /// <summary>In percent, whenever it changes.</summary>
    public event Action<float>? CutGrassPercentageChanged;

    public int TotalInstanceCount => cells.Sum(static cell => cell.Count);

    public int CutInstanceCount => cells.Sum(static cell => cell.CutCount);

    public float CutGrassPercentage => TotalInstanceCount == 0 ? 0 : 100f * CutInstanceCount / TotalInstanceCount;

    /// <summary>Cuts what something has passed on its way.</summary>
    /// <param name="cut">Gets the places of the tufts that were not cut before.</param>
    public void Cut(Vector3 from, Vector3 to, float radius, List<Vector3> cut)
    {
        // The caller's list may already hold places from elsewhere, so only its growth tells
        // whether this meadow lost a tuft.
        var before = cut.Count;
        var around = Bounds.Empty.Include(from).Include(to).Expand(radius);
        foreach (var cell in cells)
        {
            if (cell.Bounds.Intersects(around))
                cell.Cut(from, to, radius, cut);
        }

        if (cut.Count == before)
            return;

        // Marked before the event, so a listener that asks GrassAreaQuery in this frame already
        // hears yes.
        GrassCutFrameMarker.MarkCutThisFrame(World.Clock);
        CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    public void ResetCutState()
    {
        foreach (var cell in cells)
            cell.GrowBack();

        CutGrassPercentageChanged?.Invoke(CutGrassPercentage);
    }

    /// <summary>Whether grass grows at a place, cut or not.</summary>
    public bool ContainsXZ(Vector3 position)
    {
        foreach (var cell in cells)
        {
            // Height is left out. The flat box check comes first and spares cells elsewhere the
            // search through their tufts.
            var (min, max) = (cell.Bounds.Min, cell.Bounds.Max);
            if (position.X >= min.X && position.X <= max.X && position.Z >= min.Z && position.Z <= max.Z
                && cell.GrowsAt(position, GrassTuft.Radius))
                return true;
        }

        return false;
    }

    protected override void OnCreated()
    {
        // Has to be known before OnEnabled, which skips the manager when this is null.
        manager = Object.GetInParents<GrassManager>();
        Object.Add(new GrassRenderer(cells) { Material = material });
    }

    protected override void OnEnabled()
    {
        manager?.RegisterSystem(this);
        GrassAreaRegistry.Register(this);
    }

    protected override void OnDisabled()
    {
        manager?.UnregisterSystem(this);
        GrassAreaRegistry.Unregister(this);
    }
}
