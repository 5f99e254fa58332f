using Engine.Content;
using Engine.Graphics;
using Environment.Props;
using Game.World;
using Game.World.Courses;

namespace Game.Debug;

/// <summary>A shower on the road of the first level, which no level has yet: <c>./play --scene rain</c>.</summary>
public static class RainScene
{
    private const string Name = "rain";
    private const int Pictures = 8;
    private const float FromZ = 20;
    private const float ToZ = 90;

    public static void Register(SceneManager scenes) => scenes.Register(Name, static async (root, _, _) =>
    {
        var world = root.World;
        var content = world.Get<ContentStore>();
        var data = LevelScenes.Read(content, level: 1) with { Lighting = "Lighting/Rain", Air = "Air/Clear" };
        var course = await Task.Run(() => CourseBuilder.Prepare(data, world.Get<SettingsStore>(), content));
        course.Instantiate("Course", root.Transform).IsActiveSelf = true;

        var camera = new SceneObject("Camera", root.Transform);
        var (position, rotation) = course.Ground.PoseAt(FromZ, 0);
        camera.Transform.SetPose(position + new Vector3(0, 2.6f, 0), rotation * Rotations.FromEuler(12, 0, 0));
        camera.Add(new Camera { FieldOfView = 62 });
        new SceneObject("Rain", root.Transform).Add<RainVfxIntensity>();
        AddRipples(root, course.Ground.Line, content);
    });

    /// <summary>Rings where drops hit the road.</summary>
    private static void AddRipples(SceneObject root, CourseLine road, ContentStore content)
    {
        Texture2D[] pictures = [.. Enumerable.Range(0, Pictures).Select(i => content.Load<Texture2D>($"Ripples_{i}"))];
        var wet = new Material(Material.StandardShader, "Ripples").MakeTransparent().Set("_BaseMap", pictures[0]).Set("_OwnLight", 0.5f);
        var ripples = new SceneObject("Ripples", root.Transform);
        ripples.Add(new MeshRenderer { Mesh = Cover(road), Material = wet, ShadowCasting = ShadowCasting.Off });
        ripples.Add(new TextureFlipbook(pictures) { Speed = 14 });
    }

    private static Mesh Cover(CourseLine road)
    {
        const float Lift = 0.04f;
        const float Size = 2.3f;
        var (positions, uv, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var z = FromZ; z <= ToZ; z++)
        {
            var half = road.At(z).HalfWidth;
            positions.AddRange([road.Place(z, -half, Lift), road.Place(z, half, Lift)]);
            uv.AddRange([new Vector2(-half / Size, z / Size), new Vector2(half / Size, z / Size)]);
            var next = positions.Count;
            if (z < ToZ)
                triangles.AddRange([next - 2, next, next - 1, next - 1, next, next + 1]);
        }

        var mesh = new Mesh("Ripples") { Positions = [.. positions], Uv = [.. uv] };
        mesh.SetTriangles([.. triangles]);
        mesh.RecalculateNormals();
        return mesh;
    }
}
