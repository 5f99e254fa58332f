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
            Position = pose.Translation with { Z = -pose.Translation.Z },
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
        var mesh = new Mesh(source.Name ?? "")
        {
            Positions = [.. source.Primitives.SelectMany(part => GltfVertices.Vectors(part, "POSITION"))],
            Normals = [.. source.Primitives.SelectMany(part => GltfVertices.Vectors(part, "NORMAL"))],
            Colors = [.. source.Primitives.SelectMany(GltfVertices.Colors)],
            Uv = source.Primitives.Any(HasUv) ? [.. source.Primitives.SelectMany(GltfVertices.Uv)] : [],
        };
        mesh.SetTriangles(ReadTriangles(source, out var parts), parts);
        return new Shape(mesh, [.. source.Primitives.Select(part => findMaterial(part.Material?.Name ?? ""))], null);
    }

    private static Shape ReadCollision(GltfMesh source)
    {
        Vector3[] positions = [.. source.Primitives.SelectMany(part => GltfVertices.Vectors(part, "POSITION"))];
        var indices = ReadTriangles(source, out _);
        var collision = new CollisionMesh(positions, indices);
        if (indices.Length <= LargestHullIndices)
            collision.PrepareHull();

        return new Shape(null, null, collision);
    }

    private static int[] ReadTriangles(GltfMesh source, out SubMesh[] parts)
    {
        var (indices, runs, firstVertex) = (new List<int>(), new List<SubMesh>(), 0);
        foreach (var part in source.Primitives)
        {
            var triangles = GltfVertices.Triangles(part, firstVertex);
            runs.Add(new SubMesh(indices.Count, triangles.Length));
            indices.AddRange(triangles);
            firstVertex += GltfVertices.CountOf(part);
        }

        parts = [.. runs];
        return [.. indices];
    }

    private static bool HasUv(MeshPrimitive part) => part.GetVertexAccessor("TEXCOORD_0") is not null;

    private readonly record struct Shape(Mesh? Mesh, Material[]? Materials, CollisionMesh? Collision);
}
