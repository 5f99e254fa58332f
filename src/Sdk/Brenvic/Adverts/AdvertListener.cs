using Sdk;

namespace BrenvicV3;

/// <summary>Tells whoever asked for the last advert what becomes of it, and nothing twice.</summary>
internal sealed class AdvertListener
{
    private readonly HashSet<AdvertMoment> told = [];
    private AdvertCallbacks callbacks = new();

    public bool HasTold(AdvertMoment moment) => told.Contains(moment);

    public void Replace(AdvertCallbacks newCallbacks)
    {
        told.Clear();
        callbacks = newCallbacks;
    }

    /// <summary>The game goes on without the advert. Should it appear after all, the player still gets its reward, if they haven't yet.</summary>
    public void KeepEarnings() =>
        callbacks = new AdvertCallbacks { Paid = callbacks.Paid, Success = callbacks.Success, RewardReceived = callbacks.RewardReceived };

    public void Tell(AdvertMoment moment, AdRevenue? revenue = null)
    {
        if (!told.Add(moment))
            return;

        var (paid, other) = (callbacks.Paid, callbacks.For(moment));
        try
        {
            if (revenue is not null)
                paid?.Invoke(revenue);

            other?.Invoke();
        }
        catch (Exception exception)
        {
            // The next advert must be loaded all the same.
            Log.Error($"Something failed when an advert was {moment}.", exception);
        }
    }
}
