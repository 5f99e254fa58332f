using System.Runtime.CompilerServices;
using Engine.Effects;
using Engine.Graphics;
using Game.World.LandShape;
using Game.World.Lighting;

namespace Game.World.Scenery;

/// <summary>
/// Computes the shadows of what spans the road, as stains on the ground. On the lowest tiers the sun casts none of what stands still, and
/// something this large would seem to float.
/// </summary>
internal sealed class GateShadows(CourseLand land, EnvironmentLighting lighting)
{
    /// <summary>Above kerbs, most grass, and the coarser land that is drawn far away.</summary>
    private const float Lift = 0.3f;

    /// <summary>Asphalt shines a little in the shade, too.</summary>
    private const float ShadeOnRoad = 0.7f;

    /// <summary>Of the stain, in metres.</summary>
    private static readonly Vector2 Cell = new(2, 1);

    /// <summary>Where to look around each corner, in cells. It makes the edges soft.</summary>
    private static readonly float[] Around = [-0.33f, 0, 0.33f];

    private readonly Material material = EffectMaterials.Stain();
    private readonly Color shade = lighting.ToShade();

    /// <summary>How far the sun's light moves aside while it rises by a metre.</summary>
    private readonly Vector3 slope = SlopeOf(Vector3.Transform(Vector3.UnitZ, lighting.ToSunRotation()));

    /// <returns>What makes its renderer.</returns>
    public Func<Renderer> Build(SceneryItem gate)
    {
        var outline = gate.Model.Outline;
        var places = Array.ConvertAll(outline.Positions, place => Vector3.Transform(place, gate.Matrix));
        var triangles = Array.ConvertAll(outline.Indices, index => AsSunSees(places[index]));
        var foot = gate.Matrix.Translation.Y;
        var area = Bounds.Of(places).Include(Bounds.Of(Array.ConvertAll(places, place => place + (slope * (foot - place.Y)))));
        var (columns, rows) = ((int)(area.Size.X / Cell.X) + 2, (int)(area.Size.Z / Cell.Y) + 2);
        var shades = new float[columns, rows];
        for (var column = 0; column < columns; column++)
        {
            for (var row = 0; row < rows; row++)
                shades[column, row] = ShadeAt(area.Min.X + (column * Cell.X), area.Min.Z + (row * Cell.Y), triangles);
        }

        var shadow = Lay(shades, area.Min);
        return () => new GateShadow(shadow) { Material = material, ShadowCasting = ShadowCasting.Off, ReceivesShadows = false };
    }

    /// <summary>A sun on the horizon would draw shadows out without end.</summary>
    private static Vector3 SlopeOf(Vector3 light) => light.Planar() / MathF.Min(light.Y, -0.3f);

    /// <summary>Places on one ray of the sun only differ in height.</summary>
    private Vector3 AsSunSees(Vector3 place) => place - (slope * place.Y);

    private Vector3 Place(float x, float z) => new(x, land.Surface(x, z) + Lift, z);

    /// <summary>0 in the sun, 1 in full shadow.</summary>
    private float ShadeAt(float x, float z, Vector3[] triangles)
    {
        var hidden = 0;
        foreach (var aside in Around)
        {
            foreach (var along in Around)
            {
                if (IsBelow(triangles, AsSunSees(Place(x + (aside * Cell.X), z + (along * Cell.Y)))))
                    hidden++;
            }
        }

        return hidden * (land.FromEdge(x, z) < 0 ? ShadeOnRoad : 1) / (Around.Length * Around.Length);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static bool IsBelow(Vector3[] triangles, Vector3 place)
    {
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i] - place, triangles[i + 1] - place, triangles[i + 2] - place);
            var (overA, overB, overC) = (Area(b, c), Area(c, a), Area(a, b));
            var isInside = (overA >= 0 && overB >= 0 && overC >= 0) || (overA <= 0 && overB <= 0 && overC <= 0);
            var whole = overA + overB + overC;
            if (isInside && ((a.Y * overA) + (b.Y * overB) + (c.Y * overC)) / whole > 0)
                return true;
        }

        return false;

        static float Area(Vector3 from, Vector3 to) => (from.X * to.Z) - (from.Z * to.X);
    }

    /// <param name="shades">At the corners of the cells.</param>
    private Mesh Lay(float[,] shades, Vector3 from)
    {
        var builder = new MeshBuilder();
        var corners = new int?[shades.GetLength(0), shades.GetLength(1)];
        for (var column = 0; column < shades.GetLength(0) - 1; column++)
        {
            for (var row = 0; row < shades.GetLength(1) - 1; row++)
            {
                if (shades[column, row] + shades[column, row + 1] + shades[column + 1, row] + shades[column + 1, row + 1] > 0)
                    builder.AddQuad(Corner(column, row), Corner(column, row + 1), Corner(column + 1, row + 1), Corner(column + 1, row));
            }
        }

        var mesh = builder.Build("Shadow");
        // Stains fade towards their sides; this is all middle.
        mesh.Uv = [.. Enumerable.Repeat(new Vector2(0.5f, 0), builder.VertexCount)];
        return mesh;

        int Corner(int column, int row)
        {
            var place = Place(from.X + (column * Cell.X), from.Z + (row * Cell.Y));
            return corners[column, row] ??= builder.AddVertex(place, Vector3.UnitY, (Color32)(shade with { A = shades[column, row] }));
        }
    }

    /// <summary>Only seen while the settings leave out the sun's own shadows.</summary>
    private sealed class GateShadow(Mesh mesh) : Renderer
    {
        private RenderScene? scene;

        public override Bounds Bounds => mesh.Bounds;

        protected override void OnCreated() => scene = RenderScene.Of(World);

        protected override void Submit(DrawList draws)
        {
            if (!scene!.Pipeline.MainLightShadows)
                draws.Add(mesh, 0, Material!, Matrix4x4.Identity);
        }
    }
}
