using BrenvicV3;
using Engine.Platform;
using QuarletSDK.ParameterSystem;

namespace Utilities;

/// <summary>Counts the start of the game and reports it, once the saved count is known.</summary>
public sealed class AppStartTracker : Component
{
    [Inject("sessionCountKey")]
    public GenericParameter<int> SessionCount { get; set; } = null!;

    [Inject("deviceId")]
    public GenericParameter<string> DeviceId { get; set; } = null!;

    [Inject("currentVersionNumber")]
    public GenericParameter<string> Version { get; set; } = null!;

    [Inject("ParameterAssetsLoaded")]
    public GenericParameter<bool> ParametersLoaded { get; set; } = null!;

    protected override void OnStarted() => Track().Forget("Reporting the start of the game");

    private async Task Track()
    {
        await World.Tasks.Until(() => ParametersLoaded.Value, DestroyToken);
        SessionCount.Value++;
        DeviceId.Value = BrenvicAPI.InstallationId;
        Version.Value = World.Get<Application>().Version;
        SaveStore.SaveParameters();
        BrenvicAPI.TrackEvent("sessStart");
    }
}
