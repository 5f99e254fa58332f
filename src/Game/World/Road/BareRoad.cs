using Engine.Graphics;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.LandShape;

namespace Game.World.Road;

/// <summary>
/// The road where nobody has paved it, and the chasms across it. It is drawn like the land beside it, with a picture of its own, so that one
/// meets the other without a seam, and a whirlix leaves its track in both.
/// </summary>
internal sealed class BareRoad
{
    /// <summary>More where the road opens into a lake of ice.</summary>
    private const int FewestPixelsAcross = 20;
    private const float PixelsPerMetre = 4;
    private const int RowsPerMetre = 2;

    /// <summary>Below the asphalt, whose broken edges reach over it.</summary>
    private const float Lift = 0.005f;

    private readonly CourseLand land;
    private readonly CourseSurfaces surfaces;
    private readonly Texture2D picture;

    public BareRoad(CourseLand land, CourseSurfaces surfaces, GroundPainter painter)
    {
        (this.land, this.surfaces) = (land, surfaces);
        var widest = Enumerable.Range(0, (int)land.EndZ).Max(z => HalfWidthOf(land.Line.At(z)));
        var across = Math.Max(FewestPixelsAcross, (int)(2 * widest * PixelsPerMetre));
        picture = new Texture2D(across, ((int)(land.EndZ - CourseLand.StartZ) * RowsPerMetre) + 1) { Wrap = TextureWrap.Clamp };
        var pixels = new byte[picture.Width * picture.Height * 4];
        Parallel.For(0, picture.Height, row => PaintRow(painter, pixels, row));
        picture.Update(new PixelRect(0, 0, picture.Width, picture.Height), pixels);
        Look = new MarkedGround(
            new Material("ground") { Queue = RenderQueue.Geometry - 100 }.Set("_BaseMap", picture).Set("_Strokes", GroundStrokes.Texture));
    }

    public MarkedGround Look { get; }

    /// <summary>Null where the road is paved.</summary>
    public Mesh? Build(float fromZ, float toZ)
    {
        var sheet = new Sheet();
        foreach (var (from, to) in surfaces.RoadParts(fromZ, toZ, isPaved: false))
        {
            var last = -1;
            for (var z = from; z <= to; z += CourseLand.RowSpacing)
            {
                var row = AddRow(sheet, z);
                if (last >= 0)
                    sheet.Join(last, row, 2, leadsRight: true);

                last = row;
            }
        }

        return sheet.Positions.Count == 0 ? null : sheet.Build($"Bare road {fromZ}");
    }

    private int AddRow(Sheet sheet, float z)
    {
        var road = land.Line.At(z);
        var half = HalfWidthOf(road);
        var height = land.Height(road.X, z) + Lift;
        var v = (z - CourseLand.StartZ) * RowsPerMetre / (picture.Height - 1);
        sheet.Add(new Vector3(road.X - half, height, z), land.Normal(road.X, z), new Vector2(0, v));
        sheet.Add(new Vector3(road.X + half, height, z), land.Normal(road.X, z), new Vector2(1, v));
        return sheet.Positions.Count - 2;
    }

    /// <summary>Up to where the land begins.</summary>
    private float HalfWidthOf(in RoadPoint road) => road.HalfWidth + land.Offsets[1];

    private void PaintRow(GroundPainter painter, byte[] pixels, int row)
    {
        var road = land.Line.At(CourseLand.StartZ + (row / (float)RowsPerMetre));
        for (var i = 0; i < picture.Width; i++)
        {
            var x = road.X + (HalfWidthOf(road) * ((2 * i / (picture.Width - 1f)) - 1));
            GroundPicture.Write(pixels.AsSpan(((row * picture.Width) + i) * 4), painter.BareRoadAt(x, road.Z));
        }
    }
}
