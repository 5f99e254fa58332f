using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Draws the land or the road of a stretch in one of its levels of detail.</summary>
/// <param name="levels">From fine to coarse. Null draws nothing.</param>
/// <param name="mustFit">What is driven on stays exact near the camera, whatever the quality.</param>
internal sealed class StretchRenderer(Mesh?[] levels, bool mustFit) : Renderer
{
    /// <summary>How many metres ahead each level but the last reaches.</summary>
    private static readonly float[] Reach = [40, 170];

    private RenderScene? scene;

    public override Bounds Bounds { get; } = levels.OfType<Mesh>().Aggregate(Bounds.Empty, static (all, mesh) => all.Include(mesh.Bounds));

    protected override void Submit(DrawList draws)
    {
        var eye = draws.CameraToWorld.Translation.Z;
        var away = MathF.Abs(eye - Math.Clamp(eye, Bounds.Min.Z, Bounds.Max.Z));
        var level = mustFit ? 0 : Math.Min(scene!.Pipeline.MaximumLodLevel, Reach.Length);
        while (level < Reach.Length && away > Reach[level])
            level++;

        if (levels[level] is { } mesh)
            draws.Add(mesh, 0, Material!, Matrix4x4.Identity, UsedOverrides);
    }

    protected override void OnCreated() => scene = RenderScene.Of(World);
}
