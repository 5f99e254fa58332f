/*
 * Adds the services' own entries to the debug console. Register hands delegates to services.Debug,
 * and they act on the services when they are called. The two environment methods store a choice
 * and quit the game, because an Installation reads that choice once, in its constructor.
 */
using Engine.Platform;

namespace BrenvicV3;

/// <summary>What the debug console can do to the services, and what it says of this installation.</summary>
internal sealed class ServiceCommands(BrenvicMono services)
{
    public void Register()
    {
        AddMethod("EnableBrenvicLogs", () => services.IsDevMode = true);
        AddMethod("DisableBrenvicLogs", () => services.IsDevMode = false);
        AddMethod("Copy BundleId:DeviceId", CopyIds);
        AddMethod("EnableProductionEnvironment", () => Restart(asSandbox: false), DebugMethod.EndsGame);
        AddMethod("EnableSandboxEnvironment", () => Restart(asSandbox: true), DebugMethod.EndsGame);
        AddMethod("RateUs Test", BrenvicAPI.ShowRateUsPopUp);
        AddMethod("Show Bug Report Panel", BrenvicAPI.ShowBugReportPanel);
        AddInfo("DeviceID", services.Installation.Id);
        AddInfo("KorvaneEnvironment", services.Installation.Environment);
        AddInfo("AttributionEnvironment", services.Installation.Environment);
    }

    private void AddMethod(string name, Action run, string? warning = null) =>
        services.Debug.Add(new DebugMethod(name, "Brenvic", run) { Warning = warning });

    /// <summary>
    /// The text is taken once, at registration. That is enough, since the id and environment of an
    /// Installation stay fixed while it lives, even after UseSandbox.
    /// </summary>
    private void AddInfo(string name, string value) => services.Debug.Add(new DebugInfo(name, "Quarlet", () => value));

    private void CopyIds() =>
        services.World.Get<Application>().Clipboard.Text = $"{services.Installation.AppName}:{services.Installation.Id}";

    /// <summary>The player starts the game again by hand.</summary>
    private void Restart(bool asSandbox)
    {
        services.Installation.UseSandbox(asSandbox);
        // Choosing production leaves the log setting as it was.
        if (asSandbox)
            services.IsDevMode = true;

        services.World.Get<Application>().Quit();
    }
}
