using Autofac;
using Engine.Content;
using Managers.Installer;

namespace QuarletSDK.ParameterSystem;

/// <summary>Makes each parameter available by its type and name, and saved ones known to the save store.</summary>
public sealed class ParameterInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        var parameters = Module<SettingsStore>(builder).Get<GameParameters>().Create();
        SaveStore.RegisterParameters(parameters);
        builder.RegisterInstance<IReadOnlyList<ParameterAsset>>(parameters);
        foreach (var parameter in parameters)
            builder.RegisterInstance(parameter.Instance).Named(parameter.Name, parameter.Instance.ParameterType());
    }
}

public static class ParameterResolution
{
    /// <summary>The shared parameter of this name.</summary>
    public static GenericParameter<T> Parameter<T>(this IComponentContext container, string name) =>
        container.ResolveNamed<GenericParameter<T>>(name);
}
