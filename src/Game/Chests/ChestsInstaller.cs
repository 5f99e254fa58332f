/*
 * Registers the chest services once each, and one reward grant for every reward type that stands
 * for chests.
 */
using Autofac;
using Game.Economy;
using Game.UI;
using Managers.Installer;
using SpinnerChest.Idle;

namespace SpinnerChest;

public sealed class ChestsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<IdleChestCooldownTimer>().SingleInstance();
        // One instance under both types: the coordinator sets Current on the proxy, while screens
        // ask for IChestArea.
        builder.RegisterType<ChestAreaProxy>().AsSelf().As<IChestArea>().SingleInstance();
        builder.RegisterType<SpinnerIdleChestSessionBridge>().As<ISpinnerIdleChestSessionBridge>().SingleInstance();
        builder.RegisterType<SpinnerChestManager>().SingleInstance();
        foreach (var reward in Enum.GetValues<RewardType>().Where(GameUtility.IsChestReward))
        {
            // The chest type is matched by its type, the other arguments are resolved.
            builder.RegisterType<ChestReward>().WithParameter(TypedParameter.From(reward.ChestTypeOfReward()))
                .Keyed<IRewardGrant>(reward).SingleInstance();
        }
    }
}
