namespace Engine.Graphics;

/// <summary>
/// What one camera, or the shadow map, is about to draw. Renderers add to it while they are asked; the pipeline then
/// sorts it and joins equal meshes with equal materials into one draw.
/// </summary>
public sealed class DrawList
{
    private const int QueueShift = 51;

    private DrawItem[] items = new DrawItem[256];
    private ulong[] keys = new ulong[256];
    private int[] order = new int[256];

    internal DrawList()
    {
    }

    /// <summary>Where the picture is taken from. Things that turn to the camera use it.</summary>
    public Matrix4x4 CameraToWorld { get; internal set; }

    /// <summary>True while the shadow map is filled: only the shape counts.</summary>
    public bool IsShadowPass { get; internal set; }

    internal int Count { get; private set; }

    /// <summary>Valid for what is added next: whether it is darkened by shadows, and the point it is sorted by.</summary>
    internal bool ReceivesShadows { get; set; }

    internal Vector3 Center { get; set; }

    /// <summary>See <see cref="LodGroup.ShareOf"/>.</summary>
    internal float Share { get; set; } = 1;

    public void Add(Geometry geometry, int subMesh, Material material, in Matrix4x4 localToWorld, ShaderValues? overrides = null) =>
        Add(new DrawItem(geometry, subMesh, material, overrides, null, null, ReceivesShadows, new InstanceMatrix(localToWorld, Share)));

    /// <summary>Copies of a mesh, placed by the shader from data of their own.</summary>
    public void AddInstanced(
        Geometry geometry, int subMesh, Material material, InstanceData instances, ShaderValues? overrides = null) =>
        Add(new DrawItem(geometry, subMesh, material, overrides, instances, null, ReceivesShadows, new InstanceMatrix(Matrix4x4.Identity, Share)));

    /// <summary>As many copies as a shader has written into the buffer as <see cref="DrawArguments"/>.</summary>
    public void AddIndirect(Geometry geometry, Material material, ShaderBuffer arguments, ShaderValues? overrides = null) =>
        Add(new DrawItem(geometry, 0, material, overrides, null, arguments, ReceivesShadows, new InstanceMatrix(Matrix4x4.Identity, Share)));

    /// <summary>The item that is drawn at this place of the sorted order.</summary>
    internal ref readonly DrawItem Sorted(int place) => ref items[order[place]];

    internal void Sort() => keys.AsSpan(0, Count).Sort(order.AsSpan(0, Count));

    /// <summary>Where in the sorted order the things of this queue, and of all later ones, begin.</summary>
    internal int FirstOfQueue(int queue)
    {
        var index = keys.AsSpan(0, Count).BinarySearch((ulong)queue << QueueShift);
        return index < 0 ? ~index : index;
    }

    internal void Clear()
    {
        // References must go, or destroyed meshes would stay alive until as much is drawn again.
        items.AsSpan(0, Count).Clear();
        Count = 0;
    }

    private void Add(in DrawItem item)
    {
        if (IsShadowPass && !item.Material.CastsShadows)
            return;

        if (Count == items.Length)
        {
            Array.Resize(ref items, Count * 2);
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref order, Count * 2);
        }

        items[Count] = item;
        keys[Count] = SortKey(item);
        order[Count] = Count;
        Count++;
    }

    /// <summary>
    /// Solid things: equal ones together, so that they become one draw, and near before far among them.
    /// See-through things: far before near.
    /// </summary>
    private ulong SortKey(in DrawItem item)
    {
        var queue = (ulong)Math.Clamp(item.Material.Queue, 0, 8191) << QueueShift;
        var distance = BitConverter.SingleToUInt32Bits(Vector3.DistanceSquared(Center, CameraToWorld.Translation));
        if (item.Material.Queue >= RenderQueue.Transparent)
            return queue | ((ulong)~distance << 8);

        var material = (ulong)(item.Material.SortId & 0x3FFF) << 37;
        var geometry = (ulong)(item.Geometry.SortId & 0x3FFF) << 23;
        return queue | material | geometry | ((ulong)(item.SubMesh & 0xF) << 19) | (distance >> 13);
    }
}

internal readonly record struct DrawItem(
    Geometry Geometry, int SubMesh, Material Material, ShaderValues? Overrides, InstanceData? Instances, ShaderBuffer? Arguments,
    bool ReceivesShadows, InstanceMatrix Matrix)
{
    public ShaderPass Pass => Matrix.Share != 1 ? ShaderPass.LitDissolving : ReceivesShadows ? ShaderPass.Lit : ShaderPass.LitWithoutShadows;

    /// <summary>Whether the other can be one more instance in the same draw.</summary>
    public bool JoinsWith(in DrawItem other) =>
        Geometry == other.Geometry && Material == other.Material && SubMesh == other.SubMesh
        && Overrides is null && other.Overrides is null && Instances is null && other.Instances is null
        && Arguments is null && other.Arguments is null
        && Pass == other.Pass;
}
