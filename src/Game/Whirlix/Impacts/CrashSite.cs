using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Where a whirlix broke on an obstacle.</summary>
/// <param name="Obstacle">What it hit.</param>
/// <param name="Place">Where the two touched.</param>
/// <param name="Approach">The planar velocity before the hit.</param>
/// <param name="Away">Along the ground, of length 1: off the obstacle, as a ball would bounce. Pieces have room there.</param>
public readonly record struct CrashSite(Collider Obstacle, Vector3 Place, Vector3 Approach, Vector3 Away)
{
    internal static CrashSite Of(in Contact contact, Vector3 approach, Vector3 whirlix)
    {
        var (place, normal) = (Vector3.Zero, Vector3.Zero);
        foreach (var point in contact.Points)
            (place, normal) = (place + point.Position, normal + point.Normal.Planar());

        normal = normal.NormalizedOrZero();
        if (Vector3.Dot(normal, approach) >= 0)
            normal = -Vector3.Normalize(approach);

        return new CrashSite(
            contact.Other, contact.Points.IsEmpty ? whirlix : place / contact.Points.Length,
            approach, Vector3.Reflect(approach, normal).NormalizedOrZero());
    }
}
