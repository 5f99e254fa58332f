/*
 * Hooks buttons of the debug console to the static switches of AdService. Register only hands over
 * the lambdas, so no switch moves until a button is used.
 */
using BrenvicV3;

namespace Managers.Ads;

/// <summary>What the debug console can do to adverts.</summary>
internal static class AdvertCommands
{
    public static void Register()
    {
        // Besides the switch, this stops the automatic logging of advert revenue, which the
        // interstitial button leaves alone.
        BrenvicAPI.AddDebugMethod("Enable AutoRW", static () =>
        {
            AdService.AutoRewarded = true;
            BrenvicAPI.DangerousSetAutoLogAdRevenueEvents(false);
        });
        BrenvicAPI.AddDebugMethod("Disable AutoRW", static () => AdService.AutoRewarded = false);
        BrenvicAPI.AddDebugMethod("Enable AutoInt", static () => AdService.AutoInterstitial = true);
        BrenvicAPI.AddDebugMethod("Disable AutoInt", static () => AdService.AutoInterstitial = false);
        BrenvicAPI.AddDebugMethod("Disable ADS", static () => AdService.SetAdsEnabledOverride(false));
        BrenvicAPI.AddDebugMethod("Enable ADS", static () => AdService.SetAdsEnabledOverride(true));
    }
}
