namespace Engine.Graphics;

/// <summary>Tufts that are drawn together in one picture.</summary>
internal sealed class GrassBatch
{
    private readonly InstanceData<GrassTuft> tufts = new(GrassTuft.Layout);

    /// <summary>What stands at each of them.</summary>
    public Mesh? Blades { get; set; }

    public int Count => tufts.Count;

    public void Clear() => tufts.Write(0);

    public void Add(in GrassTuft tuft) => tufts.Add(tuft);

    public void Submit(DrawList draws, Material material, ShaderValues overrides)
    {
        if (Count > 0)
            draws.AddInstanced(Blades!, 0, material, tufts, overrides);
    }
}
