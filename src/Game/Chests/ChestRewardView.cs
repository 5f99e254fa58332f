using Engine.UI;
using Game.UI;

namespace UI.Rewards;

/// <summary>Tells how many chests a reward holds. Nothing in the game shows it yet; the gallery does, on its page CHEST.</summary>
public sealed class ChestRewardView : UiComponent
{
    private const float IconSize = 180;

    private Image shine = null!;
    private IconNumber chests = null!;

    public UiRect Icon => chests.Icon.Rect;

    public static ChestRewardView Add(UiRect parent)
    {
        var rect = parent.NewChild("Chests").Fill();
        return rect.Object.Add(new ChestRewardView
        {
            shine = rect.AddImage("Shine", new GlowSprite(Color.FromHex("FFF3C0"))),
            chests = IconNumber.Add(rect, "chest", IconSize, Theme.Text(IconSize * 0.6f)),
        });
    }

    public void SetCount(int count)
    {
        chests.Show(count.ToString(CultureInfo.CurrentCulture));
        shine.Rect.Hang(new Vector2(0, 0.5f), Icon.AnchoredPosition.X, 0, IconSize * 1.7f, IconSize * 1.7f);
    }
}
