/*
 * Chooses a level of detail at each Submit from the camera's distance to the patch, whose world
 * bounds are computed again only when the transform's version changes.
 */
using Engine.Graphics;
using Engine.Platform;

namespace Engine.Terrain;

/// <summary>Draws one patch of a tile, as coarse as nobody will notice.</summary>
internal sealed class TerrainPatchRenderer(TerrainTile tile, TerrainPatch patch) : Renderer
{
    private Bounds bounds;
    private int transformVersion = -1;
    private Screen? screen;

    public override Bounds Bounds
    {
        get
        {
            if (transformVersion != Transform.Version)
                (bounds, transformVersion) = (patch.Mesh.Bounds.Transform(Transform.LocalToWorld), Transform.Version);

            return bounds;
        }
    }

    protected internal override void Submit(DrawList draws)
    {
        if (Material is { } material)
            draws.Add(patch.Mesh, LevelFor(draws.CameraToWorld.Translation), material, Transform.LocalToWorld, UsedOverrides);
    }

    protected override void OnCreated() => screen = World.Find<Screen>();

    private int LevelFor(Vector3 eye)
    {
        // The distance is 0 inside the bounds, hence the lower limit of 0.1 below.
        var distance = Vector3.Distance(eye, Vector3.Clamp(eye, Bounds.Min, Bounds.Max));
        var pixelsPerMetre = (screen?.Height ?? 960) / MathF.Max(distance, 0.1f);
        var level = Math.Min(tile.FinestLevel, patch.Errors.Length - 1);
        // At 96 m and 960 pixels a metre counts 10 pixels, so a PixelError of 4 admits errors up
        // to 0.4 m.
        while (level + 1 < patch.Errors.Length && patch.Errors[level + 1] * pixelsPerMetre <= tile.PixelError)
            level++;

        return level;
    }
}
