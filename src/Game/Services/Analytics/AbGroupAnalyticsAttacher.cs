using BrenvicV3;
using QuarletSDK.ParameterSystem;
using RemoteConfig;

namespace Game.Services;

/// <summary>Reports which variant this player has and which network brought them, once both are known.</summary>
public sealed class AbGroupAnalyticsAttacher : Component
{
    [Inject]
    public IExperiments Experiments { get; set; } = null!;

    [Inject("abGroupName")]
    public GenericParameter<string> AbGroupName { get; set; } = null!;

    [Inject("playerNetworkName")]
    public GenericParameter<string> PlayerNetworkName { get; set; } = null!;

    [Inject("ParameterAssetsLoaded")]
    public GenericParameter<bool> ParametersLoaded { get; set; } = null!;

    protected override void OnStarted() => Report().Forget("Reporting the variant of this player");

    private async Task Report()
    {
        // A session begins with "sessStart", which is sent as soon as they are loaded.
        await World.Tasks.Until(() => ParametersLoaded.Value && Experiments.IsReady(), DestroyToken);
        PlayerNetworkName.Value = await BrenvicAPI.GetAttributionNetwork();
        if (!Experiments.TryGetPrimary(out var experiment))
            return;

        AbGroupName.Value = experiment.Value;
        BrenvicAPI.TrackEvent("abGroup");
    }
}
