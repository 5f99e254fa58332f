using Engine.UI;
using Game.Economy;

namespace Game.Upgrades;

/// <summary>Puts the focus of players with keys on the dearest upgrade that they can pay, so that one press buys it.</summary>
public sealed class ProposedUpgrade : UiComponent
{
    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required UpgradePanel Panel { get; init; }

    protected override void OnEnabled()
    {
        Sales.Changed += Propose;
        Propose();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Propose;
        Ui.Focus.Proposal = null;
    }

    private void Propose() => Ui.Focus.Proposal = Panel.Cards
        .Where(card => Sales.CanPay(card.Type))
        .OrderByDescending(card => Sales.PriceOf(card.Type))
        .FirstOrDefault().Card?.Button;
}
