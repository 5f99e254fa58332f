using Engine.UI;
using Game.UI;

namespace UI.Screens.IdleScreen;

/// <summary>A small bar that empties at once, and behind it a pale one that follows more slowly, so that one sees how much was spent.</summary>
public sealed class InstantStaminaIndicator : UiComponent
{
    private Image main = null!;
    private Image effect = null!;

    public static InstantStaminaIndicator Add(UiRect parent, float x, float y, float width)
    {
        var track = parent.AddImage("Instant", new PillSprite(0.8f)).Rect.At(x, y, width, 40);
        return track.Object.Add(new InstantStaminaIndicator
        {
            effect = StaminaIndicator.AddFiller(track, "Effect", new BoxSprite(Color.White, radius: 13)),
            main = StaminaIndicator.AddFiller(track, "Main", Parts.GoldenBar(13)),
        });
    }

    /// <param name="main">How much is left, 0 to 1.</param>
    /// <param name="effect">How far the pale one has come on its way to nothing, 0 to 1.</param>
    public void SetFill(float main, float effect) => (this.main.FillAmount, this.effect.FillAmount) = (main, 1 - effect);
}
