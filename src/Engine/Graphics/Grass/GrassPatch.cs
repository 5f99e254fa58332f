namespace Engine.Graphics;

/// <summary>Draws the grass of one piece of land in one go. Some eight metres a side make good use of what is out of view.</summary>
public sealed class GrassPatch : Renderer
{
    private readonly InstanceData<GrassTuft> tufts = new(GrassTuft.Layout);
    private Bounds bounds = Bounds.Empty;

    public GrassPatch() => ShadowCasting = ShadowCasting.Off;

    /// <summary>What stands at each tuft; see <see cref="GrassBlades"/>. Several patches should share one.</summary>
    public Mesh? Blades { get; set; }

    public int Count => tufts.Count;

    public override Bounds Bounds => bounds;

    /// <summary>Replaces all tufts; their positions are those of the world.</summary>
    public void SetTufts(ReadOnlySpan<GrassTuft> values)
    {
        values.CopyTo(tufts.Write(values.Length));
        bounds = Bounds.Empty;
        foreach (ref readonly var tuft in values)
            bounds = bounds.Include(tuft.Position).Include(tuft.Position + new Vector3(0, tuft.Height, 0));

        // Blades stand around the middle of their tuft and lean out of it.
        bounds = bounds.Expand(0.5f);
    }

    protected internal override void Submit(DrawList draws)
    {
        if (Blades is not null && Material is not null && tufts.Count > 0)
            draws.AddInstanced(Blades, 0, Material, tufts, UsedOverrides);
    }
}
