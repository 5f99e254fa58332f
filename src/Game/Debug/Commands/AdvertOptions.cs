/*
 * Adds read-only lines to the console's "Ads" group. Each holds a delegate that the window calls
 * whenever it draws the line, so the values follow the running game.
 */
using BrenvicV3;
using Managers.Ads;
using RemoteConfig;

namespace Game.Debug.Commands;

/// <summary>Tells when the next advert between two runs may come, and why.</summary>
public sealed class AdvertOptions(IRemoteConfig remote, IAdIntervalResolver interval) : IConsoleOptions
{
    public void AddTo(DebugEntries entries)
    {
        Add("adIntervalAb enrolled", () => YesOrNo(interval.IsEnrolled()));
        Add("adIntervalAb", interval.GetVariant);
        // Read past the resolver, with the resolver's own default as the fallback, to compare with
        // the effective interval on the next line.
        Add("adInterval (remote)", () => $"{remote.GetValue("adInterval", AdIntervalResolver.DefaultSeconds):F0}s");
        Add("Interstitial interval (effective)", () => $"{interval.GetIntervalSeconds():F0}s");
        Add("Seconds since last ad", static () => $"{BrenvicAPI.SecondsAfterLastAd:F0}s");
        Add("Interval gate open", static () => YesOrNo(AdService.IsIntervalElapsed()));

        void Add(string name, Func<string> value) => entries.Set(new DebugInfo(name, "Ads", value));

        static string YesOrNo(bool value) => value ? "yes" : "no";
    }
}
