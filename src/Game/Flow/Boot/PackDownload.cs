using Game.AssetLoading;

namespace Game.Flow;

/// <summary>
/// Fetches what is new in packs from a web server, in another thread, once the player could begin to play. It joins the game at its next start, since
/// levels are only listed there. If the server is out of reach, it is asked again at a later return to the idle screen.
/// </summary>
internal sealed class PackDownload : Component
{
    protected override void OnEnabled() => GameEvents.OpenScreen += Begin;

    protected override void OnDisabled() => GameEvents.OpenScreen -= Begin;

    private void Begin(ScreenType screen)
    {
        if (screen != ScreenType.Idle)
            return;

        GameEvents.OpenScreen -= Begin;
        Fetch().Forget("Fetching packs");
    }

    private async Task Fetch()
    {
        var packs = World.Get<ContentPacks>();
        await packs.CheckAndUpdateCatalogsAtStartup(null, null, DestroyToken);
        if (packs.IsSourceAway && !DestroyToken.IsCancellationRequested)
            GameEvents.OpenScreen += Begin;
    }
}
