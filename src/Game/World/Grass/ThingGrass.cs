using System.Runtime.CompilerServices;
using Engine.Content;
using Engine.Graphics;
using Game.World.Ground;
using Game.World.Scenery;

namespace Game.World.Grass;

/// <summary>Lets a rock or a roof be overgrown wherever one sees it from straight above, so that steep sides stay nearly bare.</summary>
/// <param name="meadow">The ground whose colours plants have that bring none of their own.</param>
internal sealed class ThingGrass(PlantKind kind, GroundLook meadow, SceneryItem thing)
{
    /// <summary>How near to the top a place has to be, in metres.</summary>
    private const float Skin = 0.05f;

    /// <summary>The light that plants leave to the turf below them.</summary>
    private const float Shade = 0.8f;

    private readonly GroundLook look = kind.Ground ?? meadow;
    private readonly (Vector3 A, Vector3 B, Vector3 C)[] triangles = [.. Triangles(thing)];

    public GrassPlot Plant()
    {
        var (least, size) = (thing.Bounds.Min, thing.Bounds.Size);
        var count = (int)(kind.PerSquareMetre * size.X * size.Z);
        var (tufts, random) = (new List<GrassTuft>(), new Random(count));
        for (var i = 0; i < count; i++)
        {
            var step = CourseGrass.Spread(default, i);
            if (Top(least.X + (step.X * size.X), least.Z + (step.Y * size.Z)) is var (place, normal))
                tufts.Add(Grow(place, normal, random));
        }

        return new GrassPlot([.. tufts], size.X * size.Z * tufts.Count / MathF.Max(count, 1), kind);
    }

    /// <summary>Gives the thing the colour of the ground on which its plants would grow elsewhere.</summary>
    public ModelNode PaintTurf(ModelNode node) => Tint.Repaint(node, (place, normal, old) =>
    {
        var (at, turf) = (Vector3.Transform(place, thing.Matrix), Numbers.SmoothStep(0.4f, 0.65f, normal.Y));
        // Coarser levels of detail reach a little beyond the finest one.
        return turf > 0 && (Top(at.X, at.Z) is not var (top, _) || at.Y > top.Y - Skin)
            ? Color.Lerp(old, Color.FromLinear(ColorAt(at).ToLinear() * Shade), turf)
            : old;
    });

    private GrassTuft Grow(Vector3 place, Vector3 normal, Random random) => new(
        place, CourseGrass.HeightAt(place.X, place.Z, kind), (Color32)(kind.Stalk ?? ColorAt(place)), normal, CourseGrass.Turn(kind, random));

    private static IEnumerable<(Vector3 A, Vector3 B, Vector3 C)> Triangles(SceneryItem thing)
    {
        var mesh = thing.Model.Finest.Mesh!;
        var corners = Array.ConvertAll(mesh.Positions, corner => Vector3.Transform(corner, thing.Matrix));
        return mesh.Indices.Chunk(3).Select(triangle => (corners[triangle[0]], corners[triangle[1]], corners[triangle[2]]));
    }

    /// <summary>Where a ray from straight above meets the thing.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (Vector3 Place, Vector3 Normal)? Top(float x, float z)
    {
        var (height, top) = (float.NegativeInfinity, -1);
        for (var i = 0; i < triangles.Length; i++)
        {
            if (HeightAt(triangles[i], x, z) is var at && at > height)
                (height, top) = (at, i);
        }

        if (top < 0)
            return null;

        var (a, b, c) = triangles[top];
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        return (new Vector3(x, height, z), normal * MathF.Sign(normal.Y));
    }

    /// <summary>Not a number beside the triangle.</summary>
    private static float HeightAt(in (Vector3 A, Vector3 B, Vector3 C) triangle, float x, float z)
    {
        var (a, b, c) = triangle;
        var area = ((b.X - a.X) * (c.Z - a.Z)) - ((c.X - a.X) * (b.Z - a.Z));
        var toB = (((x - a.X) * (c.Z - a.Z)) - ((c.X - a.X) * (z - a.Z))) / area;
        var toC = (((b.X - a.X) * (z - a.Z)) - ((x - a.X) * (b.Z - a.Z))) / area;
        return toB >= 0 && toC >= 0 && toB + toC <= 1 ? a.Y + (toB * (b.Y - a.Y)) + (toC * (c.Y - a.Y)) : float.NaN;
    }

    private Color ColorAt(Vector3 place) => Color.Lerp(look.Tone, look.OtherTone, Noise.At(place.X / 3.2f, place.Z / 3.2f, 5));
}
