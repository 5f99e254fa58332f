using Autofac.Features.Indexed;
using IAP;

namespace Game.Economy;

/// <summary>Gives the player one kind of reward. A new kind is such a class, and a line where services are bound.</summary>
public interface IRewardGrant
{
    /// <summary>False as long as players have no use for it.</summary>
    bool IsOfUse => true;

    void PurchaseComplete(IAPRewardMap reward);
}

/// <summary>Knows who gives which reward.</summary>
public sealed class RewardFactory(IIndex<RewardType, IRewardGrant> grants)
{
    public IRewardGrant Create(RewardType rewardType) =>
        grants.TryGetValue(rewardType, out var grant)
            ? grant
            : throw new ArgumentOutOfRangeException(nameof(rewardType), rewardType, "Nobody gives this reward.");
}
