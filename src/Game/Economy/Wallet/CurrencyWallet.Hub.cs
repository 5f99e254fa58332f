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

        GameEvents.AddMoney += Coins.Add;
        GameEvents.SpendMoney += Coins.Spend;
        GameEvents.GetMoney += Coins.GetBalance;
        GameEvents.MoneyDisplayHeld += Coins.HoldDisplay;

        GameEvents.AddGold += Diamonds.Add;
        GameEvents.SpendGold += Diamonds.Spend;
        GameEvents.GetGold += Diamonds.GetBalance;
        GameEvents.GoldDisplayHeldChanged += Diamonds.HoldDisplay;

        GameEvents.AddWrenches += AddWrenches;
        GameEvents.SpendWrenches += Wrenches.Spend;
        GameEvents.GetWrenches += Wrenches.GetBalance;
        GameEvents.WrenchDisplayHeld += Wrenches.HoldDisplay;

        GameEvents.AddUpgradeCurrency += UpgradeCurrency.Add;
        GameEvents.SpendUpgradeCurrency += UpgradeCurrency.Spend;
        GameEvents.GetUpgradeCurrency += UpgradeCurrency.GetBalance;
        GameEvents.UpgradeCurrencyDisplayHeld += UpgradeCurrency.HoldDisplay;

        GameEvents.IdleSceneReady += Diamonds.DropForged;
        GameEvents.IdleSceneReady += RefreshAll;
    }

    private void LeaveHub()
    {
        GameEvents.AddMoney -= Coins.Add;
        GameEvents.SpendMoney -= Coins.Spend;
        GameEvents.GetMoney -= Coins.GetBalance;
        GameEvents.MoneyDisplayHeld -= Coins.HoldDisplay;

        GameEvents.AddGold -= Diamonds.Add;
        GameEvents.SpendGold -= Diamonds.Spend;
        GameEvents.GetGold -= Diamonds.GetBalance;
        GameEvents.GoldDisplayHeldChanged -= Diamonds.HoldDisplay;

        GameEvents.AddWrenches -= AddWrenches;
        GameEvents.SpendWrenches -= Wrenches.Spend;
        GameEvents.GetWrenches -= Wrenches.GetBalance;
        GameEvents.WrenchDisplayHeld -= Wrenches.HoldDisplay;

        GameEvents.AddUpgradeCurrency -= UpgradeCurrency.Add;
        GameEvents.SpendUpgradeCurrency -= UpgradeCurrency.Spend;
        GameEvents.GetUpgradeCurrency -= UpgradeCurrency.GetBalance;
        GameEvents.UpgradeCurrencyDisplayHeld -= UpgradeCurrency.HoldDisplay;

        GameEvents.IdleSceneReady -= Diamonds.DropForged;
        GameEvents.IdleSceneReady -= RefreshAll;
    }

    /// <summary>Whoever adds less than nothing takes nothing away.</summary>
    private void AddWrenches(double amount) => Wrenches.Add(Math.Max(0, amount));
}
