using Engine.Graphics;

namespace Engine.Terrain;

/// <summary>
/// Paints the colours of a tile into one small picture: layers by weight, two tones in each, and the shadows of clouds.
/// A shader then needs a single look-up, whatever the ground is made of. Alpha holds the grain.
/// </summary>
internal sealed class GroundPainter(TerrainData data, Vector2 origin)
{
    private const float PixelsPerMetre = 1;
    private const int LargestSide = 1024;

    private readonly (Vector4 Tone, Vector4 Other)[] tones =
        [.. data.Layers.Select(layer => (layer.Tone.ToLinear() with { W = layer.Grain }, layer.OtherTone.ToLinear() with { W = layer.Grain }))];

    private readonly float[] weights = new float[data.Layers.Count];

    /// <summary>Patterns follow <paramref name="origin"/>, the tile's place in the world, so they go on across its borders.</summary>
    public static Texture2D Paint(TerrainData data, Vector2 origin) => new GroundPainter(data, origin).Paint();

    private Texture2D Paint()
    {
        var size = data.Ground.Size;
        var (width, height) = (Side(size.X), Side(size.Y));
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            // The outermost pixels lie on the borders, where the next tile has the same ones.
            var (u, v) = (i % width / (width - 1f), i / width / (height - 1f));
            var color = (Color32)Color.FromLinear(At(u, v, origin + (new Vector2(u, v) * size)));
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = (color.R, color.G, color.B, color.A);
        }

        var texture = new Texture2D(width, height) { Wrap = TextureWrap.Clamp };
        texture.Update(new PixelRect(0, 0, width, height), pixels);
        return texture;
    }

    private static int Side(float metres) => Math.Clamp((int)MathF.Round(metres * PixelsPerMetre) + 1, 2, LargestSide);

    private Vector4 At(float u, float v, Vector2 place)
    {
        data.SampleWeights(u, v, weights);
        var blobs = (Noise.At(place.X / 3.2f, place.Y / 3.2f, 5) * 0.55f) + (Noise.At(place.X / 11, place.Y / 11, 6) * 0.75f) - 0.15f;
        var (sum, total) = (Vector4.Zero, 0f);
        for (var i = 0; i < weights.Length; i++)
        {
            sum += Vector4.Lerp(tones[i].Tone, tones[i].Other, Numbers.Clamp01(blobs)) * weights[i];
            total += weights[i];
        }

        var color = sum / MathF.Max(total, 1e-3f);
        return (color * (1 - (data.CloudShade * Cloud(place)))) with { W = color.W };
    }

    /// <summary>1 in the middle of a cloud's shadow.</summary>
    private static float Cloud(Vector2 place)
    {
        var density = (Noise.At((place.X / 15) + 2, place.Y / 19, 51) * 0.8f) + (Noise.At(place.X / 5, place.Y / 6, 52) * 0.2f);
        var t = Numbers.InverseLerp(0.5f, 0.68f, density);
        return t * t * (3 - (2 * t));
    }
}
