/*
 * Writes the power rating into the Label on its own object when enabled and again at PowerChanged
 * or ReloadLevelData. While disabled it hears neither, so OnEnabled has to refresh the number
 * itself.
 */
using Engine.UI;
using Game.Economy;

namespace Game.Idle;

/// <summary>Shows how far everything is upgraded, as one number.</summary>
public sealed class PowerIndicator : Component
{
    [Inject]
    public ILevelSettingsProvider Upgrades { get; set; } = null!;

    protected override void OnEnabled()
    {
        GameEvents.PowerChanged += Show;
        GameEvents.ReloadLevelData += Show;
        Show();
    }

    protected override void OnDisabled()
    {
        GameEvents.PowerChanged -= Show;
        GameEvents.ReloadLevelData -= Show;
    }

    private void Show() => Object.Require<Label>().Text = Upgrades.GetPowerRating().ToString(CultureInfo.CurrentCulture);
}
