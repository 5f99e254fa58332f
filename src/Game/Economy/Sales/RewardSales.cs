using Game.Services;
using IAP;

namespace Game.Economy;

/// <summary>Sells rewards for diamonds.</summary>
public sealed class RewardSales(CurrencyWallet wallet, RewardFactory rewards, PurchaseReports reports)
{
    public bool CanPay(IAPReward reward) => wallet.Diamonds.CanPay(reward.Price);

    /// <summary>False when the player can't pay; then nothing has changed.</summary>
    /// <param name="soldOn">The screen where it was for sale, as the analytics name it.</param>
    public bool TryBuy(IAPReward reward, string soldOn)
    {
        if (!wallet.Diamonds.TryPay(reward.Price, () => reward.OnPurchaseComplete(rewards)))
            return false;

        reports.Report(reward.AnalyticParameterName, soldOn, reward.Price);
        return true;
    }
}
