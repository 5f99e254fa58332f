namespace Engine.Graphics;

/// <summary>
/// What one camera, or the shadow map, is about to draw. Renderers add to it while they are asked; the pipeline then
/// sorts it and joins equal meshes with equal materials into one draw.
/// </summary>
public sealed class DrawList
{
    private DrawItem[] items = new DrawItem[256];

    internal DrawList()
    {
    }

    /// <summary>Where the picture is taken from. Things that turn to the camera use it.</summary>
    public Matrix4x4 CameraToWorld { get; internal set; }

    /// <summary>True while the shadow map is filled: only the shape counts.</summary>
    public bool IsShadowPass { get; internal set; }

    internal int Count { get; private set; }

    internal Span<DrawItem> Items => items.AsSpan(0, Count);

    public void Add(Geometry geometry, int subMesh, Material material, in Matrix4x4 localToWorld, ShaderValues? overrides = null)
    {
        ref var item = ref Next();
        item = new DrawItem(geometry, subMesh, material, overrides, Instances: null, localToWorld);
    }

    /// <summary>Copies of a mesh, placed by the shader from data of their own; sorted as one thing at <paramref name="center"/>.</summary>
    public void AddInstanced(
        Geometry geometry, int subMesh, Material material, InstanceData instances, Vector3 center, ShaderValues? overrides = null)
    {
        ref var item = ref Next();
        item = new DrawItem(geometry, subMesh, material, overrides, instances, Matrix4x4.CreateTranslation(center));
    }

    internal void Clear()
    {
        Items.Clear();
        Count = 0;
    }

    private ref DrawItem Next()
    {
        if (Count == items.Length)
            Array.Resize(ref items, Count * 2);

        return ref items[Count++];
    }
}

internal record struct DrawItem(
    Geometry Geometry, int SubMesh, Material Material, ShaderValues? Overrides, InstanceData? Instances, Matrix4x4 LocalToWorld);
