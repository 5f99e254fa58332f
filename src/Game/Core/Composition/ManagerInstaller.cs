using Autofac;
using Autofac.Builder;
using Autofac.Core;
using Engine.Platform;

namespace Managers.Installer;

/// <summary>
/// Registers the services of one subsystem. Each subsystem has such a class in its folder; it is found by its type, and
/// nothing else has to know it.
/// </summary>
public abstract class ServiceInstaller : Autofac.Module
{
    /// <summary>An engine module, for those that must read something to know what they register.</summary>
    protected static T Module<T>(ContainerBuilder builder) where T : class => ((GameWorld)builder.Properties[nameof(GameWorld)]!).Get<T>();

    /// <summary>Makes an engine module available to services.</summary>
    protected static void RegisterModule<T>(ContainerBuilder builder) where T : class =>
        builder.Register(c => c.Resolve<GameWorld>().Get<T>()).SingleInstance().ExternallyOwned();
}

/// <summary>
/// Puts the services of the game together, behind the loading screen: one instance of each, made when somebody first needs it.
/// </summary>
public static class ManagerInstaller
{
    static ManagerInstaller() => StaticState.OnReset(static () => MainContainer = null);

    /// <summary>For those that no container made. Null until the main scene is built: services may read what the boot waits for.</summary>
    public static IContainer? MainContainer { get; private set; }

    /// <summary>The first container of a program takes long, whatever it holds. Run this in the background before the real one is made.</summary>
    public static void WarmUp()
    {
        var builder = new ContainerBuilder();
        builder.RegisterType<object>().SingleInstance().AutoActivate();
        builder.Register(static _ => new object()).SingleInstance();
        builder.Build().Dispose();
    }

    /// <summary>From now on every component gets its services when it is added.</summary>
    public static void Install(GameWorld world)
    {
        var builder = new ContainerBuilder();
        builder.RegisterInstance(world).ExternallyOwned();
        builder.Properties[nameof(GameWorld)] = world;
        foreach (var type in typeof(ManagerInstaller).Assembly.GetTypes())
        {
            if (type.IsSubclassOf(typeof(ServiceInstaller)))
                builder.RegisterModule((ServiceInstaller)Activator.CreateInstance(type)!);
        }

        // As a module it ends with the world, and its services with it.
        MainContainer = world.AddModule(Build(builder));
        world.Serve = MainContainer.InjectInto;
    }

    /// <summary>
    /// Makes the services registered with AutoActivate too. Nobody asks for them, so the game can go on without one that fails.
    /// </summary>
    internal static IContainer Build(ContainerBuilder builder)
    {
        var container = builder.Build(ContainerBuildOptions.IgnoreStartableComponents);
        // AutoActivate marks all of them with the same service, the only one without a type.
        var mark = container.ComponentRegistry.Registrations.SelectMany(static made => made.Services)
            .First(static service => service is not IServiceWithType);
        foreach (var service in container.ComponentRegistry.ServiceRegistrationsFor(mark))
        {
            try
            {
                container.ResolveComponent(new ResolveRequest(mark, service, []));
            }
            catch (DependencyResolutionException exception)
            {
                GameLog.Exception(exception, $"[Services] The game goes on without {service.Registration.Activator.LimitType.Name}.");
            }
        }

        return container;
    }
}
