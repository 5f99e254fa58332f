/*
 * Draws random unit vectors for callers that need an unbiased direction.
 */
namespace Kestrun.Whirlix;

internal static class RandomDirections
{
    /// <summary>Of length 1, equally often to every side.</summary>
    public static Vector3 NextDirection(this Random random)
    {
        // Equal slices of height cover equal areas of a sphere, so an even y doesn't crowd the
        // poles.
        var y = (random.NextSingle() * 2) - 1;
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var radius = MathF.Sqrt(1 - (y * y));
        return new Vector3(cos * radius, y, sin * radius);
    }
}
