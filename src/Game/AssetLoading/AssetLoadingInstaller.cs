using Autofac;
using Managers.Installer;

namespace Game.AssetLoading;

/// <summary>
/// Registers ContentPacks as a module with the container builder passed to Load.
/// </summary>
public sealed class AssetLoadingInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) => RegisterModule<ContentPacks>(builder);
}
