using BrenvicV3;
using Engine.Platform;
using QuarletSDK.ParameterSystem;

namespace Game.Services;

/// <summary>Counts the start of the program and reports it, once the saved count is known.</summary>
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

    /// <summary>Raised once, when the player can play for the first time.</summary>
    public event Action? GameStarted;

    protected override void OnCreated()
    {
        ParametersLoaded.ValueChanged += Track;
        GameEvents.IdleSceneReady += TellStart;
    }

    protected override void OnDestroyed()
    {
        ParametersLoaded.ValueChanged -= Track;
        GameEvents.IdleSceneReady -= TellStart;
    }

    private void TellStart()
    {
        GameEvents.IdleSceneReady -= TellStart;
        GameStarted.Raise();
    }

    /// <summary>At once, so that it comes before all that the game reports from then on.</summary>
    private void Track(bool areLoaded)
    {
        if (!areLoaded)
            return;

        // A player who clears all progress has them loaded again.
        ParametersLoaded.ValueChanged -= Track;
        SessionCount.Value++;
        DeviceId.Value = BrenvicAPI.InstallationId;
        Version.Value = World.Get<Application>().Version;
        SaveStore.SaveParameters();
        BrenvicAPI.TrackEvent("sessStart");
    }
}
