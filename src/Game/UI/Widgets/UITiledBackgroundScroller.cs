using Engine.Content;
using Engine.UI;

namespace Game.UI;

/// <summary>A pattern that drifts behind what stands on an area, without end.</summary>
public sealed class UITiledBackgroundScroller : UiComponent, IFrameUpdate
{
    private Vector2 tile;
    private Vector2 offset;

    private ScrollingTiles Motion => field ??= World.Settings<InterfaceBackgroundSettings>().Tiles;

    /// <param name="tile">With a natural size, at which it repeats.</param>
    public static UITiledBackgroundScroller Add(UiRect area, Sprite tile)
    {
        var pattern = area.NewChild<RectMask>("Tiles").Rect.Fill().AddImage("Pattern", tile);
        pattern.TileScale = 1;
        // A tile more on each side than the area shows.
        pattern.Rect.Fill(-tile.Size.X, -tile.Size.Y, -tile.Size.X, -tile.Size.Y);
        return pattern.Object.Add(new UITiledBackgroundScroller { tile = tile.Size });
    }

    public void FrameUpdate()
    {
        offset += Motion.ScrollSpeed * (Motion.UseUnscaledTime ? World.Clock.UnscaledDelta : World.Clock.Delta);
        offset -= tile * new Vector2(MathF.Floor(offset.X / tile.X), MathF.Floor(offset.Y / tile.Y));
        Rect.AnchoredPosition = offset;
    }
}
