/*
 * Builds a container in which one of three automatically started services throws, and checks that
 * the others start all the same.
 */
using Autofac;
using Managers.Installer;

namespace Game.Tests.Core;

public sealed class ManagerInstallerTests
{
    [Fact]
    public void A_service_that_nobody_asks_for_and_that_fails_keeps_no_other_from_starting()
    {
        var started = new List<string>();
        var builder = new ContainerBuilder();
        builder.Register(_ => Start("first")).AutoActivate();
        builder.Register<Version>(_ => throw new InvalidOperationException("Out of order.")).AutoActivate();
        // Registered after the failing one, to show that starting goes on past it.
        builder.Register(_ => Start("last")).AutoActivate();

        using var container = ManagerInstaller.Build(builder);
        // Sorted, so the test doesn't fix the order in which they start.
        Assert.Equal(["first", "last"], started.Order());

        string Start(string name)
        {
            started.Add(name);
            return name;
        }
    }
}
