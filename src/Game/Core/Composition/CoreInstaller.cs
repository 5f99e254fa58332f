/*
 * Makes engine modules resolvable as services and serves settings records by two routes:
 * GameSetttingsSO through its own registration, other records through a source that the container
 * asks when a service is looked up. Both routes read from SettingsStore, which is registered here
 * as well.
 */
using System.Reflection;
using Autofac;
using Autofac.Builder;
using Autofac.Core;
using Engine.Content;
using Engine.Localization;
using Engine.Motion;
using Engine.Preferences;
using RemoteConfig;
using Scriptables;
using Utilities;

namespace Managers.Installer;

/// <summary>The modules of the engine, and all settings records.</summary>
public sealed class CoreInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        RegisterModule<SettingsStore>(builder);
        RegisterModule<ContentStore>(builder);
        RegisterModule<PreferenceStore>(builder);
        RegisterModule<Texts>(builder);
        RegisterModule<Tweens>(builder);
        RegisterModule<QualityController>(builder);
        // Has its own registration because Remote must be filled in when the record is first
        // resolved; it becomes null if no IRemoteConfig is registered.
        builder.Register(c => c.Resolve<SettingsStore>().Get<GameSetttingsSO>())
            .OnActivated(static made => made.Instance.Remote = made.Context.ResolveOptional<IRemoteConfig>()).SingleInstance();
        builder.RegisterType<SpeedUnit>().SingleInstance();
        builder.RegisterSource(new SettingsSource());
    }

    /// <summary>Whoever asks for a record that has a settings file gets the shared one.</summary>
    private sealed class SettingsSource : IRegistrationSource
    {
        public bool IsAdapterForIndividualComponents => false;

        public IEnumerable<IComponentRegistration> RegistrationsFor(
            Service service, Func<Service, IEnumerable<ServiceRegistration>> registrationAccessor)
        {
            // Yields nothing for keyed services, for types without the attribute and for types
            // registered elsewhere, whose own registration would otherwise get a rival.
            if (service is not TypedService { ServiceType: var type }
                || !type.IsDefined(typeof(SettingsFileAttribute))
                || registrationAccessor(service).Any())
                yield break;

            yield return RegistrationBuilder.ForDelegate(type, (c, _) => c.Resolve<SettingsStore>().Get(type)).SingleInstance().CreateRegistration();
        }
    }
}
