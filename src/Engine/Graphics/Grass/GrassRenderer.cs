namespace Engine.Graphics;

/// <summary>
/// Draws a meadow of one kind of plant: dense near the camera, and ever thinner far away. How dense and how far is said by
/// <see cref="PipelineSettings.Grass"/>, who does the work by <see cref="RenderScene.GrassRenderer"/>.
/// </summary>
public sealed class GrassRenderer : Renderer
{
    private static readonly ShaderProperty BladeWidth = "_BladeWidth";
    private static readonly ShaderProperty Reach = "_Reach";
    private static readonly ShaderProperty FineReach = "_FineReach";
    private static readonly ShaderProperty Head = "_Head";
    private static readonly ShaderProperty OtherHead = "_OtherHead";
    private static readonly ShaderProperty Heart = "_Heart";

    private static readonly ShaderProperty MaxTilt = "_MaxTilt";
    private static readonly ShaderProperty OrientToNormal = "_OrientToNormal";

    private readonly GrassCell[] cells;
    private readonly GrassKind kind;
    private (GrassDetail Detail, bool Computes)? chosen;
    private IGrassRenderer? renderer;
    private RenderScene scene = null!;

    /// <param name="cells">All of the same kind.</param>
    public GrassRenderer(GrassCell[] cells)
    {
        (this.cells, kind) = (cells, cells[0].Kind);
        Bounds = cells.Aggregate(Bounds.Empty, static (all, cell) => all.Include(cell.Bounds));
    }

    public override Bounds Bounds { get; }

    /// <summary>Stands in place of the blades; null for none.</summary>
    public GrassModel? Model
    {
        get;
        set
        {
            field = value;
            Release();
        }
    }

    /// <summary>Tufts in the last picture. Where the graphics card chooses them nobody else knows, and it is 0.</summary>
    public int VisibleCount => renderer is UniversalGrassRenderer universal ? universal.VisibleCount : 0;

    protected override void OnCreated() => scene = RenderScene.Of(World);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Release();
    }

    protected internal override void Submit(DrawList draws)
    {
        var detail = scene.Pipeline.Grass;
        if (Material is null || draws.Cover is not null || Bounds.DistanceTo(draws.CameraToWorld.Translation) >= detail.ReachIn(draws).All)
            return;

        draws.Traits = draws.Traits with { ReceivesShadows = detail.ReceivesShadows };
        var computes = draws.ComputesGrass;
        if (renderer is null || chosen != (detail, computes))
            renderer = Take(detail, computes);

        renderer.Render(draws, Model?.Material ?? Material, Overrides);
    }

    private IGrassRenderer Take(GrassDetail detail, bool computes)
    {
        Release();
        chosen = (detail, computes);
        Overrides.Set(BladeWidth, detail.BladeWidth * kind.Width);
        if (kind.Head != GrassHead.None)
        {
            Overrides.Set(Head, kind.HeadColor);
            Overrides.Set(OtherHead, kind.OtherHeadColor);
            Overrides.Set(Heart, kind.HeartColor);
        }

        if (Model is not null)
        {
            Overrides.Set(MaxTilt, kind.RandomizeTilt ? float.DegreesToRadians(kind.MaxTilt) : 0);
            Overrides.Set(OrientToNormal, kind.OrientToNormal ? 1 : 0);
        }

        Overrides.Set(Reach, detail.Reach);
        Overrides.Set(FineReach, MathF.Max(detail.FineReach, 0.01f));
        var reach = new GrassReach(detail, cells.Max(static cell => cell.Count));
        var tuft = Model?.Mesh ?? GrassBlades.Get(kind, detail);
        return computes ? new ComputeGrassRenderer(cells, reach, tuft) : new UniversalGrassRenderer(cells, reach, tuft);
    }

    private void Release()
    {
        renderer?.Release();
        renderer = null;
    }
}
