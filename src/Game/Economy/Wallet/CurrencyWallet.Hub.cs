/*
 * Connects the wallet's four currencies to the static hub in both directions. The constructor
 * calls JoinHub, which passes each currency's Changed on as a hub event and adds the wallet's
 * methods to the hub's delegates, so callers can change, read and hold balances without a
 * reference to the wallet. Dispose takes those methods out again through LeaveHub.
 */
namespace Game.Economy;

/// <content>Answers for the balances on the hub. Coins are money there, and diamonds gold.</content>
public sealed partial class CurrencyWallet
{
    /// <summary>Lets everybody read the balances anew, though none has changed.</summary>
    public void RefreshAll()
    {
        GameEvents.MoneyChanged.Raise();
        GameEvents.GoldChanged.Raise();
        GameEvents.WrenchesChanged.Raise();
        GameEvents.UpgradeCurrencyChanged.Raise();
    }

    private void JoinHub()
    {
        Coins.Changed += static () => GameEvents.MoneyChanged.Raise();
        Diamonds.Changed += static () => GameEvents.GoldChanged.Raise();
        Wrenches.Changed += static () => GameEvents.WrenchesChanged.Raise();
        UpgradeCurrency.Changed += static () => GameEvents.UpgradeCurrencyChanged.Raise();
        SetOnHub(true);
    }

    private void LeaveHub() => SetOnHub(false);

    /// <summary>
    /// One list serves joining and leaving, so both cover the same members. Delegate.Remove finds
    /// an entry because delegates for the same method on the same object are equal.
    /// </summary>
    private void SetOnHub(bool isOn)
    {
        Answer(ref GameEvents.AddMoney, Coins.Add);
        Answer(ref GameEvents.SpendMoney, Coins.Spend);
        Answer(ref GameEvents.GetMoney, Coins.GetBalance);
        Answer(ref GameEvents.MoneyDisplayHeld, Coins.HoldDisplay);

        Answer(ref GameEvents.AddGold, Diamonds.Add);
        Answer(ref GameEvents.SpendGold, Diamonds.Spend);
        Answer(ref GameEvents.GetGold, Diamonds.GetBalance);
        Answer(ref GameEvents.GoldDisplayHeldChanged, Diamonds.HoldDisplay);

        // AddWrenches turns -3 into 0, while the other three Add entries would take it off the
        // balance.
        Answer(ref GameEvents.AddWrenches, AddWrenches);
        Answer(ref GameEvents.SpendWrenches, Wrenches.Spend);
        Answer(ref GameEvents.GetWrenches, Wrenches.GetBalance);
        Answer(ref GameEvents.WrenchDisplayHeld, Wrenches.HoldDisplay);

        Answer(ref GameEvents.AddUpgradeCurrency, UpgradeCurrency.Add);
        Answer(ref GameEvents.SpendUpgradeCurrency, UpgradeCurrency.Spend);
        Answer(ref GameEvents.GetUpgradeCurrency, UpgradeCurrency.GetBalance);
        Answer(ref GameEvents.UpgradeCurrencyDisplayHeld, UpgradeCurrency.HoldDisplay);

        // Delegates run in the order they were added, so diamonds above 999,999 are already 0 when
        // RefreshAll makes everybody read them.
        Answer(ref GameEvents.IdleSceneReady, Diamonds.DropForged);
        Answer(ref GameEvents.IdleSceneReady, RefreshAll);

        // As += and -= do it.
        void Answer<T>(ref T? member, T own) where T : Delegate =>
            member = (T?)(isOn ? Delegate.Combine(member, own) : Delegate.Remove(member, own));
    }

    /// <summary>Whoever adds less than nothing takes nothing away.</summary>
    private void AddWrenches(double amount) => Wrenches.Add(Math.Max(0, amount));
}
