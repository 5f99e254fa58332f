/*
 * Lays a transparent sheet just above a stretch of road and plays ring pictures on it. Prepare
 * holds the textures, Build makes the mesh, renderer and flipbook, and RipplesInRain then fades or
 * stops them each frame by the strength of the rain theme. The sheet follows the road's width and
 * is left open over chasms.
 */
using Engine.Content;
using Engine.Graphics;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>Rings where drops hit the road. They come and go with the rain.</summary>
internal sealed record RoadRipples : CourseThing
{
    private const int Pictures = 8;
    private const float AboveRoad = 0.04f;

    /// <summary>Of the picture on the road, in metres.</summary>
    private const float Size = 2.3f;

    public required float ToZ { get; init; }

    public override void Prepare(ContentStore content)
    {
        foreach (var picture in Load(content))
            Hold(picture);
    }

    /// <summary>
    /// The flipbook and RipplesInRain both require the renderer on this object, and RipplesInRain
    /// the flipbook too, so they are added in that order.
    /// </summary>
    public override void Build(SceneObject target, CourseLand land)
    {
        // The mesh lies where it was computed.
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        var pictures = Load(target.World.Get<ContentStore>());
        // The first picture stays on the material until the flipbook overrides it with the next.
        var wet = new Material("unlit", "Ripples").MakeTransparent().Set("_BaseMap", pictures[0]);
        target.Add(new MeshRenderer { Mesh = Cover(land), Material = wet, ShadowCasting = ShadowCasting.Off });
        var rain = target.World.Get<SettingsStore>().Get<AirLook>("Air/ThemeRain");
        // Eight pictures at a speed of 10 make one ring last 0.8 seconds.
        target.Add(new TextureFlipbook(pictures) { Speed = rain.Rings.Speed });
        target.Add<RipplesInRain>();
    }

    private static Texture2D[] Load(ContentStore content) => [.. Enumerable.Range(0, Pictures).Select(i => content.Load<Texture2D>($"Ripples_{i}"))];

    private Mesh Cover(CourseLand land)
    {
        var road = land.Line;
        var (positions, uv, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var z = Z; z <= ToZ; z++)
        {
            var half = road.At(z).HalfWidth;
            positions.AddRange([road.Place(z, -half, AboveRoad), road.Place(z, half, AboveRoad)]);
            // Texture units are pictures, not metres: a half width of 4.6 m runs from -2 to 2.
            // Dividing z by the same size keeps the rings round.
            uv.AddRange([new Vector2(-half / Size, z / Size), new Vector2(half / Size, z / Size)]);
            // Index that the left corner of the following row will get. After the first row it is
            // 2, which gives triangles 0, 2, 1 and 1, 2, 3.
            var next = positions.Count;
            // The last row has nothing to join to. A chasm is looked for in the middle of the
            // metre between two rows, and its piece is left out while its corners stay, so the
            // indices still fit.
            if (z < ToZ && land.Chasms.At(z + 0.5f) is null)
                triangles.AddRange([next - 2, next, next - 1, next - 1, next, next + 1]);
        }

        var mesh = new Mesh("Ripples") { Positions = [.. positions], Uv = [.. uv] };
        mesh.SetTriangles([.. triangles]);
        mesh.RecalculateNormals();
        return mesh;
    }
}

internal sealed class RipplesInRain : Component, IFrameUpdate
{
    private static readonly ShaderProperty Tint = "_BaseColor";

    private MeshRenderer ripples = null!;
    private TextureFlipbook pictures = null!;

    public void FrameUpdate()
    {
        // Where no theme is, it rains all the time.
        var rain = World.Find<ThemeAir>()?.StrengthOf(ThemeFx.Rain) ?? 1;
        // In dry weather the flipbook rests too, and goes on from the same picture later.
        ripples.Enabled = pictures.Enabled = rain > 0;
        // Rain of 0.3 shows the rings at 0.3 opacity.
        if (rain > 0)
            ripples.Overrides.Set(Tint, Color.White with { A = rain });
    }

    protected override void OnCreated() => (ripples, pictures) = (Object.Require<MeshRenderer>(), Object.Require<TextureFlipbook>());
}
