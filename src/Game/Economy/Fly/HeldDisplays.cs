/*
 * Passes the flag on to the event or setter that belongs to the reward. It keeps no count of
 * holders, so CurrencyTransfer holds only what isn't held yet, and releases only what it held
 * itself.
 */
namespace UI.Animation.Currency;

/// <summary>Lets the counters of a reward stand still, wherever they are.</summary>
public static class HeldDisplays
{
    public static void Hold(RewardType reward, bool isHeld)
    {
        // A reward without a case here is passed over silently, so holding it changes nothing.
        switch (reward)
        {
            case RewardType.Money:
                GameEvents.MoneyDisplayHeld.Raise(isHeld);
                break;
            case RewardType.Gold:
                GameEvents.SetGoldDisplayHeld(isHeld);
                break;
            case RewardType.Energy:
                GameEvents.SetEnergyDisplayHeld(isHeld);
                break;
            case RewardType.Wrench:
                GameEvents.WrenchDisplayHeld.Raise(isHeld);
                break;
            case RewardType.UpgradeCurrency:
                GameEvents.UpgradeCurrencyDisplayHeld.Raise(isHeld);
                break;
            case RewardType.PitStopCurrency:
                GameEvents.PitStopCurrencyCreditInProgress.Raise(isHeld);
                break;
        }
    }
}
