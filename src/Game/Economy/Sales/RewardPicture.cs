using Engine.Content;
using Engine.UI;
using Game.UI;
using IAP;
using Scriptables;

namespace Game.Economy;

/// <summary>What a reward looks like where it is for sale: its picture, and the factor of what multiplies coins.</summary>
public sealed class RewardPicture : UiComponent
{
    /// <summary>Of the letters, beside a picture of size 1.</summary>
    private const float FactorSize = 0.46f;

    private Image icon = null!;
    private Label factor = null!;

    [Inject]
    public RewardTimes Times { get; set; } = null!;

    /// <param name="x">Of its middle, seen from the parent's top left corner.</param>
    public static RewardPicture Add(UiRect parent, float x, float y, float size)
    {
        var rect = parent.NewChild("Reward").Around(x, y, size, size);
        var icon = rect.AddIcon("coin", shadow: 6);
        icon.Rect.Fill();
        var factor = rect.AddText("Factor", "", Theme.Display(size * FactorSize, Theme.Gold));
        factor.Rect.Hang(new Vector2(0.5f), size * 0.21f, size * -0.18f, size * 0.8f, size * 0.54f);
        return rect.Object.Add(new RewardPicture { icon = icon, factor = factor });
    }

    public void Show(IAPReward reward) => Show(reward.FirstReward, reward.ItemSprite);

    public void Show(IAPRewardMap reward) => Show(reward, World.Settings<UISpriteMappingSO>().GetRewardSprite(reward.RewardType));

    private void Show(IAPRewardMap? reward, string picture)
    {
        icon.Sprite = Parts.Picture(picture, shadow: 6);
        factor.Text = reward is not null && RewardTimes.Ends(reward.RewardType) ? GameUtility.FormatMultiplier(Times.FactorOf(reward)) : "";
    }
}
