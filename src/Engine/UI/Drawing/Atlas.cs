using Engine.Graphics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>
/// Small pictures packed into few textures, so that the whole interface needs a handful of draws. It only grows; when it is
/// full, or the window has another size, everything in it is forgotten and painted anew on demand.
/// </summary>
internal sealed class Atlas(int pageSize = Atlas.PageSize)
{
    public const int PageSize = 2048;

    /// <summary>Enough for all screens of a game in the largest windows. Small ones need one or two.</summary>
    private const int MostPages = 16;

    /// <summary>Keeps neighbours from shining through at fractions of a pixel.</summary>
    private const int Gap = 1;

    /// <summary>For fewer it isn't worth waking other threads.</summary>
    private const int WorthSharing = 8;

    private readonly List<AtlasPage> pages = [];
    private readonly List<(AtlasRegion Region, Action<SKCanvas> Paint)> unpainted = [];

    /// <summary>True once something had to be left out; the owner clears the atlas and draws again.</summary>
    public bool IsFull { get; private set; }

    public void Clear()
    {
        IsFull = false;
        unpainted.Clear();
        foreach (var page in pages)
            page.Clear();
    }

    /// <summary>Finds room for a picture, which <see cref="PaintAll"/> then paints, perhaps in another thread.</summary>
    public AtlasRegion Add(int width, int height, Action<SKCanvas> paint)
    {
        var region = Place(width, height);
        if (!IsFull)
            unpainted.Add((region, paint));

        return region;
    }

    /// <summary>Paints what was added since the last time. A new screen has a hundred pictures and letters, so all processors help.</summary>
    public void PaintAll()
    {
        if (unpainted.Count >= WorthSharing)
            Parallel.ForEach(unpainted, static each => Paint(each.Region, each.Paint));
        else
            unpainted.ForEach(static each => Paint(each.Region, each.Paint));

        unpainted.Clear();
    }

    private static void Paint(AtlasRegion region, Action<SKCanvas> paint)
    {
        var (width, height) = ((int)region.Pixels.Width, (int)region.Pixels.Height);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        paint(canvas);
        canvas.Flush();
        region.Fill(bitmap.GetPixelSpan());
    }

    private AtlasRegion Place(int width, int height)
    {
        foreach (var page in pages)
        {
            if (page.TryPlace(width + Gap, height + Gap, out var x, out var y))
                return page.Region(x, y, width, height);
        }

        if (pages.Count == MostPages)
        {
            IsFull = true;
            return pages[0].Region(0, 0, 0, 0);
        }

        // The driver takes memory for all of a page. A small window rarely fills half a square, and then needs little of a second one.
        var usual = pages.Count == 1 ? pageSize / 4 : pageSize / 2;
        pages.Add(new AtlasPage(pageSize, height + Gap > usual ? pageSize : usual));
        return Place(width, height);
    }
}

/// <summary>A part of an atlas page, in pixels from its top left corner.</summary>
internal readonly record struct AtlasRegion(Texture2D Page, Rect Pixels)
{
    /// <summary>Several threads may fill regions of a page.</summary>
    /// <param name="rows">Premultiplied, top row first.</param>
    public void Fill(ReadOnlySpan<byte> rows) =>
        Page.Write(new PixelRect((int)Pixels.X, (int)Pixels.Y, (int)Pixels.Width, (int)Pixels.Height), rows);

    /// <summary>A part of the region as texture coordinates.</summary>
    public Rect Uv(float x, float y, float width, float height)
    {
        var (columns, rows) = (1f / Page.Width, 1f / Page.Height);
        return new Rect((Pixels.X + x) * columns, (Pixels.Y + y) * rows, width * columns, height * rows);
    }

    public Rect Uv() => Uv(0, 0, Pixels.Width, Pixels.Height);
}
