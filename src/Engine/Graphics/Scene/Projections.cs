/*
 * Builds both matrices for row vectors, so offsets stand in the last row and points are multiplied
 * from the left.
 */
namespace Engine.Graphics;

/// <summary>Projections of a left-handed view into OpenGL's clip space, whose depth runs from -1 to 1.</summary>
internal static class Projections
{
    public static Matrix4x4 Perspective(float verticalDegrees, float aspect, float near, float far)
    {
        var height = 1 / MathF.Tan(float.DegreesToRadians(Math.Clamp(verticalDegrees, 0.1f, 179)) / 2);
        // The 1 copies z into w. With near 1 and far 3, depth is (2z - 3) / z: -1 at 1 and 1 at 3.
        return new Matrix4x4(
            height / aspect, 0, 0, 0,
            0, height, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    public static Matrix4x4 Orthographic(float halfWidth, float halfHeight, float near, float far) => new(
        1 / halfWidth, 0, 0, 0,
        0, 1 / halfHeight, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);
}
