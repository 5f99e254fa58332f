using Managers.Ads;

namespace Game.Economy;

/// <summary>An advert that players may watch for a reward, one at a time.</summary>
/// <param name="name">Where it is offered, as the analytics name it.</param>
public sealed class AdvertOffer(string name)
{
    private bool isWatching;

    public Func<bool> IsReady { get; init; } = AdService.IsRewardedReady;

    public Func<string, Task<bool>> Show { get; init; } = AdService.ShowRewarded;

    public bool CanWatch => !isWatching && IsReady();

    /// <summary>True when the player has earned the reward.</summary>
    public async Task<bool> WatchAsync()
    {
        if (!CanWatch)
            return false;

        isWatching = true;
        try
        {
            return await Show(name);
        }
        finally
        {
            isWatching = false;
        }
    }
}
