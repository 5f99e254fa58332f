using Engine.Graphics;

namespace SpinnerChest.Idle;

/// <summary>Behind the chest: dusk, slowly turning rays and a soft light, which all become golden when it opens.</summary>
internal sealed class ChestBackdrop(SpinnerIdleFreeChestVisualController chest) : Component, IFrameUpdate
{
    public static readonly Color Dusk = Color.FromHex("2A1C74");
    public static readonly Color Middle = Color.FromHex("5B2FB8");

    private const int Rays = 15;
    private const float RayShare = 0.52f;

    /// <summary>Half of the soft edge of a ray, in degrees.</summary>
    private const float SoftDegrees = 0.2f;

    private const float DegreesPerSecond = 7;
    private const float DegreesPerSecondOfFlash = 130;

    private static readonly Mesh Disc = BuildDisc([0.1f, 0.25f, 0.45f, 0.7f, 1, 1.4f, 2, 5]);
    private static readonly (Vector4 Rays, Vector4 Glow, float Reach) Closed = (Light("B79BFF", 0.34f), Light("9C7BFF", 0.6f), 0.62f);
    private static readonly (Vector4 Rays, Vector4 Glow, float Reach) Open = (Light("FFF3C0", 0.6f), Light("FFE98A", 0.95f), 0.82f);

    // Its colours reach the screen as they are.
    private readonly Material material = new Material("rays", "Chest backdrop") { Queue = RenderQueue.Geometry - 100, Cull = CullMode.None }
        .Set("_Top", Light("241A66")).Set("_Middle", (Vector4)Middle).Set("_Bottom", (Vector4)Dusk);

    private float turned;

    public void FrameUpdate()
    {
        turned = Numbers.Repeat(turned + ((DegreesPerSecond + (chest.Flash * DegreesPerSecondOfFlash)) * World.Clock.Delta), 360);
        Transform.LocalRotation = Rotations.FromEuler(0, 0, turned);
        var (rays, glow, reach) = chest.IsLit ? Open : Closed;
        material.Set("_Rays", rays).Set("_Glow", glow).Set("_Reach", reach + (0.5f * chest.Flash));
    }

    protected override void OnCreated() =>
        Object.Add(new MeshRenderer { Mesh = Disc, Material = material, ShadowCasting = ShadowCasting.Off, ReceivesShadows = false });

    private static Vector4 Light(string color, float strength = 1) => (Vector4)(Color.FromHex(color) with { A = strength });

    /// <summary>White in the rays, black between them.</summary>
    private static Mesh BuildDisc(ReadOnlySpan<float> rings)
    {
        var mesh = new MeshBuilder();
        var middle = mesh.AddVertex(Vector3.Zero, Vector3.UnitZ, new Color32(128, 128, 128, 255));
        foreach (var radius in rings)
        {
            var first = mesh.VertexCount;
            for (var i = 0; i < Rays; i++)
            {
                var (from, to) = (i * 360f / Rays, (i + RayShare) * 360f / Rays);
                Add(from - SoftDegrees, 0);
                Add(from + SoftDegrees, 255);
                Add(to - SoftDegrees, 255);
                Add(to + SoftDegrees, 0);
            }

            var count = mesh.VertexCount - first;
            for (var i = 0; i < count; i++)
            {
                var (a, b) = (first + i, first + ((i + 1) % count));
                if (first == middle + 1)
                    mesh.AddTriangle(middle, a, b);
                else
                    mesh.AddQuad(a - count, a, b, b - count);
            }

            void Add(float degrees, byte light)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
                mesh.AddVertex(new Vector3(cos, sin, 0) * radius, Vector3.UnitZ, new Color32(light, light, light, 255));
            }
        }

        return mesh.Build("Rays");
    }
}
