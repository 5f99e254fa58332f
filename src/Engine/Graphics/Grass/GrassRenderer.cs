namespace Engine.Graphics;

/// <summary>
/// Draws a meadow. For every picture it collects the tufts that can be seen, so that grass which is hidden, cut or far away
/// costs next to nothing. How dense and how far it is drawn is said by <see cref="PipelineSettings.Grass"/>.
/// </summary>
public sealed class GrassRenderer : Renderer
{
    /// <summary>Metres that are left of a cut blade.</summary>
    private const float CutHeight = 0.085f;

    private readonly GrassCell[] cells;
    private readonly GrassReach reach;
    private readonly GrassBatch fine = new();
    private readonly GrassBatch coarse = new();
    private RenderScene? scene;

    /// <param name="cellArea">Square metres that each cell covers.</param>
    public GrassRenderer(GrassCell[] cells, float cellArea)
    {
        this.cells = cells;
        reach = new GrassReach(cellArea, cells.Max(static cell => (int?)cell.Count) ?? 0);
        Bounds = cells.Aggregate(Bounds.Empty, static (all, cell) => all.Include(cell.Bounds));
        ShadowCasting = ShadowCasting.Off;
    }

    public override Bounds Bounds { get; }

    /// <summary>Tufts in the last picture.</summary>
    public int VisibleCount => fine.Count + coarse.Count;

    protected override void OnCreated() => scene = RenderScene.Of(World);

    protected internal override void Submit(DrawList draws)
    {
        if (Material is null)
            return;

        var detail = scene!.Pipeline.Grass;
        reach.Use(detail);
        fine.Begin(detail.Blades, detail.Segments);
        coarse.Begin(detail.Blades, segments: 1);
        foreach (var cell in cells)
        {
            if (draws.Frustum.Intersects(cell.Bounds))
                Collect(cell, detail.FineReach, draws);
        }

        fine.Submit(draws, Material, UsedOverrides);
        coarse.Submit(draws, Material, UsedOverrides);
    }

    private void Collect(GrassCell cell, float fineReach, DrawList draws)
    {
        var eye = draws.CameraToWorld.Translation;
        var nearest = Vector3.Distance(eye, Vector3.Clamp(eye, cell.Bounds.Min, cell.Bounds.Max));
        var tufts = cell.Tufts;
        for (var i = 0; i < tufts.Length && reach[i] > nearest; i++)
        {
            ref readonly var tuft = ref tufts[i];
            var away = Vector3.Distance(eye, tuft.Position);
            var growth = reach.GrowthAt(i, away);
            if (growth <= 0 || !draws.Frustum.Contains(tuft.Position, GrassTuft.Radius))
                continue;

            var isCut = cell.IsCut[i];
            (away < fineReach ? fine : coarse).Add(tuft.As(growth * (isCut ? CutHeight : tuft.Height), isCut));
        }
    }
}
