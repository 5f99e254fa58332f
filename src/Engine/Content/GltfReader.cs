using Engine.Graphics;
using Engine.Physics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using GltfMesh = SharpGLTF.Schema2.Mesh;
using Material = Engine.Graphics.Material;
using Mesh = Engine.Graphics.Mesh;

namespace Engine.Content;

/// <summary>
/// Turns .glb files into models. Materials are found by their name among ours; a mesh without any is a shape to collide
/// with. Vertex colours hold the albedo, and baked occlusion in alpha.
/// </summary>
/// <remarks>glTF looks along -z and is right-handed, so everything is mirrored in z and triangles wind the other way.</remarks>
internal sealed class GltfReader
{
    /// <summary>Shapes up to this size may belong to something that moves, which collides by its hull.</summary>
    private const int LargestHullIndices = 3 * 500;

    private readonly Func<string, Material> findMaterial;
    private readonly Dictionary<GltfMesh, Shape> shapes = [];

    private GltfReader(Func<string, Material> findMaterial) => this.findMaterial = findMaterial;

    /// <param name="findMaterial">Gives our material for a name.</param>
    public static Model Read(ContentFile file, Func<string, Material> findMaterial)
    {
        using var stream = file.Open();
        var gltf = ModelRoot.ReadGLB(stream, new ReadSettings { Validation = ValidationMode.Skip });
        var name = Path.GetFileNameWithoutExtension(file.Name);
        var reader = new GltfReader(findMaterial);
        var roots = gltf.DefaultScene.VisualChildren.Select(reader.ReadNode).ToList();
        return new Model(name, roots.Count == 1 ? roots[0] : new ModelNode { Name = name, Children = roots });
    }

    private ModelNode ReadNode(Node node)
    {
        var pose = node.LocalTransform.GetDecomposed();
        var shape = node.Mesh is null ? default : ShapeOf(node.Mesh);
        return new ModelNode
        {
            Name = node.Name ?? "",
            Position = Mirror(pose.Translation),
            Rotation = new Quaternion(-pose.Rotation.X, -pose.Rotation.Y, pose.Rotation.Z, pose.Rotation.W),
            Scale = pose.Scale,
            Mesh = shape.Mesh,
            Materials = shape.Materials ?? [],
            Collision = shape.Collision,
            Children = [.. node.VisualChildren.Select(ReadNode)],
        };
    }

    /// <summary>Nodes that show the same mesh share it, so that they can be drawn as one.</summary>
    private Shape ShapeOf(GltfMesh mesh)
    {
        if (!shapes.TryGetValue(mesh, out var shape))
            shapes[mesh] = shape = mesh.Primitives.All(part => part.Material is null) ? ReadCollision(mesh) : ReadVisible(mesh);

        return shape;
    }

    private Shape ReadVisible(GltfMesh source)
    {
        var (positions, normals, colors, uv) = (new List<Vector3>(), new List<Vector3>(), new List<Color32>(), new List<Vector2>());
        var indices = new List<int>();
        var parts = new List<SubMesh>();
        foreach (var part in source.Primitives)
        {
            var first = indices.Count;
            AddTriangles(indices, part, positions.Count);
            parts.Add(new SubMesh(first, indices.Count - first));
            positions.AddRange(part.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirror));
            normals.AddRange(part.GetVertexAccessor("NORMAL").AsVector3Array().Select(Mirror));
            AddOptional(colors, positions.Count, Color32.White, part.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(VertexColors.FromLinear));
            AddOptional(uv, positions.Count, default, part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array());
        }

        var mesh = new Mesh(source.Name ?? "") { Positions = [.. positions], Normals = [.. normals], Colors = [.. colors], Uv = [.. uv] };
        mesh.SetTriangles([.. indices], [.. parts]);
        return new Shape(mesh, [.. source.Primitives.Select(part => findMaterial(part.Material?.Name ?? ""))], null);
    }

    private static Shape ReadCollision(GltfMesh source)
    {
        var positions = new List<Vector3>();
        var indices = new List<int>();
        foreach (var part in source.Primitives)
        {
            AddTriangles(indices, part, positions.Count);
            positions.AddRange(part.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirror));
        }

        var collision = new CollisionMesh([.. positions], [.. indices]);
        if (indices.Count <= LargestHullIndices)
            collision.PrepareHull();

        return new Shape(null, null, collision);
    }

    private static void AddTriangles(List<int> indices, MeshPrimitive part, int firstVertex)
    {
        foreach (var (a, b, c) in part.GetTriangleIndices())
            indices.AddRange([firstVertex + a, firstVertex + c, firstVertex + b]);
    }

    /// <summary>Data that only some parts of a mesh have gets a default in the others.</summary>
    private static void AddOptional<T>(List<T> values, int count, T missing, IEnumerable<T>? added)
    {
        if (added is not null)
            values.AddRange(added);

        values.AddRange(Enumerable.Repeat(missing, count - values.Count));
    }

    private static Vector3 Mirror(Vector3 vector) => vector with { Z = -vector.Z };

    private readonly record struct Shape(Mesh? Mesh, Material[]? Materials, CollisionMesh? Collision);
}
