/*
 * Registers the debug tools with Autofac as shared single instances, built when first resolved;
 * disposing the container also disposes a TestManager it built, ending its run.
 */
using Autofac;
using Managers.Installer;

namespace Game.Debug.Tools;

public sealed class ToolsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<FileReloader>().SingleInstance();
        builder.RegisterType<LevelSwitch>().SingleInstance();
        builder.RegisterType<UpgradeLevelDebugTools>().SingleInstance();
        builder.RegisterType<TestManager>().SingleInstance();
        builder.RegisterType<ExcelDataLoaderSO>().SingleInstance();
    }
}
