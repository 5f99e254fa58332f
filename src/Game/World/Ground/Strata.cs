using System.Runtime.CompilerServices;
using Game.World.LandShape;

namespace Game.World.Ground;

/// <summary>The layers of stone that steep places lay bare, one upon the other through the whole land.</summary>
internal sealed class Strata(CourseLand land, CoursePalette palette)
{
    /// <summary>Of a layer, on average.</summary>
    private const float Thickness = 3.2f;

    /// <summary>How far the layers rise and sink, in parts of their thickness.</summary>
    private const float Folds = 2.4f;

    /// <summary>On level rock wind has worn through so many layers, which leaves swirls.</summary>
    private const float Swirls = 9;

    /// <summary>There dust covers so much of their colours, which would be dark stains beside the road.</summary>
    private const float Dust = 0.55f;

    /// <summary>What the sunny side of a canyon throws back into the shade.</summary>
    private static readonly Vector4 Glow = new(1.55f, 1.35f, 1.3f, 1);

    private readonly Vector4[] layers = [.. palette.Strata.Select(static color => color.ToLinear())];

    /// <summary>What stone of a colour looks like at a place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Vector4 Paint(Vector4 stone, float x, float z)
    {
        if (layers.Length == 0)
            return stone;

        var normal = land.Normal(x, z);
        var levelness = Numbers.SmoothStep(0.8f, 0.95f, normal.Y);
        var worn = levelness == 0 ? 0 : Swirls * levelness * Noise.At(x / 8, z / 12, 81);
        var depth = (land.Height(x, z) / Thickness) + (Folds * Noise.At(x / 45, z / 45, 79)) + worn;
        var layer = MathF.Floor(depth);
        var color = Vector4.Lerp(Layer((int)layer), Layer((int)layer + 1), Numbers.SmoothStep(0.55f, 1, depth - layer));
        color = Vector4.Lerp(color, stone, Dust * levelness);
        return Vector4.Min(color * Vector4.Lerp(Vector4.One, Glow, CourseSurfaces.ShadeOn(normal)), Vector4.One) with { W = stone.W };
    }

    private Vector4 Layer(int number) => layers[((number % layers.Length) + layers.Length) % layers.Length];
}
