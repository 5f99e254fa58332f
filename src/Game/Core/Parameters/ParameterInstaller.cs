/*
 * Creates the game's parameters and makes the same instances reachable in three ways: by name in a
 * static snapshot, in the save store, and in the container under name and type. Load does this
 * while the container is being built. Later, when a component is resolved, a pipeline step adds a
 * rule that fills constructor parameters marked for injection by looking them up in the container.
 * A lookup that finds nothing throws and names who asked.
 */
using System.Reflection;
using Autofac;
using Autofac.Core;
using Autofac.Core.Registration;
using Autofac.Core.Resolving.Pipeline;
using Engine.Content;
using Engine.Platform;
using Managers.Installer;

namespace QuarletSDK.ParameterSystem;

/// <summary>Makes each parameter available by its type and name, and saved ones known to the save store.</summary>
public sealed class ParameterInstaller : ServiceInstaller
{
    /// <summary>
    /// Name and declared type must both match a registration, so the right name with another type
    /// counts as missing.
    /// </summary>
    private static readonly Parameter ByName = new ResolvedParameter(
        static (asked, _) => asked.IsDefined(typeof(InjectAttribute)),
        static (asked, container) => container.Parameter(
            asked.GetCustomAttribute<InjectAttribute>()!.Name!, asked.ParameterType, asked.Member.DeclaringType!.Name));

    static ParameterInstaller() => StaticState.OnReset(static () => SnapshotDictionary = new Dictionary<string, IParameter>());

    /// <summary>All parameters of the game by name, for those that know neither a container nor the type.</summary>
    public static IReadOnlyDictionary<string, IParameter> SnapshotDictionary { get; private set; } = new Dictionary<string, IParameter>();

    protected override void Load(ContainerBuilder builder)
    {
        var parameters = Module<SettingsStore>(builder).Get<GameParameters>().Create();
        // A name that occurs twice throws here, before the save store or the container has got any
        // parameter.
        SnapshotDictionary = parameters.ToDictionary(static asset => asset.Name, static asset => asset.Instance);
        // This replaces the store's list but reads no values; until the store loads a parameter,
        // it isn't saved either.
        SaveStore.RegisterParameters(parameters);
        builder.RegisterInstance<IReadOnlyList<ParameterAsset>>(parameters);
        foreach (var parameter in parameters)
            builder.RegisterInstance(parameter.Instance).Named(parameter.Name, parameter.ParameterType());
    }

    /// <summary>Every constructor may ask for them with <see cref="InjectAttribute"/>.</summary>
    protected override void AttachToComponentRegistration(IComponentRegistryBuilder componentRegistry, IComponentRegistration registration) =>
        registration.PipelineBuilding += static (_, pipeline) => pipeline.Use(PipelinePhase.ParameterSelection, static (request, next) =>
        {
            // Appended last, so that parameters given by the caller win, and before the next step,
            // which needs them to call the constructor.
            request.ChangeParameters(request.Parameters.Append(ByName));
            next(request);
        });
}

public static class ParameterResolution
{
    /// <summary>The shared parameter of this name.</summary>
    public static GenericParameter<T> Parameter<T>(this IComponentContext container, string name) =>
        (GenericParameter<T>)container.Parameter(name, typeof(GenericParameter<T>), "The game");

    internal static object Parameter(this IComponentContext container, string name, Type type, string user) =>
        container.ResolveOptionalService(new KeyedService(name, type)) ?? throw Missing(name, type, user);

    /// <summary>
    /// For a GenericParameter of int the text says "Int32", the type argument alone.
    /// </summary>
    internal static ContentException Missing(string name, Type parameter, string user) =>
        new($"settings/Parameters.json lists no '{name}' of type "
            + $"{string.Join(", ", parameter.GenericTypeArguments.Select(type => type.Name))}. {user} needs it.");
}
