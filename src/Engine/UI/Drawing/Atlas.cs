using Engine.Graphics;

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

    private readonly List<AtlasPage> pages = [];

    /// <summary>True once something had to be left out; the owner clears the atlas and draws again.</summary>
    public bool IsFull { get; private set; }

    public void Clear()
    {
        IsFull = false;
        foreach (var page in pages)
            page.Clear();
    }

    /// <summary>Copies pixels in (premultiplied, top row first).</summary>
    public AtlasRegion Add(int width, int height, ReadOnlySpan<byte> pixels)
    {
        foreach (var page in pages)
        {
            if (page.TryPlace(width + Gap, height + Gap, out var x, out var y))
                return page.Store(x, y, width, height, pixels);
        }

        if (pages.Count == MostPages)
        {
            IsFull = true;
            return pages[0].Region(0, 0, 0, 0);
        }

        // A small window rarely fills half a square, and the driver takes memory for all of it.
        pages.Add(new AtlasPage(pageSize, height + Gap > pageSize / 2 ? pageSize : pageSize / 2));
        return Add(width, height, pixels);
    }
}

/// <summary>A part of an atlas page, in pixels from its top left corner.</summary>
internal readonly record struct AtlasRegion(Texture Page, Rect Pixels)
{
    /// <summary>A part of the region as texture coordinates.</summary>
    public Rect Uv(float x, float y, float width, float height)
    {
        var (columns, rows) = (1f / Page.Width, 1f / Page.Height);
        return new Rect((Pixels.X + x) * columns, (Pixels.Y + y) * rows, width * columns, height * rows);
    }

    public Rect Uv() => Uv(0, 0, Pixels.Width, Pixels.Height);
}
