using Managers.Ads;

namespace Game.RunEnd;

/// <summary>Where an advert may come between a result and what follows it.</summary>
/// <param name="AdPlace">The place, for analytics.</param>
public readonly record struct ContinueInterstitialPlacement(Advert Advert, string AdPlace)
{
    public static readonly ContinueInterstitialPlacement StopScreen = new(Advert.whirlix_run_end_inter, "stop");
    public static readonly ContinueInterstitialPlacement LevelComplete = new(Advert.whirlix_level_complete_inter, "level_complete");
}

/// <summary>Shows an advert when the player leaves a result, if there is one and the player is no beginner any more.</summary>
public sealed class ContinueInterstitialPlayer(StopScreenInterstitialGate gate)
{
    /// <summary>Ends when the game may go on, at once without an advert.</summary>
    public async Task Play(ContinueInterstitialPlacement placement)
    {
        gate.TryUnlock();
        if (gate.IsUnlocked)
            await AdService.ShowInterstitial(placement.Advert, placement.AdPlace);
    }
}
