using Engine.Graphics;

namespace Engine.UI;

/// <summary>
/// One texture, filled along a skyline: each new picture goes where it lies lowest. The graphics card gets its rows as they are reached:
/// all at once would hold up the frame in which a page begins.
/// </summary>
internal sealed class AtlasPage
{
    private readonly Texture2D texture;
    private readonly List<Segment> skyline = [];
    private int reached;

    public AtlasPage(int width, int height)
    {
        texture = new Texture2D(width, height, mipmaps: false, isEmpty: true) { Wrap = TextureWrap.Clamp };
        Clear();
    }

    public void Clear()
    {
        skyline.Clear();
        skyline.Add(new Segment(0, 0, texture.Width));
        // Or old pictures would shine through the gaps between new ones.
        texture.EraseRows(reached);
        reached = 0;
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
        texture.Send(new PixelRect(x, y, width, height));
        Reach(y + height);
        return true;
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

    private void Reach(int row)
    {
        if (row <= reached)
            return;

        texture.Send(new PixelRect(0, reached, texture.Width, row - reached));
        reached = row;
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
