/*
 * Passes banner requests to the network and its reports back to the callers. Load gathers
 * callbacks for the next answer, Show makes its caller the listener once the conditions allow it,
 * and Take serves both.
 */
using Sdk;

namespace BrenvicV3;

/// <summary>The banner at the bottom of the screen. It is loaded when somebody asks for it, and hides nothing.</summary>
internal sealed class BannerAdverts(IMediation network, string adUnit)
{
    private readonly AdvertListener listener = new();
    private Action? loaded;
    private Action? loadFailed;

    public AdvertConditions Conditions { get; } = new("show banner");

    public void Load(Action? onLoaded, Action? onFailed)
    {
        loaded += onLoaded;
        loadFailed += onFailed;
        network.Load(AdvertFormat.Banner, adUnit);
    }

    public void Show(AdvertCallbacks callbacks)
    {
        if (!Conditions.Allow(callbacks))
            return;

        listener.Replace(callbacks);
        network.Show(AdvertFormat.Banner, adUnit);
    }

    public void Hide() => network.HideBanner(adUnit);

    public void Take(AdvertMoment moment, AdRevenue? revenue)
    {
        if (moment is AdvertMoment.Loaded or AdvertMoment.LoadFailed)
        {
            // Emptied before the call, so a callback that asks for another banner is kept for the
            // next answer instead of being wiped.
            var heard = moment == AdvertMoment.Loaded ? loaded : loadFailed;
            (loaded, loadFailed) = (null, null);
            heard?.Invoke();
        }

        listener.Tell(moment, revenue);
    }
}
