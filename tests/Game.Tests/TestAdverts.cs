using Managers.Ads;

namespace Game.Tests;

/// <summary>Decides how the adverts of a test end. There are none before one of its methods is called.</summary>
internal static class TestAdverts
{
    /// <summary>From now on every advert pays, at once.</summary>
    public static void Pay() => AdService.Rewarded = static _ => Task.FromResult(true);

    /// <summary>From now on every advert is closed early, at once.</summary>
    public static void CloseEarly() => AdService.Rewarded = static _ => Task.FromResult(false);

    /// <summary>The next advert stays on the screen until the test ends it, with or without pay.</summary>
    public static TaskCompletionSource<bool> Hold()
    {
        var advert = new TaskCompletionSource<bool>();
        AdService.Rewarded = _ => advert.Task;
        return advert;
    }

    /// <summary>There is no advert any more.</summary>
    public static void RunOut() => AdService.Rewarded = null;
}
