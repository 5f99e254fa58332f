using Game.AssetLoading;

namespace Game.Flow;

/// <summary>
/// Fetches what is new in packs from a web server, in another thread, once the player could begin to play. It joins the game at its next start, since
/// levels are only listed there.
/// </summary>
internal sealed class PackDownload : Component
{
    protected override void OnEnabled() => GameEvents.IdleSceneReady += Begin;

    protected override void OnDisabled() => GameEvents.IdleSceneReady -= Begin;

    private void Begin()
    {
        GameEvents.IdleSceneReady -= Begin;
        World.Get<ContentPacks>().CheckAndUpdateCatalogsAtStartup(null, null, DestroyToken).Forget("Fetching packs");
    }
}
