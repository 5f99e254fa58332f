using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>A thing that lies flat on the ground and gives it another surface, within an ellipse.</summary>
/// <param name="Center">X and z in the world.</param>
/// <param name="Along">Half of its length, in the direction in which it lies.</param>
/// <param name="Across">Half of its width.</param>
public readonly record struct GroundCover(WhirlixSurfaceType Surface, Vector2 Center, Vector2 Along, Vector2 Across)
{
    public static GroundCover Under(WhirlixSurfaceType surface, Bounds bounds, in Matrix4x4 modelToWorld)
    {
        var center = Vector3.Transform(bounds.Center, modelToWorld);
        var along = Vector3.TransformNormal(new Vector3(0, 0, bounds.Extents.Z), modelToWorld);
        var across = Vector3.TransformNormal(new Vector3(bounds.Extents.X, 0, 0), modelToWorld);
        return new GroundCover(surface, new(center.X, center.Z), new(along.X, along.Z), new(across.X, across.Z));
    }

    /// <summary>Whether it may lie within so many metres of a place.</summary>
    public bool IsNear(float x, float z, float reach) =>
        Vector2.Distance(new(x, z), Center) < reach + Along.Length() + Across.Length();

    public float WeightAt(float x, float z)
    {
        var place = new Vector2(x, z) - Center;
        var (along, across) = (Vector2.Dot(place, Along) / Along.LengthSquared(), Vector2.Dot(place, Across) / Across.LengthSquared());
        return Numbers.SmoothStep(1, 0.85f, MathF.Sqrt((along * along) + (across * across)));
    }
}
