namespace Engine.Graphics;

/// <summary>Tufts that are drawn together in one picture.</summary>
internal sealed class GrassBatch
{
    private readonly InstanceData<GrassTuft> data = new(GrassTuft.Layout);
    private Mesh blades = GrassBlades.Get(1, 1);

    public int Count => data.Count;

    /// <param name="bladeCount">Of each tuft.</param>
    public void Begin(int bladeCount, int segments)
    {
        blades = GrassBlades.Get(bladeCount, segments);
        data.Write(0);
    }

    public void Add(in GrassTuft tuft) => data.Add(tuft);

    public void Submit(DrawList draws, Material material, ShaderValues? overrides)
    {
        if (Count > 0)
            draws.AddInstanced(blades, 0, material, data, overrides);
    }
}
