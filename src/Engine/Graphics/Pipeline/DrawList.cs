namespace Engine.Graphics;

/// <summary>
/// What one camera, or the shadow map, is about to draw. Renderers add to it while they are asked; the pipeline then
/// sorts it and joins equal meshes with equal materials into one draw.
/// </summary>
public sealed class DrawList
{
    private const int QueueShift = 51;

    private readonly Material silhouette = new(Material.StandardShader, "Silhouette");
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

    /// <summary>The finest level of detail that things should show here.</summary>
    public int FinestLevel { get; internal set; }

    /// <summary>Laid over all solid surfaces in the place of their own materials; null for none.</summary>
    internal Material? Cover { get; init; }

    /// <summary>Where the things are whose shadows the <see cref="Cover"/> shows.</summary>
    internal Bounds Casters { get; set; }

    /// <summary>The lowest place that any thing in the list reaches down to.</summary>
    internal float Lowest { get; set; }

    /// <summary>Whether the graphics card itself finds out which grass is seen.</summary>
    internal bool ComputesGrass { get; set; }

    /// <summary>To be computed before the list is drawn.</summary>
    internal List<Preparation> Preparations { get; } = [];

    internal int Count { get; private set; }

    internal Frustum Frustum { get; set; }

    /// <summary>The part of the view that shadows in this list fall on.</summary>
    internal Frustum Receivers { get; set; }

    /// <summary>The way of the sun's light while it sinks by a metre.</summary>
    internal Vector3 Sunbeam { get; set; }

    /// <summary>The part of the picture's height that one metre fills one metre away.</summary>
    internal float RelativeHeight { get; set; }

    /// <summary>To what must stay visible. Null for none, and for shadows.</summary>
    internal LineOfSight? Sight { get; set; }

    /// <summary>Metres from the camera up to which shadows are shown.</summary>
    internal float ShadowReach { get; set; }

    /// <summary>Holds for everything that is added from now on.</summary>
    internal DrawTraits Traits { get; set; } = DrawTraits.Usual;

    /// <summary>Whether a part of the renderer can be seen, for those that draw many things.</summary>
    public bool Sees(in Bounds part) => Frustum.Intersects(part);

    /// <summary>Like <see cref="Sees"/> for what stands on the ground: its shadow, too, is only drawn where it falls into view.</summary>
    public bool SeesStanding(in Bounds part) =>
        Sees(part) && (!IsShadowPass || Receivers.Intersects(part, Sunbeam * ((part.Size.Y * 1.5f) + 2)));

    /// <summary>
    /// Tells where the thing stands that is added next, for those that draw many: it fades as far as it is before the
    /// subject of the camera, and where no shadows reach it is drawn without.
    /// </summary>
    /// <param name="part">The box around it.</param>
    /// <param name="fading">What happens to it there.</param>
    public void Place(in Bounds part, Fading fading = Fading.Whole)
    {
        var opacity = fading == Fading.Never ? 1 : Sight?.OpacityOf(part, fading == Fading.Whole) ?? 1;
        Traits = Traits with { Center = part.Center, Opacity = opacity, MeetsShadows = MeetsShadows(part) };
    }

    /// <summary>The part of the picture's height that a thing of this size fills, by which levels of detail are chosen.</summary>
    public float ScreenHeight(Vector3 center, float size) =>
        size * RelativeHeight / MathF.Max(Vector3.Distance(CameraToWorld.Translation, center), 0.01f);

    /// <summary>The level of detail for something that fills a part of the picture's height, for those that draw many things.</summary>
    /// <param name="height">That part.</param>
    /// <param name="limits">Below each of them the next coarser level is shown.</param>
    /// <param name="count">Of the levels there are.</param>
    /// <param name="finest">Finer ones are not wanted, whatever the quality.</param>
    public int ChooseLevel(float height, ReadOnlySpan<float> limits, int count, int finest = 0)
    {
        var level = Math.Min(Math.Max(FinestLevel, finest), count - 1);
        while (level < count - 1 && height < limits[level])
            level++;

        return level;
    }

    public void Add(Geometry geometry, int subMesh, Material material, in Matrix4x4 localToWorld, ShaderValues? overrides = null) =>
        Add(geometry, subMesh, material, overrides, null, null, localToWorld);

    /// <summary>A mesh with a material for each of its parts; the last one also holds for further parts.</summary>
    public void Add(Mesh mesh, IReadOnlyList<Material> materials, in Matrix4x4 localToWorld, ShaderValues? overrides = null)
    {
        if (IsShadowPass && ThrowsWholeShadow(materials))
        {
            Add(mesh, Mesh.AllParts, silhouette, localToWorld);
            return;
        }

        for (var part = 0; part < mesh.SubMeshes.Count; part++)
            Add(mesh, part, materials[Math.Min(part, materials.Count - 1)], localToWorld, overrides);
    }

    /// <summary>Copies of a mesh, placed by the shader from data of their own.</summary>
    public void AddInstanced(
        Geometry geometry, int subMesh, Material material, InstanceData instances, ShaderValues? overrides = null) =>
        Add(geometry, subMesh, material, overrides, instances, null, Matrix4x4.Identity);

    /// <summary>As many copies as a shader has written into the buffer as <see cref="DrawArguments"/>; several sets are several parts.</summary>
    /// <param name="instances">Where the copies stand, unless the drawing shader places them itself.</param>
    public void AddIndirect(
        Geometry geometry, Material material, ShaderBuffer arguments, ShaderValues? overrides = null, InstanceData? instances = null) =>
        Add(geometry, 0, material, overrides, instances, arguments, Matrix4x4.Identity);

    /// <summary>Runs a compute shader before the list is drawn.</summary>
    public void Compute(Material material, int groups) =>
        Preparations.Add(new Preparation(material, null, null, Matrix4x4.Identity, null, groups));

    internal bool MeetsShadows(in Bounds part)
    {
        if (Cover is null)
            return part.DistanceTo(CameraToWorld.Translation) < ShadowReach;

        var way = Sunbeam * MathF.Max(Casters.Max.Y - part.Min.Y, 0);
        return part.Intersects(Casters.Include(new Bounds(Casters.Min + way, Casters.Max + way)));
    }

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
        Preparations.Clear();
        Count = 0;
    }

    private static bool ThrowsWholeShadow(IReadOnlyList<Material> materials)
    {
        for (var i = 0; i < materials.Count; i++)
        {
            if (!materials[i].ThrowsWholeShadow)
                return false;
        }

        return true;
    }

    private void Add(
        Geometry geometry, int subMesh, Material material, ShaderValues? overrides, InstanceData? instances, ShaderBuffer? arguments,
        in Matrix4x4 localToWorld)
    {
        if ((IsShadowPass && !material.CastsShadows) || Traits.Opacity == 0)
            return;

        var pass = IsShadowPass ? ShaderPass.ShadowMap
            : Traits.Share != 1 ? ShaderPass.LitDissolving
            : Traits is { ReceivesShadows: true, MeetsShadows: true } ? ShaderPass.Lit : ShaderPass.LitWithoutShadows;
        var fades = Traits.Opacity != 1 && material.CanFade;
        if (Cover is not null)
        {
            if (pass != ShaderPass.Lit || !material.IsSolid || instances is not null || arguments is not null)
                return;

            (material, overrides) = (Cover, null);
        }

        var cull = Traits.IsTwoSided ? CullMode.None : material.Cull;
        var item = new DrawItem(
            geometry, subMesh, material, overrides, instances, arguments, pass, cull, new InstanceMatrix(localToWorld, Traits.Share));
        if (geometry is Mesh mesh && (Cover is not null || (fades && Traits.Opacity == LineOfSight.WhereItCovers)))
            AddPatches(mesh, item, localToWorld, fades);
        else if (fades)
            AddFading(item, localToWorld);
        else
            Add(item);
    }

    /// <summary>Of a long rail or a wide land only some triangles are in the way, or around the shadows.</summary>
    private void AddPatches(Mesh mesh, in DrawItem whole, in Matrix4x4 localToWorld, bool fades)
    {
        var patches = mesh.Patches;
        for (var i = 0; i < patches.Count; i++)
        {
            if (patches[i].SubMesh != whole.SubMesh)
                continue;

            var bounds = patches[i].Bounds.Transform(localToWorld);
            var item = whole with { SubMesh = mesh.SubMeshes.Count + i };
            if (fades && Sight!.Value.IsInTheWay(bounds))
                AddFading(item, localToWorld);
            else if (Cover is null || MeetsShadows(bounds))
                Add(item);
        }
    }

    private void AddFading(in DrawItem item, in Matrix4x4 localToWorld)
    {
        // Its shadows would lie in the air, for it is drawn after them.
        if (Cover is not null)
            return;

        var matrix = new InstanceMatrix(localToWorld, Traits.Opacity);
        Add(item with { Pass = ShaderPass.DepthOfFading, Matrix = matrix });
        Add(item with { Pass = ShaderPass.LitFading, Matrix = matrix });
    }

    private void Add(in DrawItem item)
    {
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
    /// See-through things: far before near, and what is equally far in the order of adding.
    /// </summary>
    private ulong SortKey(in DrawItem item)
    {
        var isFading = item.Pass is ShaderPass.DepthOfFading or ShaderPass.LitFading;
        var queue = (ulong)(isFading ? RenderQueue.Fading : Math.Clamp(item.Material.Queue, 0, RenderQueue.Fading - 1)) << QueueShift;
        var distance = BitConverter.SingleToUInt32Bits(Vector3.DistanceSquared(Traits.Center, CameraToWorld.Translation));
        // Of each thing first the depth of all its parts.
        if (isFading)
            return queue | ((ulong)~distance << 12) | (item.Pass == ShaderPass.LitFading ? 0x800u : 0) | ((uint)Count & 0x7FF);

        if (item.Material.Queue >= RenderQueue.Transparent)
            return queue | ((ulong)~distance << 12) | (uint)(Count & 0xFFF);

        var look = ((ulong)(item.Material.SortId & 0x3FFF) << 37) | ((ulong)item.Pass << 35);
        var geometry = (ulong)(item.Geometry.SortId & 0x3FFF) << 21;
        return queue | look | geometry | ((ulong)(item.SubMesh & 0xF) << 17) | (distance >> 15);
    }
}

/// <summary>What a renderer's draws have in common.</summary>
/// <param name="Center">The place by which they are sorted.</param>
/// <param name="MeetsShadows">It stands where there are any.</param>
/// <param name="IsTwoSided">Backs are drawn too, whatever the material says.</param>
/// <param name="Share">See <see cref="LodGroup.ShareOf"/>.</param>
/// <param name="Opacity">See <see cref="LineOfSight.OpacityOf"/>.</param>
internal readonly record struct DrawTraits(
    Vector3 Center, bool ReceivesShadows, bool MeetsShadows, bool IsTwoSided, float Share, float Opacity = 1)
{
    public static readonly DrawTraits Usual = new(default, ReceivesShadows: true, MeetsShadows: true, IsTwoSided: false, Share: 1);
}

internal readonly record struct DrawItem(
    Geometry Geometry, int SubMesh, Material Material, ShaderValues? Overrides, InstanceData? Instances, ShaderBuffer? Arguments,
    ShaderPass Pass, CullMode Cull, InstanceMatrix Matrix)
{
    /// <summary>Whether the other can be one more instance in the same draw.</summary>
    public bool JoinsWith(in DrawItem other) =>
        Geometry == other.Geometry && SubMesh == other.SubMesh && LooksLike(other) && IsPlain && other.IsPlain;

    /// <summary>It stands where its matrix says, once.</summary>
    public bool IsPlain => Instances is null && Arguments is null;

    /// <summary>Whether the other needs the same shader with the same values.</summary>
    public bool LooksLike(in DrawItem other) =>
        Material == other.Material && Pass == other.Pass && Cull == other.Cull && Overrides is null && other.Overrides is null;
}
