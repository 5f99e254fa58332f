using Game.UI;
using IAP;
using QL.Sound;
using UI.Animation.Currency;

namespace Game.Economy;

/// <summary>How players see and hear what they have just got from a row.</summary>
internal static class SoldRewards
{
    private const int MostIcons = 10;

    public static CurrencyFlyActionHandler AddFly(this SceneObject row, PackRow from, IAPReward reward, ScreenType screen) => row.Add(new CurrencyFlyActionHandler
    {
        CurrencyType = reward.FirstRewardType,
        ScreenType = screen,
        Source = from.Picture.Rect,
        CurrencyAmount = (int)Math.Clamp(reward.GetQuantity(), 1, MostIcons),
    });

    /// <summary>Shows what the player already owns.</summary>
    public static void Celebrate(this CurrencyFlyActionHandler fly, IAPReward reward)
    {
        SoundService.Play(reward.FirstRewardType is RewardType.X2Timer or RewardType.X5Timer ? SoundPresetId.TimedBoostStart : SoundPresetId.PowerUp);
        if (fly.CanFly)
            fly.RequestFly(reward.GetQuantity(), addCurrency: false);
    }
}
