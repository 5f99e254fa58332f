using System.Collections.Concurrent;
using System.Reflection;
using Autofac;
using Autofac.Core;
using QuarletSDK.ParameterSystem;

namespace Game.Core;

/// <summary>
/// The container fills this property as soon as the component is added to an object. One that may be null is optional; without
/// a service for any other, the component can't be added. Constructors of services need it only for what has a name.
/// </summary>
/// <param name="name">For services that share a type, such as the game's parameters.</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class InjectAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}

public static class ServiceInjection
{
    private static readonly ConcurrentDictionary<Type, Slot[]> SlotsByType = new();

    /// <summary>Hands a component the services that it asks for.</summary>
    public static void InjectInto(this IComponentContext container, Component component)
    {
        foreach (var slot in SlotsByType.GetOrAdd(component.GetType(), FindSlots))
            slot.Fill(component, container);
    }

    private static Slot[] FindSlots(Type type) =>
    [
        .. from property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
           let inject = property.GetCustomAttribute<InjectAttribute>()
           where inject is not null
           select new Slot(property, inject.Name),
    ];

    private sealed class Slot(PropertyInfo property, string? name)
    {
        private readonly Service service =
            name is null ? new TypedService(property.PropertyType) : new KeyedService(name, property.PropertyType);

        private readonly bool isOptional = new NullabilityInfoContext().Create(property).WriteState == NullabilityState.Nullable;

        public void Fill(Component component, IComponentContext container)
        {
            if (container.TryResolveService(service, out var found))
                property.SetValue(component, found);
            else if (!isOptional && name is not null && property.PropertyType.IsAssignableTo(typeof(IParameter)))
                throw ParameterResolution.Missing(name, property.PropertyType, $"{component.GetType().Name}.{property.Name}");
            else if (!isOptional)
                throw new InvalidOperationException($"{component.GetType().Name}.{property.Name} needs a service that nobody registers: {service}.");
        }
    }
}
