using BrenvicV3;

namespace Managers;

/// <summary>Starts the maker's services with the game. It belongs into the first scene and outlives it.</summary>
public sealed class SDKController : Component
{
    /// <summary>The game may leave its first scene. It never waits for a server that doesn't answer.</summary>
    public static bool IsSdksReady() => BrenvicAPI.IsInitialized;

    protected override void OnCreated()
    {
        Object.KeepAcrossScenes();
        Object.Add<BrenvicMono>();
    }
}
