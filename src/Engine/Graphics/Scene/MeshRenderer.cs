/*
 * Hands its mesh to the draw list with the object's matrix, and keeps the mesh's box in world
 * space between reads.
 */
namespace Engine.Graphics;

/// <summary>Draws a mesh where its object is.</summary>
public sealed class MeshRenderer : Renderer
{
    private Bounds bounds;
    private Bounds meshBounds;
    private int transformVersion = -1;

    public Mesh? Mesh { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh is null)
                return Bounds.Empty;

            var local = Mesh.Bounds;
            // The mesh's own box is compared as well, so another or changed mesh gives new bounds
            // even while the object stands still.
            if (transformVersion != Transform.Version || local != meshBounds)
            {
                (transformVersion, meshBounds) = (Transform.Version, local);
                bounds = local.Transform(Transform.LocalToWorld);
            }

            return bounds;
        }
    }

    protected internal override void Submit(DrawList draws)
    {
        if (Mesh is not null && Materials.Count > 0)
            draws.Add(Mesh, Materials, Transform.LocalToWorld, UsedOverrides);
    }
}
