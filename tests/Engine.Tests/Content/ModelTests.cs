/*
 * Builds a small glTF model in memory, saves it as a GLB file and checks what the ContentStore
 * turns it into: axes, winding, materials, colours, levels of detail and colliders. MakeModel lays
 * out a Crate node with the children LOD0, LOD2 and Body. AddTriangle gives each its mesh, and
 * AddData writes the raw vertex data. The expected values in the tests follow from the numbers in
 * these helpers, so both must change together.
 */
using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using GltfMaterial = SharpGLTF.Schema2.Material;
using Material = Engine.Graphics.Material;

namespace Engine.Tests.Content;

public sealed class ModelTests : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly GameWorld world = new();
    private readonly ContentStore content;

    public ModelTests()
    {
        folder.Write("materials/hero.json", """{ "keywords": ["GLOSSY"], "numbers": { "_Roughness": 0.3 } }""");
        // SaveGLB needs an existing directory, and nothing has been written under models so far.
        Directory.CreateDirectory(folder.PathOf("models"));
        MakeModel().SaveGLB(folder.PathOf("models/Crate.glb"));
        content = new ContentStore(new ContentIndex(folder)).AddEngineTypes();
    }

    public void Dispose()
    {
        world.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Forward_in_the_modelling_tool_is_forward_in_the_game()
    {
        var shell = content.Load<Model>("Crate").Find("LOD0")!;

        // glTF looks along -Z and the game along +Z, so Z changes sign: the exported (1, 2, -3)
        // arrives as (1, 2, 3), and the corner at -UnitZ as (0, 0, 1).
        Assert.Equal(new Vector3(1, 2, 3), shell.Position);
        Assert.Equal(new Vector3(0, 0, 1), shell.Mesh!.Positions[2]);
        // A quarter turn to the left about the upright axis takes forward to the left.
        Assert.True(Vector3.Distance(-Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, shell.Rotation)) < 1e-5f);

        // Front faces wind clockwise, so the normal that follows from the triangle is the one that was exported.
        var exported = shell.Mesh.Normals[0];
        // This replaces the normals, so the exported one had to be read first.
        shell.Mesh.RecalculateNormals();
        Assert.True(Vector3.Distance(exported, shell.Mesh.Normals[0]) < 1e-5f);
    }

    [Fact]
    public void Materials_are_ours_by_name_and_colours_are_those_that_a_painter_sees()
    {
        var shell = content.Load<Model>("Crate").Find("LOD0")!;

        // The GLB only names the material; its values come from materials/hero.json, and the model
        // shares the very object that the store hands out.
        Assert.Same(content.Load<Material>("hero"), shell.Materials[0]);
        Assert.Equal(0.3f, shell.Materials[0].Values.GetFloat("_Roughness"));
        Assert.Contains("GLOSSY", shell.Materials[0].Keywords);
        // Vertex colours in glTF are linear, so 0.5 red becomes about 0.735 in sRGB, which is 188
        // of 255. Alpha isn't converted: 0.5 gives 128.
        Assert.Equal(new Color32(188, 0, 255, 128), shell.Mesh!.Colors[0]);
    }

    [Fact]
    public void Copies_have_levels_of_detail_and_collide_with_what_has_no_material()
    {
        var crate = content.Load<Model>("Crate").Instantiate(new SceneObject("Parent", world.Scenes.Create("Test")).Transform, active: false);

        var levels = crate.Get<LodGroup>()!.Levels;
        // The gap at LOD1 is deliberate: the levels that exist must follow each other without an
        // empty one.
        Assert.Equal(["LOD0", "LOD2"], levels.Select(level => Assert.Single(level.Renderers).Object.Name));
        Assert.Equal([0.06f, 0], levels.Select(level => level.ScreenHeight));
        // The copy was made inactive, so the search has to include inactive objects. Finding a
        // single collider also shows that the LOD nodes got none.
        var collider = Assert.Single(crate.GetAllInChildren<MeshCollider>(includeInactive: true));
        Assert.Equal("Body", collider.Object.Name);
        Assert.Null(collider.Object.Get<MeshRenderer>());
    }

    private static ModelRoot MakeModel()
    {
        var model = ModelRoot.CreateModel();
        var hero = model.CreateMaterial("hero");
        var crate = model.UseScene(0).CreateNode("Crate");
        // AddTriangle returns the node, so its transform can be set right here; LOD0 is the only
        // child that is moved and turned.
        AddTriangle(crate.CreateNode("LOD0"), hero).LocalTransform =
            new SharpGLTF.Transforms.AffineTransform(Vector3.One, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2), new Vector3(1, 2, -3));
        AddTriangle(crate.CreateNode("LOD2"), hero);
        AddTriangle(crate.CreateNode("Body"), null);
        return model;
    }

    private static Node AddTriangle(Node node, GltfMaterial? material)
    {
        var part = node.LogicalParent.CreateMesh(node.Name).CreatePrimitive();
        AddData(part, "POSITION", DimensionType.VEC3, [Vector3.Zero, Vector3.UnitX, -Vector3.UnitZ]);
        // Without a material the mesh gets positions alone, like a shape meant only for
        // collisions.
        if (material is not null)
        {
            part.Material = material;
            AddData(part, "NORMAL", DimensionType.VEC3, [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]);
            AddData(part, "COLOR_0", DimensionType.VEC4, Enumerable.Repeat(new Vector4(0.5f, 0, 1, 0.5f), 3).ToArray());
        }

        node.Mesh = part.LogicalParent;
        return node;
    }

    private static void AddData<T>(MeshPrimitive part, string name, DimensionType type, T[] values) where T : unmanaged
    {
        // The primitive's parent is the mesh and the mesh's parent is the model root, which owns
        // buffers and accessors.
        var root = part.LogicalParent.LogicalParent;
        var accessor = root.CreateAccessor();
        // The values go in as raw bytes, so T must have exactly the memory layout that type
        // describes, such as Vector3 for VEC3.
        accessor.SetVertexData(root.UseBufferView(MemoryMarshal.AsBytes(values.AsSpan()).ToArray()), 0, values.Length, new AttributeFormat(type));
        part.SetVertexAccessor(name, accessor);
    }
}
