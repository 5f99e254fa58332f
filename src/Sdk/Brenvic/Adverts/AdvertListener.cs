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
