using Engine.Graphics;
using Engine.Motion;
using Game.UI;

namespace Game.Films;

/// <summary>A dark sheet before the lens with a round hole, which opens and closes as in old films.</summary>
internal sealed class Iris : Component
{
    /// <summary>Half heights of the picture; even the corners of a wide window are free.</summary>
    public const float Open = 3.2f;

    public const float Closed = 0.02f;

    private const float Metres = 5;
    private const float Reach = 200;
    private const int Corners = 96;

    /// <summary>From the middle of the picture, in its half heights, so that a hero who has left it keeps none of it dark.</summary>
    private static readonly Vector2 Farthest = new(0.4f, 0.7f);

    private static readonly Mesh Sheet = Build();

    private float halfHeight;

    public float Width
    {
        get;
        set
        {
            field = value;
            Transform.LocalScale = new Vector3(value * halfHeight, value * halfHeight, 1);
        }
    }

    /// <param name="fieldOfView">Of the camera, in degrees.</param>
    public static Iris Add(Transform camera, float fieldOfView)
    {
        var iris = new SceneObject("Iris", camera).Add(new Iris { halfHeight = Metres * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2) });
        iris.Transform.LocalPosition = Metres * Vector3.UnitZ;
        iris.Object.Add(new MeshRenderer
        {
            Mesh = Sheet,
            Material = new Material("unlit", "Iris") { Cull = CullMode.None, CastsShadows = false },
            ShadowCasting = ShadowCasting.Off,
        });
        return iris;
    }

    /// <summary>Keeps this point of the world in the middle of the hole.</summary>
    public void LookAt(Vector3 point)
    {
        var seen = Transform.Parent!.InverseTransformPoint(point);
        var place = Vector2.Clamp(new Vector2(seen.X, seen.Y) / seen.Z, -Farthest * halfHeight / Metres, Farthest * halfHeight / Metres);
        Transform.LocalPosition = new Vector3(place, 1) * Metres;
    }

    public Tween To(float width, float seconds) =>
        World.Get<Tweens>().Value(() => Width, value => Width = value, width, seconds).Unscaled().LinkedTo(Object);

    private static Mesh Build()
    {
        var mesh = new MeshBuilder();
        for (var i = 0; i <= Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            var inner = mesh.AddVertex(new Vector3(cos, sin, 0), -Vector3.UnitZ, (Color32)Theme.Ink);
            mesh.AddVertex(new Vector3(cos, sin, 0) * Reach, -Vector3.UnitZ, (Color32)Theme.Ink);
            if (i > 0)
                mesh.AddQuad(inner - 2, inner - 1, inner + 1, inner);
        }

        return mesh.Build("Iris");
    }
}
