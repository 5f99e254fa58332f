using Engine.Graphics;

namespace Engine.Terrain;

/// <summary>What is drawn of a tile. Building it takes a while and may run on any thread.</summary>
public sealed class TerrainModel
{
    private TerrainModel(List<TerrainPatch> patches, Texture2D colors) => (Patches, Colors) = (patches, colors);

    /// <summary>The painted colours of the whole tile.</summary>
    public Texture2D Colors { get; }

    internal List<TerrainPatch> Patches { get; }

    /// <param name="origin">Where the tile will stand in the world (x, z): patterns go on across the borders of tiles.</param>
    public static TerrainModel Build(TerrainData data, Vector2 origin = default) =>
        new(TerrainMesher.Cut(data.Ground), GroundPainter.Paint(data, origin));
}
