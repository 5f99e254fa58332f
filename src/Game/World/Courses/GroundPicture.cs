using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>
/// The colours of the whole land in one picture that follows the road: fine beside it, coarse far away. The ground is drawn
/// with it, and whatever grows there takes its colour. Alpha holds the grain.
/// </summary>
public sealed class GroundPicture
{
    private const int RowsPerMetre = 2;
    private const int PixelsPerColumn = 2;

    /// <summary>Where shade lies beside a thing, in parts of its width: the sun stands behind the launcher's left shoulder everywhere.</summary>
    private static readonly Vector3 AwayFromSun = new(0.3f, 0, 0.35f);

    private readonly CourseGround ground;
    private readonly GroundPainter painter;
    private readonly int width;
    private readonly int height;

    /// <param name="shading">Things that darken the ground below them.</param>
    internal GroundPicture(CourseGround ground, GroundPainter painter, IEnumerable<Bounds> shading)
    {
        (this.ground, this.painter) = (ground, painter);
        width = 2 * SideWidth;
        height = (int)((ground.EndZ - CourseGround.StartZ) * RowsPerMetre) + 1;
        var pixels = new byte[width * height * 4];
        Parallel.For(0, height, row => PaintRow(pixels, row));
        foreach (var thing in shading)
            Shade(pixels, thing);

        Texture = new Texture2D(width, height) { Wrap = TextureWrap.Clamp };
        Texture.Update(new PixelRect(0, 0, width, height), pixels);
    }

    public Texture2D Texture { get; }

    /// <summary>Where the steep part of the <see cref="Bluffs"/> begins, as a part of the way across one side of the road.</summary>
    public float BankFrom => (ground.ColumnOf(Bluffs.Offsets[0]) + 0.5f) / (ground.Offsets.Length - 1);

    private int SideWidth => ((ground.Offsets.Length - 1) * PixelsPerColumn) + 1;

    /// <summary>The colour of the ground at a place in the world, for whatever grows or flies up there.</summary>
    public Color32 ColorAt(float x, float z)
    {
        var road = ground.Line.At(z);
        var side = x < road.X ? 0 : 1;
        var column = (side * SideWidth) + (int)MathF.Round(ground.ColumnOf(MathF.Abs(x - road.X) - road.HalfWidth) * PixelsPerColumn);
        var row = (int)Math.Clamp(MathF.Round((z - CourseGround.StartZ) * RowsPerMetre), 0, height - 1);
        return Texture.GetPixel(column, row) with { A = 255 };
    }

    /// <summary>Where in the picture a place lies, from the middle of its first pixel to that of its last.</summary>
    /// <param name="side">0 left of the road, 1 right.</param>
    /// <param name="column">Among the ground's offsets.</param>
    internal Vector2 Uv(int side, float column, float z) => new(
        ((side * SideWidth) + (column * PixelsPerColumn)) / (width - 1),
        (z - CourseGround.StartZ) * RowsPerMetre / (height - 1));

    private void PaintRow(byte[] pixels, int row)
    {
        var z = CourseGround.StartZ + (row / (float)RowsPerMetre);
        var road = ground.Line.At(z);
        for (var i = 0; i < width; i++)
        {
            var (column, fraction) = Math.DivRem(i % SideWidth, PixelsPerColumn);
            var next = Math.Min(column + 1, ground.Offsets.Length - 1);
            var offset = float.Lerp(ground.Offsets[column], ground.Offsets[next], fraction / (float)PixelsPerColumn);
            var x = road.X + ((i < SideWidth ? -1 : 1) * (road.HalfWidth + offset));
            Write(pixels.AsSpan(((row * width) + i) * 4), painter.At(x, z, offset));
        }
    }

    /// <summary>Darkens the ground below a thing, which makes it stand there also where no shadow is drawn any more.</summary>
    private void Shade(byte[] pixels, Bounds thing)
    {
        var radius = 1.15f * MathF.Min(thing.Extents.X, thing.Extents.Z);
        var place = thing.Center + (AwayFromSun * radius);
        var column = (int)ground.ColumnOf(ground.FromEdge(place.X, place.Z));
        // Far from the road a pixel is many metres wide, and would draw a long line beside a small thing.
        if (ground.Offsets[column + 1] - ground.Offsets[column] > radius * 2 * PixelsPerColumn)
            return;

        var rows = (From: RowOf(place.Z - radius), To: RowOf(place.Z + radius));
        for (var row = rows.From; row <= rows.To; row++)
        {
            var z = CourseGround.StartZ + (row / (float)RowsPerMetre);
            var road = ground.Line.At(z);
            var side = place.X < road.X ? 0 : 1;
            var offset = MathF.Abs(place.X - road.X) - road.HalfWidth;
            var from = (int)(ground.ColumnOf(offset - radius) * PixelsPerColumn);
            var to = (int)MathF.Ceiling(ground.ColumnOf(offset + radius) * PixelsPerColumn);
            for (var i = from; i <= to; i++)
            {
                var at = ground.Offsets[i / PixelsPerColumn];
                var away = new Vector2(at - offset, z - place.Z).Length() / radius;
                Darken(pixels.AsSpan(((row * width) + (side * SideWidth) + i) * 4, 3), 1 - (0.4f * Numbers.SmoothStep(1, 0.2f, away)));
            }
        }
    }

    private int RowOf(float z) => (int)Math.Clamp((z - CourseGround.StartZ) * RowsPerMetre, 0, height - 1);

    private static void Darken(Span<byte> channels, float light)
    {
        foreach (ref var channel in channels)
            channel = (byte)(channel * light);
    }

    private static void Write(Span<byte> pixel, Vector4 linear)
    {
        var color = (Color32)Color.FromLinear(linear);
        (pixel[0], pixel[1], pixel[2], pixel[3]) = (color.R, color.G, color.B, color.A);
    }
}
