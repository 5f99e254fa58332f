using Engine.Preferences;
using Sdk;

namespace BrenvicV3;

/// <summary>How many adverts this player has seen, and how long ago. The rule for the next one asks here.</summary>
public sealed class AdvertCounters(Clock clock, PreferenceStore preferences)
{
    private static readonly int Formats = Enum.GetValues<AdvertFormat>().Length;

    private readonly int[] session = new int[Formats];

    /// <summary>Null until the services have started.</summary>
    private readonly double?[] closedAt = new double?[Formats];

    public double SecondsAfterLastAd => Math.Min(SecondsAfterLast(AdvertFormat.Interstitial), SecondsAfterLast(AdvertFormat.Rewarded));

    /// <summary>Whole seconds in which the game was to be seen; before the first advert, since the services have started.</summary>
    public double SecondsAfterLast(AdvertFormat kind) => closedAt[(int)kind] is { } time ? Math.Floor(clock.UnscaledTime - time) : 0;

    public int SessionCount(AdvertFormat kind) => session[(int)kind];

    /// <summary>Over all sessions.</summary>
    public int TotalCount(AdvertFormat kind) => preferences.GetInt(TotalKey(kind));

    /// <summary>The services have started.</summary>
    public void StartSeconds() => Array.Fill(closedAt, clock.UnscaledTime);

    /// <summary>An advert counts when it is paid, not when it is shown. Banners don't count.</summary>
    public void CountPaid(AdvertFormat kind)
    {
        if (kind == AdvertFormat.Banner)
            return;

        session[(int)kind]++;
        preferences.SetInt(TotalKey(kind), TotalCount(kind) + 1);
    }

    public void CountClosed(AdvertFormat kind) => closedAt[(int)kind] = clock.UnscaledTime;

    private static string TotalKey(AdvertFormat kind) => $"BV_ADCOUNT_Total{kind}Count";
}
