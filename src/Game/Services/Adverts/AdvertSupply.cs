namespace Managers.Ads;

/// <summary>Tells offers whether there are adverts, so that they don't come and go with each one: the next takes a moment to load.</summary>
public sealed class AdvertSupply(GameWorld world)
{
    private const double LoadingSeconds = 8;

    private double lastReady = double.NegativeInfinity;

    /// <summary>Ask it in every frame. An offer stands while this is so, and can be taken while <see cref="AdService.IsRewardedReady"/>.</summary>
    public bool HasRewarded()
    {
        // Game time, which stands still during an advert.
        var now = world.Clock.Time;
        if (AdService.IsRewardedReady())
            lastReady = now;

        return now - lastReady < LoadingSeconds;
    }
}
