/*
 * Sums draw calls and triangles until Reset.
 */
namespace Engine.Graphics;

/// <summary>What was drawn since the frame began.</summary>
public sealed class DrawStatistics
{
    public int DrawCalls { get; private set; }

    public long Triangles { get; private set; }

    internal void Count(int triangles, int instances)
    {
        DrawCalls++;
        // Widened before the product, which could overflow an int: 50,000 triangles in 50,000
        // instances are 2.5 billion.
        Triangles += (long)triangles * instances;
    }

    internal void Reset() => (DrawCalls, Triangles) = (0, 0);
}
