using Autofac;
using Game.Economy;
using Managers.Installer;
using SpinnerChest.Idle;

namespace SpinnerChest;

public sealed class ChestsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<IdleChestCooldownTimer>().SingleInstance();
        builder.RegisterType<ChestAreaProxy>().AsSelf().As<IChestArea>().SingleInstance();
        builder.RegisterType<SpinnerIdleChestSessionBridge>().As<ISpinnerIdleChestSessionBridge>().SingleInstance();
        builder.RegisterType<SpinnerChestManager>().SingleInstance();
        AddReward(builder, RewardType.ChestCommon, SpinnerChestType.COMMON);
        AddReward(builder, RewardType.ChestRare, SpinnerChestType.RARE);
        AddReward(builder, RewardType.ChestEpic, SpinnerChestType.EPIC);
        AddReward(builder, RewardType.ChestLegendary, SpinnerChestType.LEGENDARY);
        AddReward(builder, RewardType.ChestMythic, SpinnerChestType.MYTHICAL);
    }

    private static void AddReward(ContainerBuilder builder, RewardType reward, SpinnerChestType chest) =>
        builder.RegisterType<ChestReward>().WithParameter(TypedParameter.From(chest)).Keyed<IRewardGrant>(reward).SingleInstance();
}
