using System.Runtime.CompilerServices;

namespace Engine.Graphics;

/// <summary>Makes the smaller versions of a picture that far surfaces are drawn with.</summary>
internal static class Mipmaps
{
    private const int One = 256;

    /// <summary>The next smaller version. An odd side loses its half pixel evenly over its whole length.</summary>
    /// <param name="width">Of the picture before, and then of the new one.</param>
    /// <param name="height">The same.</param>
    /// <param name="channels">Bytes of a pixel; each is a number of its own.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static byte[] Halve(ReadOnlySpan<byte> pixels, ref int width, ref int height, int channels)
    {
        var (columns, rows) = (Divide(width), Divide(height));
        var (row, halved, at) = (width * channels, new byte[columns.Length * rows.Length * channels], 0);
        foreach (var (y, nextY, shareY) in rows)
        {
            var upper = pixels.Slice(y * row, row);
            var lower = pixels.Slice(nextY * row, row);
            foreach (var (x, nextX, shareX) in columns)
            {
                for (var channel = 0; channel < channels; channel++)
                {
                    var (left, right) = ((x * channels) + channel, (nextX * channels) + channel);
                    var above = (upper[left] * (One - shareX)) + (upper[right] * shareX);
                    var below = (lower[left] * (One - shareX)) + (lower[right] * shareX);
                    halved[at++] = (byte)(((above * (One - shareY)) + (below * shareY) + (One * One / 2)) / (One * One));
                }
            }
        }

        (width, height) = (columns.Length, rows.Length);
        return halved;
    }

    /// <summary>For each pixel of the smaller side, the two that it lies between, and the share of the second.</summary>
    private static (int First, int Second, int Share)[] Divide(int length)
    {
        var parts = new (int, int, int)[Math.Max(1, length / 2)];
        for (var i = 0; i < parts.Length; i++)
        {
            var place = ((i + 0.5f) * length / parts.Length) - 0.5f;
            var first = (int)place;
            parts[i] = (first, Math.Min(first + 1, length - 1), (int)MathF.Round((place - first) * One));
        }

        return parts;
    }
}
