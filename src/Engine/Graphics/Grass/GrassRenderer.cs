namespace Engine.Graphics;

/// <summary>
/// Draws a meadow of one kind of plant. For every picture it collects the tufts that can be seen, so that grass which is hidden, cut or far away
/// costs next to nothing. How dense and how far it is drawn is said by <see cref="PipelineSettings.Grass"/>.
/// </summary>
public sealed class GrassRenderer : Renderer
{
    private static readonly ShaderProperty BladeWidth = "_BladeWidth";
    private static readonly ShaderProperty Reach = "_Reach";
    private static readonly ShaderProperty FineReach = "_FineReach";
    private static readonly ShaderProperty Head = "_Head";
    private static readonly ShaderProperty OtherHead = "_OtherHead";

    private readonly GrassCell[] cells;
    private readonly GrassKind kind;
    private readonly GrassBatch fine = new();
    private readonly GrassBatch coarse = new();
    private GrassReach? reach;
    private RenderScene scene = null!;

    /// <param name="cells">All of the same kind.</param>
    public GrassRenderer(GrassCell[] cells)
    {
        (this.cells, kind) = (cells, cells[0].Kind);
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

        var detail = scene.Pipeline.Grass;
        reach = reach?.Detail == detail ? reach : Take(detail);
        fine.Clear();
        coarse.Clear();
        var (eye, view) = (draws.CameraToWorld.Translation, draws.Frustum);
        foreach (var cell in cells)
        {
            // Most cells are too far away, which is quicker to tell than whether they are in view.
            var nearest = Vector3.Distance(eye, Vector3.Clamp(eye, cell.Bounds.Min, cell.Bounds.Max));
            if (nearest < detail.Reach && view.Intersects(cell.Bounds))
                Collect(cell, reach, nearest, eye, view);
        }

        fine.Submit(draws, Material, Overrides);
        coarse.Submit(draws, Material, Overrides);
    }

    private GrassReach Take(GrassDetail detail)
    {
        fine.Blades = GrassBlades.Get(kind, detail.Blades, detail.Segments);
        coarse.Blades = GrassBlades.Get(kind, detail.Blades, segments: 1);
        Overrides.Set(BladeWidth, detail.BladeWidth * kind.Width);
        if (kind.Head != GrassHead.None)
        {
            Overrides.Set(Head, kind.HeadColor);
            Overrides.Set(OtherHead, kind.OtherHeadColor);
        }

        Overrides.Set(Reach, detail.Reach);
        Overrides.Set(FineReach, MathF.Max(detail.FineReach, 0.01f));
        return new GrassReach(detail, cells.Max(static cell => cell.Count));
    }

    private void Collect(GrassCell cell, GrassReach reach, float nearest, Vector3 eye, in Frustum view)
    {
        var tufts = cell.Tufts;
        var isCut = cell.IsCut;
        var scale = reach.ScaleOf(cell);
        for (var i = 0; i < tufts.Length; i++)
        {
            var tuftReach = reach.Of(i, scale);
            if (tuftReach <= nearest)
                return;

            ref readonly var tuft = ref tufts[i];
            var away = Vector3.Distance(eye, tuft.Position);
            if (away >= tuftReach || !view.Contains(tuft.Position, GrassTuft.Radius))
                continue;

            var height = GrassReach.Growth(tuftReach, away) * (isCut[i] ? kind.StubbleHeight : tuft.Height);
            (away < reach.Detail.FineReach ? fine : coarse).Add(tuft.As(height, isCut[i]));
        }
    }
}
