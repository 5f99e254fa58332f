using Engine.Graphics;

namespace Environment.Collectables;

/// <summary>A small star of light that shows for a moment on a coin or a diamond. The time alone decides when, so it costs nothing else.</summary>
internal static class Glint
{
    /// <summary>From one glint of a thing to its next. The road shall stay calm.</summary>
    private const double EverySeconds = 3.5;
    private const double Seconds = 0.5;

    /// <summary>Later for each metre along the course, so that a light runs along a row.</summary>
    private const double DelayPerMetre = 0.11;

    private const float Size = 0.44f;
    private const float TurnDegrees = 50;

    /// <summary>Part of the picture's height below which it would only flicker.</summary>
    private const float SmallestHeight = 0.008f;

    private static readonly Material Light = new("unlit", "Glint") { CastsShadows = false };
    private static readonly Mesh Star = BuildStar();

    /// <summary>For a thing that was just drawn.</summary>
    public static void Submit(DrawList draws, Collectable thing, double time)
    {
        var part = (time - (thing.Place.Z * DelayPerMetre)) % EverySeconds / Seconds;
        part += part < 0 ? EverySeconds / Seconds : 0;
        if (part >= 1)
            return;

        var size = Size * thing.Scale * MathF.Sin(MathF.PI * (float)part);
        if (draws.ScreenHeight(thing.Middle, Size * thing.Scale) < SmallestHeight)
            return;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(TurnDegrees) * ((float)part - 0.5f));
        var view = draws.CameraToWorld;
        // On its upper edge, which stays in its place as it turns, and before it, or it would hide half of the star.
        view.Translation = thing.Middle + (Vector3.TransformNormal(new Vector3(0.03f, 0.25f, -0.3f), view) * thing.Scale);
        var turned = new Matrix4x4(cos * size, sin * size, 0, 0, -sin * size, cos * size, 0, 0, 0, 0, size, 0, 0, 0, 0, 1);
        draws.Add(Star, 0, Light, turned * view);
    }

    /// <summary>With four long points.</summary>
    private static Mesh BuildStar()
    {
        const int corners = 8;
        var positions = new Vector3[corners + 1];
        var indices = new int[corners * 3];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / corners);
            positions[i] = new Vector3(sin, cos, 0) * (i % 2 == 0 ? 0.5f : 0.11f);
            (indices[3 * i], indices[(3 * i) + 1], indices[(3 * i) + 2]) = (corners, i, (i + 1) % corners);
        }

        var mesh = new Mesh("Glint") { Positions = positions };
        mesh.SetTriangles(indices);
        mesh.RecalculateNormals();
        return mesh;
    }
}
