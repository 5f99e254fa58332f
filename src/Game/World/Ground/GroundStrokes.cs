using Engine.Graphics;

namespace Game.World.Ground;

/// <summary>A small picture of short brush strokes that repeats without a seam. Its average is a middle grey.</summary>
internal static class GroundStrokes
{
    private const int Side = 256;
    private const int Strokes = 2600;

    private static readonly Lazy<Texture2D> Shared = new(Paint);

    public static Texture2D Texture => Shared.Value;

    private static Texture2D Paint()
    {
        var (random, heights) = (new Random(7), new float[Side * Side]);
        for (var i = 0; i < Strokes; i++)
            AddStroke(heights, random, tone: i % 2 == 0 ? 1 : -1);

        var spread = MathF.Sqrt(heights.Average(height => height * height));
        var texture = new Texture2D(Side, Side, TextureFormat.R8);
        texture.Update(
            new PixelRect(0, 0, Side, Side),
            Array.ConvertAll(heights, height => (byte)(127.5f + (127.5f * MathF.Tanh(height / spread / 2)))));
        return texture;
    }

    /// <summary>Mostly along v, which is the way the course goes; pointed at its end like a blade.</summary>
    private static void AddStroke(float[] heights, Random random, float tone)
    {
        var at = new Vector2(random.NextSingle(), random.NextSingle()) * Side;
        var (sin, cos) = MathF.SinCos((random.NextSingle() - 0.5f) * 1.6f);
        var length = 9 + (random.NextSingle() * 14);
        for (var step = 0f; step < length; step += 0.5f)
        {
            var place = at + (new Vector2(sin, cos) * step);
            var width = 1.8f * (1 - (step / length));
            for (var aside = -width; aside <= width; aside += 0.5f)
            {
                var (x, y) = ((int)(place.X + (cos * aside)) & (Side - 1), (int)(place.Y - (sin * aside)) & (Side - 1));
                heights[(y * Side) + x] = Numbers.Lerp(heights[(y * Side) + x], tone * (0.3f + (0.7f * step / length)), 0.5f);
            }
        }
    }
}
