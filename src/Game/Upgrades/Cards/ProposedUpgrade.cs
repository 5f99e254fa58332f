using Engine.UI;
using Game.Economy;

namespace Game.Upgrades;

/// <summary>
/// Puts the focus of players with keys on the upgrade that brings them farthest for what they have, so that one press buys it: the dearer of
/// launcher and whirlix, then income. While they can pay none, arrows begin at the cards all the same.
/// </summary>
public sealed class ProposedUpgrade : UiComponent
{
    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required UpgradePanel Panel { get; init; }

    protected override void OnEnabled()
    {
        Sales.Changed += Propose;
        Sales.Upgraded += Keep;
        Propose();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Propose;
        Sales.Upgraded -= Keep;
        Ui.Focus.Proposal = null;
    }

    private void Propose() => Ui.Focus.Proposal = Panel.Cards
        .OrderByDescending(card => Sales.CanPay(card.Type))
        .ThenBy(static card => card.Type == ThreeButtonUpgradeType.INCOME)
        .ThenByDescending(card => Sales.PriceOf(card.Type))
        .First().Card.Button;

    /// <summary>
    /// The focus stays on the card also when that was bought through the guide, which lies over the others, or for diamonds, whose price goes
    /// with the last upgrade.
    /// </summary>
    private void Keep(UpgradeStep step)
    {
        if (Ui.Focus.IsWorldCovered || Sales.IsComplete(step.Type))
            Ui.Focus.LeadBesideWorld(Panel.Cards.First(card => card.Type == step.Type).Card.Button);
    }
}
