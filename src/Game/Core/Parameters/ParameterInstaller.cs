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
        container.ResolveOptionalNamed<GenericParameter<T>>(name) ?? throw Missing(name, typeof(GenericParameter<T>), "The game");

    internal static ContentException Missing(string name, Type parameter, string user) =>
        new($"settings/Parameters.json lists no '{name}' of type "
            + $"{string.Join(", ", parameter.GenericTypeArguments.Select(type => type.Name))}. {user} needs it.");
}
