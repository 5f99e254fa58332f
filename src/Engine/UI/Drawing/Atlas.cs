using Engine.Graphics;

namespace Engine.UI;

/// <summary>
/// Small pictures packed into few textures, so that the whole interface needs a handful of draws. It only grows; when it is
/// full, or the window has another size, everything in it is forgotten and painted anew on demand.
/// </summary>
internal sealed class Atlas(int pageSize = Atlas.PageSize)
{
    public const int PageSize = 2048;

    private const int MostPages = 4;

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

        pages.Add(new AtlasPage(pageSize));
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

/// <summary>One texture, filled along a skyline: each new picture goes where it lies lowest.</summary>
internal sealed class AtlasPage
{
    private readonly Texture2D texture;
    private readonly List<Segment> skyline = [];

    public AtlasPage(int size)
    {
        texture = new Texture2D(size, size, mipmaps: false) { Wrap = TextureWrap.Clamp };
        Clear();
    }

    public void Clear()
    {
        skyline.Clear();
        skyline.Add(new Segment(0, 0, texture.Width));
    }

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        var best = -1;
        (x, y) = (0, int.MaxValue);
        for (var i = 0; i < skyline.Count; i++)
        {
            if (Height(i, width) is var level && level + height <= texture.Height && level < y)
                (best, x, y) = (i, skyline[i].X, level);
        }

        if (best < 0)
            return false;

        Raise(best, x, y + height, width);
        return true;
    }

    public AtlasRegion Store(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        texture.Update(new PixelRect(x, y, width, height), pixels);
        return Region(x, y, width, height);
    }

    public AtlasRegion Region(int x, int y, int width, int height) => new(texture, new Rect(x, y, width, height));

    /// <summary>How deep something must lie that begins with this segment; out of the page when it is too wide.</summary>
    private int Height(int index, int width)
    {
        if (skyline[index].X + width > texture.Width)
            return texture.Height;

        var level = 0;
        for (var i = index; width > 0; i++)
        {
            level = Math.Max(level, skyline[i].Y);
            width -= skyline[i].Width;
        }

        return level;
    }

    private void Raise(int index, int x, int y, int width)
    {
        skyline.Insert(index, new Segment(x, y, width));
        var covered = width;
        while (covered > 0)
        {
            var next = skyline[index + 1];
            skyline.RemoveAt(index + 1);
            covered -= next.Width;
            if (covered < 0)
                skyline.Insert(index + 1, new Segment(next.X + next.Width + covered, next.Y, -covered));
        }
    }

    private readonly record struct Segment(int X, int Y, int Width);
}
