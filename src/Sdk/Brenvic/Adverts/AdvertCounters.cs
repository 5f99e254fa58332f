using Engine.Preferences;
using Sdk;

namespace BrenvicV3;

/// <summary>How many adverts this player has seen, and how long ago. The rule for the next one asks here.</summary>
public sealed class AdvertCounters(Clock clock, PreferenceStore preferences)
{
    private readonly int[] session = new int[2];
    private readonly double[] closedAt = [clock.RealTime, clock.RealTime];

    public double SecondsAfterLastAd => Math.Min(SecondsAfterLast(AdvertFormat.Interstitial), SecondsAfterLast(AdvertFormat.Rewarded));

    /// <summary>Whole seconds; before the first advert, since the start.</summary>
    public double SecondsAfterLast(AdvertFormat kind) => Math.Floor(clock.RealTime - closedAt[(int)kind]);

    public int SessionCount(AdvertFormat kind) => session[(int)kind];

    /// <summary>Over all sessions.</summary>
    public int TotalCount(AdvertFormat kind) => preferences.GetInt(TotalKey(kind));

    /// <summary>An advert counts when it is paid, not when it is shown.</summary>
    public void CountPaid(AdvertFormat kind)
    {
        session[(int)kind]++;
        preferences.SetInt(TotalKey(kind), TotalCount(kind) + 1);
    }

    public void CountClosed(AdvertFormat kind) => closedAt[(int)kind] = clock.RealTime;

    private static string TotalKey(AdvertFormat kind) => $"BV_ADCOUNT_Total{kind}Count";
}
