/*
 * Registers the quest services with the container, one shared instance of each. Those with
 * AutoActivate are built along with the container, not at first use: SpinnerQuestEventAnswers, for
 * one, subscribes in its constructor and would otherwise answer nobody.
 */
using Autofac;
using Boosters;
using Game.Economy;
using Kestrun.Whirlix;
using Managers.Installer;
using UI.Screens.Rewards.TripleItAb;

namespace QuestSystem;

public sealed class QuestsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<SpinnerQuestProgressService>().SingleInstance();
        builder.Register(static c =>
        {
            // The sales are resolved once, but the lambda below reads the level at each call: with
            // a MaxLevel of 50 and a level of 47 it gives 3.
            var sales = c.Resolve<UpgradeSales>();
            return new QuestChances(
                c.Resolve<SpinnerQuestDatabaseSO>(),
                c.Resolve<TimedBoostsSO>(),
                type => sales.MaxLevel - sales.LevelOf(type),
                c.Resolve<IAutoCoinX3Service>(),
                c.Resolve<SpinnerQuestProgressService>());
        }).SingleInstance();
        builder.RegisterType<QuestDay>().SingleInstance();
        // AsSelf keeps the class resolvable beside the interface; SpinnerQuestClaimHandler asks
        // for the class.
        builder.RegisterType<SpinnerQuestManager>().AsSelf().As<ITripleItQuests>().SingleInstance().AutoActivate();
        builder.RegisterType<SpinnerQuestProgressEventRouter>().SingleInstance().AutoActivate();
        builder.RegisterType<SpinnerQuestClaimHandler>().SingleInstance();
        builder.RegisterType<SpinnerQuestEventAnswers>().SingleInstance().AutoActivate();
        builder.RegisterType<QuestProgressFormat>().SingleInstance();
        builder.RegisterType<RunProgressTracker>().As<IRunProgressTracker>().SingleInstance();
        builder.RegisterType<SpinnerQuestProgressDeltaQueue>().SingleInstance().AutoActivate();
    }
}
