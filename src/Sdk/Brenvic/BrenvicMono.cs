namespace BrenvicV3;

/// <summary>Starts the outside platforms one after another, and runs what the services do by the second.</summary>
public sealed class BrenvicMono : Component
{
    public bool IsInitialized { get; private set; }

    protected override void OnCreated()
    {
        BrenvicAPI.Use(this);
        Start().Forget("Starting the services");
    }

    private async Task Start()
    {
        await World.Tasks.NextFrame(DestroyToken);
        IsInitialized = true;
    }
}
