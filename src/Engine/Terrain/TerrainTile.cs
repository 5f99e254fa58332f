using Engine.Graphics;

namespace Engine.Terrain;

/// <summary>
/// A piece of ground in the scene. Like its collider it follows the position of its object, but neither rotation nor
/// scale. Everything can be asked of it while it is switched off, too.
/// </summary>
public sealed class TerrainTile : Component
{
    // Drawn after what stands on it, so that hidden ground costs nothing.
    private static readonly Material Ground = new Material("ground") { Queue = RenderQueue.Geometry + 100 }.Set("_Strokes", GroundStrokes.Texture);

    private readonly List<TerrainPatchRenderer> patches = [];
    private Material material = Ground;
    private ShadowCasting shadowCasting = ShadowCasting.Off;

    public required TerrainData Data { get; init; }

    /// <summary>Built when the tile is created, unless somebody prepared it before in another thread.</summary>
    public TerrainModel? Model { get; set; }

    /// <summary>Shared with other tiles unless replaced. It finds the painted colours as "_BaseMap".</summary>
    public Material Material
    {
        get => material;
        set
        {
            material = value;
            foreach (var patch in patches)
                patch.Material = value;
        }
    }

    /// <summary>How many pixels the drawn ground may be off; higher is coarser and cheaper.</summary>
    public float PixelError { get; set; } = 4;

    /// <summary>Levels of detail to leave out, beginning with the finest.</summary>
    public int FinestLevel { get; set; }

    /// <summary>Off by default: ground that the sun can see throws no shadow worth its cost.</summary>
    public ShadowCasting ShadowCasting
    {
        get => shadowCasting;
        set
        {
            shadowCasting = value;
            foreach (var patch in patches)
                patch.ShadowCasting = value;
        }
    }

    private Vector3 Origin => Transform.Position + Data.Ground.Position;

    /// <summary>Height and slope of the ground at a place in the world; false beside the tile and over a hole.</summary>
    public bool TrySample(float x, float z, out float height, out Vector3 normal)
    {
        var position = Transform.Position;
        var found = Data.Ground.TrySample(x - position.X, z - position.Z, out height, out normal);
        height += position.Y;
        return found;
    }

    /// <summary>How much of each layer lies at a place in the world; false beside the tile.</summary>
    /// <param name="weights">One entry a layer.</param>
    public bool TrySampleWeights(float x, float z, Span<float> weights)
    {
        var place = ToFraction(x, z);
        if (place != Vector2.Clamp(place, Vector2.Zero, Vector2.One))
            return false;

        Data.SampleWeights(place.X, place.Y, weights);
        return true;
    }

    /// <summary>The painted colour at a place in the world, for whatever grows or flies up there.</summary>
    public Color ColorAt(float x, float z)
    {
        var colors = (Model ??= Build()).Colors;
        var place = Vector2.Clamp(ToFraction(x, z), Vector2.Zero, Vector2.One) * new Vector2(colors.Width - 1, colors.Height - 1);
        return colors.GetPixel((int)(place.X + 0.5f), (int)(place.Y + 0.5f)) with { A = 255 };
    }

    protected override void OnCreated()
    {
        Model ??= Build();
        foreach (var part in Model.Patches)
        {
            var patch = new TerrainPatchRenderer(this, part) { Material = material, ShadowCasting = shadowCasting };
            patch.Overrides.Set("_BaseMap", Model.Colors);
            patches.Add(patch);
            Object.Add(patch);
        }
    }

    protected override void OnEnabled() => patches.ForEach(static patch => patch.Enabled = true);

    protected override void OnDisabled() => patches.ForEach(static patch => patch.Enabled = false);

    private TerrainModel Build() => TerrainModel.Build(Data, new Vector2(Origin.X, Origin.Z));

    private Vector2 ToFraction(float x, float z) => new Vector2(x - Origin.X, z - Origin.Z) / Data.Ground.Size;
}
