using Game.UI;

namespace Game.Economy;

/// <summary>Keeps a pill at the balance of a currency.</summary>
public sealed class CurrencyCounter : Component
{
    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    public required RewardType Currency { get; init; }

    public required CurrencyPill Pill { get; init; }

    private Currency Shown => Wallet.Find(Currency) ?? throw new InvalidOperationException($"{Currency} is no currency.");

    protected override void OnEnabled()
    {
        Shown.Changed += Show;
        Show();
    }

    protected override void OnDisabled() => Shown.Changed -= Show;

    private void Show()
    {
        if (!Shown.IsDisplayHeld)
            Pill.Amount.Text = NumberFormatter.Format(Shown.Balance);
    }
}
