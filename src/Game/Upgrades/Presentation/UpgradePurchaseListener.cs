/*
 * Passes the events of UpgradeSales on to the sequencer from construction until Dispose: Upgrading
 * announces a step, Upgraded plays it, and Hurried speeds up the milestone on show.
 */
using Game.Economy;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Has every upgrade shown that the player gets.</summary>
public sealed class UpgradePurchaseListener : IDisposable
{
    private readonly UpgradeSales sales;
    private readonly UpgradePresentationSequencer sequencer;

    public UpgradePurchaseListener(UpgradeSales sales, UpgradePresentationSequencer sequencer)
    {
        (this.sales, this.sequencer) = (sales, sequencer);
        sales.Upgrading += Prepare;
        sales.Upgraded += Show;
        sales.Hurried += sequencer.Hurry;
    }

    public void Dispose()
    {
        sales.Upgrading -= Prepare;
        sales.Upgraded -= Show;
        sales.Hurried -= sequencer.Hurry;
    }

    /// <summary>
    /// The mark lasts only until the end of the frame unless Upgraded follows within it and a
    /// milestone starts playing.
    /// </summary>
    private void Prepare(UpgradeStep step) => sequencer.TryMarkMilestoneBusy(step.Type, step.OldLevel, step.NewLevel);

    private void Show(UpgradeStep step) => sequencer.PlayUpgrade(step.Type, step.OldLevel, step.NewLevel);
}
