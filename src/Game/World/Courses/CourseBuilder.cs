using Engine.Content;
using Engine.Graphics;
using Engine.Physics;

namespace Game.World.Courses;

/// <summary>
/// Makes the object tree of a level from its course: "Terrain" with a tile for every 256 m, whose ground can be rolled on and
/// whose meshes come in stretches with two levels of detail, and "Props" with all that stands around.
/// </summary>
public sealed class CourseBuilder
{
    public const float TileLength = 256;

    private const float StretchLength = 32;

    /// <summary>A stretch shows its fine meshes while it fills this part of the picture's height: up to about 90 m away.</summary>
    private const float FineScreenHeight = 0.35f;

    private readonly ContentStore content;
    private readonly CourseGround ground;
    private readonly List<Placement> placements;
    private readonly Dictionary<float, Stretch> stretches = [];
    private readonly Dictionary<int, HeightField> fields = [];
    private readonly Material landMaterial;
    private readonly Material roadMaterial;

    private CourseBuilder(CourseData data, CoursePalette palette, ContentStore content)
    {
        this.content = content;
        ground = new CourseGround(data);
        placements = CourseScatter.Place(data, ground);
        landMaterial = content.Load<Material>("ground");
        roadMaterial = content.Load<Material>("matte");
        BuildMeshes(new GroundMeshes(ground, palette), new RoadMeshes(ground, palette), data.Length);
        Parallel.For(0, TileCount, tile =>
        {
            var field = MakeField(tile);
            lock (fields)
                fields[tile] = field;
        });
        foreach (var model in placements.Select(placement => placement.Model).Distinct())
            content.Load<Model>(model);
    }

    public CourseGround Ground => ground;

    private int TileCount => (int)MathF.Ceiling(ground.EndZ / TileLength);

    /// <summary>Does all the computing; run it on a worker thread. Only <see cref="Instantiate"/> needs the main one.</summary>
    public static CourseBuilder Prepare(CourseData data, CoursePalette palette, ContentStore content) => new(data, palette, content);

    public SceneObject Instantiate(string name, Transform parent)
    {
        var root = new SceneObject(name, parent, active: false);
        var terrain = new SceneObject("Terrain", root.Transform);
        for (var tile = 0; tile < TileCount; tile++)
            AddTile(terrain.Transform, tile);

        var props = new SceneObject("Props", root.Transform);
        foreach (var placement in placements)
            AddProp(props.Transform, placement);

        return root;
    }

    private void BuildMeshes(GroundMeshes land, RoadMeshes road, float length)
    {
        var starts = new List<float>();
        for (var z = ground.StartZ; z < ground.EndZ - 1; z += StretchLength)
            starts.Add(z);

        var built = starts.AsParallel().Select(from =>
        {
            var to = MathF.Min(from + StretchLength, ground.EndZ);
            var roadEnd = MathF.Min(to, length);
            return (from, new Stretch(
                land.Build(from, to, 1),
                land.Build(from, to, 8),
                roadEnd > from ? road.Build(from, roadEnd, isDetailed: true) : null,
                roadEnd > from ? road.Build(from, roadEnd, isDetailed: false) : null));
        });
        foreach (var (from, stretch) in built)
            stretches.Add(from, stretch);
    }

    /// <summary>The first tile also carries the land behind the launcher.</summary>
    private HeightField MakeField(int tile)
    {
        const int columns = (int)TileLength + 1;
        var from = tile == 0 ? ground.StartZ : tile * TileLength;
        var rows = (int)(((tile + 1) * TileLength) - from) + 1;
        var heights = new float[columns * rows];
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
                heights[(row * columns) + column] = ground.Height(column - (TileLength / 2), from + row);
        }

        return new HeightField(heights, columns, new Vector2(TileLength, rows - 1), new Vector3(-TileLength / 2, 0, from));
    }

    private void AddTile(Transform terrain, int tile)
    {
        var (from, to) = (tile * TileLength, (tile + 1) * TileLength);
        var target = new SceneObject($"terrain_{from}_{to}", terrain) { Layer = Layers.Environment };
        target.Add(new HeightFieldCollider { Field = fields[tile] });
        foreach (var (start, stretch) in stretches.OrderBy(entry => entry.Key))
        {
            if ((start >= from || tile == 0) && start < to)
                AddStretch(target.Transform, start, stretch);
        }
    }

    private void AddStretch(Transform tile, float start, Stretch stretch)
    {
        var holder = new SceneObject($"Stretch {start}", tile);
        holder.Transform.Position = ground.PoseAt(start + (StretchLength / 2), 0).Position;
        Renderer[] fine = [.. Renderers(holder.Transform, stretch.FineLand, stretch.FineRoad)];
        Renderer[] coarse = [.. Renderers(holder.Transform, stretch.CoarseLand, stretch.CoarseRoad)];
        var group = holder.Add<LodGroup>();
        group.SetLevels(new LodLevel(FineScreenHeight, fine), new LodLevel(0, coarse));
        group.Size = StretchLength;
    }

    private IEnumerable<Renderer> Renderers(Transform parent, Mesh land, Mesh? road)
    {
        yield return AddRenderer(parent, land, landMaterial);
        if (road is not null)
            yield return AddRenderer(parent, road, roadMaterial);
    }

    private static MeshRenderer AddRenderer(Transform parent, Mesh mesh, Material material)
    {
        var target = new SceneObject(mesh.Name, parent);
        // Meshes hold positions of the course itself.
        target.Transform.Position = Vector3.Zero;
        return target.Add(new MeshRenderer { Mesh = mesh, Material = material, ShadowCasting = ShadowCasting.Off });
    }

    private void AddProp(Transform props, Placement placement)
    {
        var prop = content.Load<Model>(placement.Model).Instantiate(props);
        prop.Transform.SetPose(placement.Position, placement.Rotation);
        prop.Transform.LocalScale = new Vector3(placement.Scale);
    }

    private sealed record Stretch(Mesh FineLand, Mesh CoarseLand, Mesh? FineRoad, Mesh? CoarseRoad);
}
