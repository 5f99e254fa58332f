/*
 * Shows the launch display with its meter held at 64 percent.
 */
using Engine.UI;
using Game.Idle;

namespace Game.Debug.Gallery;

internal static class LaunchPage
{
    public static void Build(UiRect page, GalleryWords words) => new LaunchHud(page).Meter.Percent = 64;
}
