using Engine.Preferences;

namespace BrenvicV3;

public enum AdvertKind { Interstitial, Rewarded }

/// <summary>How many adverts this player has seen, and how long ago. The rule for the next one asks here.</summary>
public sealed class AdvertCounters(Clock clock, PreferenceStore preferences)
{
    private readonly int[] session = new int[2];
    private readonly double[] closedAt = [clock.RealTime, clock.RealTime];

    public double SecondsAfterLastAd => Math.Min(SecondsAfterLast(AdvertKind.Interstitial), SecondsAfterLast(AdvertKind.Rewarded));

    /// <summary>Whole seconds; before the first advert, since the start.</summary>
    public double SecondsAfterLast(AdvertKind kind) => Math.Floor(clock.RealTime - closedAt[(int)kind]);

    public int SessionCount(AdvertKind kind) => session[(int)kind];

    /// <summary>Over all sessions.</summary>
    public int TotalCount(AdvertKind kind) => preferences.GetInt(TotalKey(kind));

    /// <summary>An advert counts when it is paid, not when it is shown.</summary>
    public void CountPaid(AdvertKind kind)
    {
        session[(int)kind]++;
        preferences.SetInt(TotalKey(kind), TotalCount(kind) + 1);
    }

    public void CountClosed(AdvertKind kind) => closedAt[(int)kind] = clock.RealTime;

    private static string TotalKey(AdvertKind kind) => $"BV_ADCOUNT_Total{kind}Count";
}
