/*
 * Drapes a see-through mesh over the land and shows the trail texture of the assigned Tracks on
 * it. FrameUpdate compares Tracks and its Corner with the pair in shown, and only when they differ
 * does it pass the texture to look and have Build make a new mesh. OnCreated has to run first,
 * since FrameUpdate and OnDisabled both write to the renderer it adds.
 */
using Engine.Graphics;
using Game.World;
using Kestrun.AForce;

namespace Game.Debug.Overlays;

/// <summary>Lays the picture of the tracks over the land that it tells of. Red is dug up, green piled up, blue deep; elsewhere it is dark.</summary>
public sealed class AForceDebugTrailPlane : Component, IFrameUpdate
{
    /// <summary>Of each part of the picture, to each side. Hills are no finer.</summary>
    private const int Cells = 12;

    private const float AboveLand = 0.08f;

    private readonly Material look = new Material("sprite") { Cull = CullMode.None }.MakeTransparent().Set("_Color", Color.White with { A = 0.6f });
    private MeshRenderer plane = null!;
    /// <summary>
    /// What the mesh was last built for. OnDisabled sets it to null, so the first frame after
    /// enabling builds anew, even for the same corner.
    /// </summary>
    private (AForceSystem Tracks, (int X, int Z) Corner)? shown;

    /// <summary>Null while there are none.</summary>
    public AForceSystem? Tracks { get; set; }

    public void FrameUpdate()
    {
        plane.Enabled = Tracks is not null;
        if (Tracks is null || shown == (Tracks, Tracks.Corner))
            return;

        shown = (Tracks, Tracks.Corner);
        look.Set("_MainTex", Tracks.TrailTexture);
        plane.Mesh = Build(Tracks, World.FindFirst<LevelCourse>());
    }

    protected override void OnCreated() =>
        plane = Object.Add(new MeshRenderer { Material = look, ShadowCasting = ShadowCasting.Off, Enabled = false });

    protected override void OnDisabled() => (plane.Enabled, shown) = (false, null);

    private static Mesh Build(AForceSystem tracks, LevelCourse? level)
    {
        var (positions, uv, indices) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var part = 0; part < AForceSystem.Steps * AForceSystem.Steps; part++)
        {
            // The corner counts in parts, not in units of the world; part runs along X first, then
            // Z.
            var (x, z) = (tracks.Corner.X + (part % AForceSystem.Steps), tracks.Corner.Z + (part / AForceSystem.Steps));
            for (var i = 0; i < (Cells + 1) * (Cells + 1); i++)
            {
                // Each part has 13 × 13 points of its own for 12 × 12 squares, so the last column
                // and row begin no square. Neighbours share no points, which lets the picture jump
                // from 1 back to 0 at a seam without being smeared across a triangle.
                var (column, row) = (i % (Cells + 1), i / (Cells + 1));
                if (column < Cells && row < Cells)
                    indices.AddRange(Corners(positions.Count));

                var within = new Vector2(column, row) / Cells;
                var place = (new Vector2(x, z) + within) * (tracks.Quality.Side / AForceSystem.Steps);
                positions.Add(new Vector3(place.X, (level?.Land.Height(place.X, place.Y) ?? 0) + AboveLand, place.Y));
                // The picture repeats over the world.
                uv.Add((new Vector2(Numbers.Repeat(x, AForceSystem.Steps), Numbers.Repeat(z, AForceSystem.Steps)) + within) / AForceSystem.Steps);
            }
        }

        var mesh = new Mesh("Tracks on land") { Positions = [.. positions], Uv = [.. uv] };
        mesh.SetTriangles([.. indices]);
        return mesh;
    }

    /// <summary>
    /// Two triangles for the square whose first point is given; one row further is 13 more. For 0
    /// they are 0, 13, 1 and 1, 13, 14. Build must ask before it adds the point, while
    /// positions.Count is still its index.
    /// </summary>
    private static int[] Corners(int first) => [first, first + Cells + 1, first + 1, first + 1, first + Cells + 1, first + Cells + 2];
}
