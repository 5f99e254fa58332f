namespace Engine.Graphics;

/// <summary>
/// Draws a meadow. For every picture it collects the tufts that can be seen, so that grass which is hidden, cut or far away
/// costs next to nothing. How dense and how far it is drawn is said by <see cref="PipelineSettings.Grass"/>.
/// </summary>
public sealed class GrassRenderer : Renderer
{
    /// <summary>Metres that are left of a cut blade.</summary>
    private const float CutHeight = 0.085f;

    private static readonly ShaderProperty BladeWidth = "_BladeWidth";
    private static readonly ShaderProperty Reach = "_Reach";
    private static readonly ShaderProperty FineReach = "_FineReach";

    private readonly GrassCell[] cells;
    private readonly GrassReach reach;
    private readonly GrassBatch fine = new();
    private readonly GrassBatch coarse = new();
    private RenderScene? scene;

    public GrassRenderer(GrassCell[] cells)
    {
        this.cells = cells;
        reach = new GrassReach(cells.Max(static cell => (int?)cell.Count) ?? 0);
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
        Overrides.Set(BladeWidth, detail.BladeWidth);
        Overrides.Set(Reach, detail.Reach);
        Overrides.Set(FineReach, MathF.Max(detail.FineReach, 0.01f));
        fine.Begin(detail.Blades, detail.Segments);
        coarse.Begin(detail.Blades, segments: 1);
        var (eye, view) = (draws.CameraToWorld.Translation, draws.Frustum);
        foreach (var cell in cells)
        {
            // Most cells are too far away, which is quicker to tell than whether they are in view.
            var nearest = Vector3.Distance(eye, Vector3.Clamp(eye, cell.Bounds.Min, cell.Bounds.Max));
            if (nearest < detail.Reach && view.Intersects(cell.Bounds))
                Collect(cell, nearest, detail.FineReach, eye, view);
        }

        fine.Submit(draws, Material, UsedOverrides);
        coarse.Submit(draws, Material, UsedOverrides);
    }

    private void Collect(GrassCell cell, float nearest, float fineReach, Vector3 eye, in Frustum view)
    {
        var tufts = cell.Tufts;
        var isCut = cell.IsCut;
        reach.BeginCell(cell.Area);
        for (var i = 0; i < tufts.Length && reach[i] > nearest; i++)
        {
            ref readonly var tuft = ref tufts[i];
            var away = Vector3.Distance(eye, tuft.Position);
            var growth = reach.GrowthAt(i, away);
            if (growth <= 0 || !view.Contains(tuft.Position, GrassTuft.Radius))
                continue;

            var height = growth * (isCut[i] ? CutHeight : tuft.Height);
            (away < fineReach ? fine : coarse).Add(tuft.As(height, isCut[i]));
        }
    }
}
