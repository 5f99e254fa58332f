using Engine.Graphics;
using Game.World.LandShape;

namespace Game.World.Ground;

/// <summary>
/// The colours of the whole land in one picture that follows the road: fine beside it, coarse far away. The ground is drawn
/// with it, and whatever grows there takes its colour. Alpha holds the grain.
/// </summary>
public sealed class GroundPicture
{
    private const int RowsPerMetre = 2;

    /// <summary>At least, for each of the ground's columns.</summary>
    private const int PixelsPerColumn = 2;

    /// <summary>Fields and patches end within so many metres of the road. Up to there no pixel is wider than this.</summary>
    private const float FineWithin = 46;
    private const float FineWidth = 0.9f;

    /// <summary>The same on cliffs, where a pixel seen from above is some metres high.</summary>
    private const float CliffWidth = 0.45f;

    /// <summary>Where shade lies beside a thing, in parts of its width: the sun stands behind the launcher's left shoulder everywhere.</summary>
    private static readonly Vector3 AwayFromSun = new(0.3f, 0, 0.35f);

    private readonly CourseLand land;
    private readonly GroundPainter painter;

    /// <summary>Distances from the road's edge at which there are pixels, on both sides.</summary>
    private readonly float[] offsets;

    /// <summary>The pixel that lies on each of the ground's columns.</summary>
    private readonly int[] columns;
    private readonly int width;
    private readonly int height;
    private readonly Bounds[] shading;

    /// <param name="shading">Things that darken the ground below them.</param>
    internal GroundPicture(CourseLand land, GroundPainter painter, IEnumerable<Bounds> shading)
    {
        (this.land, this.painter) = (land, painter);
        (offsets, columns) = Divide(land.Offsets, land.CliffFaces);
        width = 2 * SideWidth;
        height = (int)((land.EndZ - CourseLand.StartZ) * RowsPerMetre) + 1;
        this.shading = [.. shading];
        Texture = new Texture2D(width, height) { Wrap = TextureWrap.Clamp };
        Paint(CourseLand.StartZ, land.EndZ);
    }

    public Texture2D Texture { get; }

    /// <summary>Where the steep part of the <see cref="Bluffs"/> begins, as a part of the way across one side of the road.</summary>
    public float BankFrom => PixelOf(land.ColumnOf(Bluffs.Offsets[0]) + 0.5f) / (SideWidth - 1);

    private int SideWidth => offsets.Length;

    /// <summary>Shows how the land looks now from one place to another.</summary>
    public void Paint(float fromZ, float toZ)
    {
        var (first, last) = (RowOf(fromZ), RowOf(toZ));
        var pixels = new byte[width * (last + 1 - first) * 4];
        Parallel.For(first, last + 1, row => PaintRow(pixels.AsSpan((row - first) * width * 4), row));
        foreach (var thing in shading)
            Shade(pixels, thing, first, last);

        Texture.Update(new PixelRect(0, first, width, last + 1 - first), pixels);
    }

    /// <summary>The colour of the ground at a place in the world, for whatever grows or flies up there.</summary>
    public Color32 ColorAt(float x, float z)
    {
        var road = land.Line.At(z);
        var side = x < road.X ? 0 : 1;
        var column = (side * SideWidth) + (int)MathF.Round(PixelOf(land.ColumnOf(MathF.Abs(x - road.X) - road.HalfWidth)));
        var row = (int)Math.Clamp(MathF.Round((z - CourseLand.StartZ) * RowsPerMetre), 0, height - 1);
        return Texture.GetPixel(column, row) with { A = 255 };
    }

    /// <summary>Where in the picture a place lies, from the middle of its first pixel to that of its last.</summary>
    /// <param name="side">0 left of the road, 1 right.</param>
    /// <param name="column">Among the ground's offsets.</param>
    internal Vector2 Uv(int side, float column, float z) => new(
        ((side * SideWidth) + PixelOf(column)) / (width - 1),
        (z - CourseLand.StartZ) * RowsPerMetre / (height - 1));

    private static (float[] Offsets, int[] Columns) Divide(float[] columns, FloatRange? cliffs)
    {
        var (offsets, pixels) = (new List<float>(), new int[columns.Length]);
        for (var i = 0; i < columns.Length - 1; i++)
        {
            pixels[i] = offsets.Count;
            var metres = columns[i + 1] - columns[i];
            var widest = columns[i + 1] > cliffs?.Min && columns[i] < cliffs?.Max ? CliffWidth : columns[i] < FineWithin ? FineWidth : metres;
            var parts = Math.Max(PixelsPerColumn, (int)MathF.Ceiling(metres / widest));
            for (var part = 0; part < parts; part++)
                offsets.Add(float.Lerp(columns[i], columns[i + 1], part / (float)parts));
        }

        pixels[^1] = offsets.Count;
        return ([.. offsets, columns[^1]], pixels);
    }

    /// <summary>Where a place among the ground's offsets lies among the pixels of its side.</summary>
    private float PixelOf(float column)
    {
        var inner = Math.Min((int)column, columns.Length - 2);
        return float.Lerp(columns[inner], columns[inner + 1], column - inner);
    }

    private void PaintRow(Span<byte> pixels, int row)
    {
        var z = CourseLand.StartZ + (row / (float)RowsPerMetre);
        var road = land.Line.At(z);
        for (var i = 0; i < width; i++)
        {
            var offset = offsets[i % SideWidth];
            var x = road.X + ((i < SideWidth ? -1 : 1) * (road.HalfWidth + offset));
            Write(pixels[(i * 4)..], painter.At(x, z, offset));
        }
    }

    /// <summary>Darkens the ground below a thing, which makes it stand there also where no shadow is drawn any more.</summary>
    /// <param name="pixels">Of the rows from the first to the last.</param>
    private void Shade(byte[] pixels, Bounds thing, int first, int last)
    {
        var radius = 1.15f * MathF.Min(thing.Extents.X, thing.Extents.Z);
        var place = thing.Center + (AwayFromSun * radius);
        var pixel = (int)PixelOf(land.ColumnOf(land.FromEdge(place.X, place.Z)));
        // Far from the road a pixel is many metres wide, and would draw a long line beside a small thing. On the bluffs it is as high.
        if (offsets[pixel + 1] - offsets[pixel] > radius * 2 || offsets[pixel] + radius > Bluffs.Offsets[0])
            return;

        var rows = (From: Math.Max(RowOf(place.Z - radius), first), To: Math.Min(RowOf(place.Z + radius), last));
        for (var row = rows.From; row <= rows.To; row++)
        {
            var z = CourseLand.StartZ + (row / (float)RowsPerMetre);
            var road = land.Line.At(z);
            var side = place.X < road.X ? 0 : 1;
            var offset = MathF.Abs(place.X - road.X) - road.HalfWidth;
            var from = (int)PixelOf(land.ColumnOf(offset - radius));
            var to = (int)MathF.Ceiling(PixelOf(land.ColumnOf(offset + radius)));
            for (var i = from; i <= to; i++)
            {
                var away = new Vector2(offsets[i] - offset, z - place.Z).Length() / radius;
                Darken(pixels.AsSpan((((row - first) * width) + (side * SideWidth) + i) * 4, 3), 1 - (0.4f * Numbers.SmoothStep(1, 0.2f, away)));
            }
        }
    }

    private int RowOf(float z) => (int)Math.Clamp((z - CourseLand.StartZ) * RowsPerMetre, 0, height - 1);

    private static void Darken(Span<byte> channels, float light)
    {
        foreach (ref var channel in channels)
            channel = (byte)(channel * light);
    }

    internal static void Write(Span<byte> pixel, Vector4 linear)
    {
        var color = (Color32)Color.FromLinear(linear);
        (pixel[0], pixel[1], pixel[2], pixel[3]) = (color.R, color.G, color.B, color.A);
    }
}
