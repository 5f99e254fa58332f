/*
 * Registers RateUsPrompt as a single shared instance, which Autofac creates as soon as the
 * container is built.
 */
using Autofac;
using Managers.Installer;

namespace Game.Rating;

public sealed class RatingInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterType<RateUsPrompt>().SingleInstance().AutoActivate();
}
