using BrenvicV3;
using Game.Economy;
using QuarletSDK.ParameterSystem;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>Gives the player what an advert adds to a reward, and reports it.</summary>
public sealed class TripleItBonus(
    ISoftCurrencyGrantService coins,
    ITripleItX6SessionTracker x6,
    [Inject("tripleItType")] GenericParameter<string> reportedType,
    [Inject("tripleItMult")] GenericParameter<float> reportedMultiplier,
    [Inject("tripleItScreen")] GenericParameter<string> reportedScreen,
    [Inject("tripleItBonus")] GenericParameter<double> reportedBonus)
{
    /// <summary>Does so once for each reward, however often it is called.</summary>
    /// <param name="multiplier">What the player pressed; the offer may have gone on since.</param>
    /// <param name="screen">Its name in analytics.</param>
    public void Grant(RewardX3State reward, ITripleItOffer offer, double multiplier, string screen)
    {
        var bonus = TripleItBonusMath.ComputeBonus(reward.BaseAmount, multiplier);
        if (reward.IsGranted || bonus <= 0)
            return;

        reward.MarkGranted(bonus, multiplier);
        if (offer.Kind == TripleItOfferKind.X6)
            x6.MarkX6Used();

        coins.Grant(bonus, SoftCurrencyGrantContext.General);
        SaveStore.WriteNow();
        (reportedType.Value, reportedMultiplier.Value) = (offer.AnalyticsType, (float)multiplier);
        (reportedScreen.Value, reportedBonus.Value) = (screen, Math.Round(bonus));
        BrenvicAPI.TrackEvent("tripleItRw");
    }
}
