using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>What screens do to their parts.</summary>
public static partial class UiUtility
{
    /// <summary>Gives everything the place that it would get at the end of the frame, for those who measure it now.</summary>
    public static void RebuildLayoutNow(this UiRect rect) => rect.World.Get<UserInterface>().RebuildLayouts();

    /// <summary>
    /// Fades a group in or out while it grows or shrinks, in real time, since some screens open while the game stands still. Whether
    /// it can be used changes at once, without a look of its own: what leaves doesn't turn grey. A call ends the one before.
    /// </summary>
    /// <param name="hiddenScale">The size at which it comes and goes.</param>
    /// <returns>The fade, to wait for.</returns>
    public static Tween AnimateVisibility(
        this CanvasGroup group, bool show, float seconds, float hiddenScale = 1, Ease fadeEase = Ease.OutQuad, Ease scaleEase = Ease.OutQuad)
    {
        var tweens = group.World.Get<Tweens>();
        tweens.Kill(group);
        tweens.Kill(group.Transform);
        if (show)
            group.Transform.LocalScale = new Vector3(hiddenScale);

        group.Transform.ScaleTo(show ? 1 : hiddenScale, seconds).WithEase(scaleEase).Unscaled();
        group.BlocksPointer = show;
        return group.FadeTo(show ? 1 : 0, seconds).WithEase(fadeEase).Unscaled();
    }
}
