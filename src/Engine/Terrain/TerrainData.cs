using Engine.Graphics;
using Engine.Physics;

namespace Engine.Terrain;

/// <summary>A kind of ground. Its two tones alternate in soft blobs, so that no field is ever one flat colour.</summary>
/// <param name="Grain">How much small strokes lighten and darken it, 0 to 1.</param>
public sealed record TerrainLayer(string Name, Color Tone, Color OtherTone, float Grain = 0.2f);

/// <summary>
/// The shape of a piece of ground and what lies on it. The height field is the one that its collider uses, so what is
/// seen, sampled and driven on agrees exactly.
/// </summary>
public sealed class TerrainData
{
    private readonly byte[] weights;
    private Texture2D[]? weightTextures;

    /// <param name="weights">
    /// How much of each layer lies at a place, 0 to 255: all layers of one place together, places in rows along x, rows
    /// along z. The first and last of a row lie on the tile's borders.
    /// </param>
    /// <param name="weightColumns">Places in a row.</param>
    public TerrainData(HeightField ground, IReadOnlyList<TerrainLayer> layers, byte[] weights, int weightColumns)
    {
        if (layers.Count == 0 || weightColumns < 1 || weights.Length == 0 || weights.Length % (weightColumns * layers.Count) != 0)
            throw new ArgumentException($"{weights.Length} weights don't make rows of {weightColumns} for {layers.Count} layers.", nameof(weights));

        (Ground, Layers, this.weights, WeightColumns) = (ground, layers, weights, weightColumns);
        WeightRows = weights.Length / (weightColumns * layers.Count);
    }

    /// <summary>One kind of ground everywhere.</summary>
    public TerrainData(HeightField ground, TerrainLayer layer) : this(ground, [layer], [255], 1)
    {
    }

    public HeightField Ground { get; }

    public IReadOnlyList<TerrainLayer> Layers { get; }

    public int WeightColumns { get; }

    public int WeightRows { get; }

    /// <summary>How much darker the ground is below a cloud.</summary>
    public float CloudShade { get; init; } = 0.24f;

    /// <summary>The weights as pictures for shaders, four layers in each.</summary>
    public IReadOnlyList<Texture> WeightTextures => weightTextures ??= MakeWeightTextures();

    /// <summary>Weights between the stored places; each from 0 to 1.</summary>
    /// <param name="u">Along x, 0 to 1 from border to border.</param>
    /// <param name="v">Along z.</param>
    /// <param name="output">One entry a layer.</param>
    public void SampleWeights(float u, float v, Span<float> output)
    {
        var (x, y) = (Numbers.Clamp01(u) * (WeightColumns - 1), Numbers.Clamp01(v) * (WeightRows - 1));
        var (column, row) = ((int)x, (int)y);
        var (nextColumn, nextRow) = (Math.Min(column + 1, WeightColumns - 1), Math.Min(row + 1, WeightRows - 1));
        for (var layer = 0; layer < Layers.Count; layer++)
        {
            var near = Numbers.Lerp(WeightAt(column, row, layer), WeightAt(nextColumn, row, layer), x - column);
            var far = Numbers.Lerp(WeightAt(column, nextRow, layer), WeightAt(nextColumn, nextRow, layer), x - column);
            output[layer] = Numbers.Lerp(near, far, y - row);
        }
    }

    public float WeightAt(int column, int row, int layer) =>
        weights[(((row * WeightColumns) + column) * Layers.Count) + layer] / 255f;

    private Texture2D[] MakeWeightTextures()
    {
        var textures = new Texture2D[(Layers.Count + 3) / 4];
        var pixels = new byte[WeightColumns * WeightRows * 4];
        for (var texture = 0; texture < textures.Length; texture++)
        {
            for (var i = 0; i < pixels.Length; i++)
            {
                var layer = (texture * 4) + (i % 4);
                pixels[i] = layer < Layers.Count ? weights[(i / 4 * Layers.Count) + layer] : (byte)0;
            }

            textures[texture] = new Texture2D(WeightColumns, WeightRows) { Wrap = TextureWrap.Clamp };
            textures[texture].Update(new PixelRect(0, 0, WeightColumns, WeightRows), pixels);
        }

        return textures;
    }
}
