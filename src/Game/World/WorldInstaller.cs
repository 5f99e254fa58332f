/*
 * Registers the records of what was collected, broken or knocked away in levels.
 */
using Autofac;
using Environment.Props;
using Managers.Installer;
using Scriptables;

namespace Game.World;

public sealed class WorldInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        // Both registrations lead to one shared instance, so users of the class and of
        // ILevelRecord see the same state.
        builder.RegisterType<CollectedCollectablesPersistence>().AsSelf().As<ILevelRecord>().SingleInstance();
        builder.RegisterType<BrokenCratesPersistence>().AsSelf().As<ILevelRecord>().SingleInstance();
        builder.RegisterType<RemovedTrafficConesPersistence>().AsSelf().As<ILevelRecord>().SingleInstance();
    }
}
