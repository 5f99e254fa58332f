/*
 * Writes coins, gems, best distance and level into the labels of the idle screen. Initialize
 * writes all four, and runs again whenever the idle scene is ready. In between, an event for each
 * of the first three rewrites just its own label, and each handler fetches the current value
 * itself.
 */
using Game.Templates;
using Game.UI;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace UI.Screens;

/// <summary>Keeps the balances and the level on the idle screen up to date.</summary>
public sealed class IdleScreenCounters : Component, IScreenInitializable
{
    [Inject]
    public ISpinnerFunnelService Funnel { get; set; } = null!;

    public required IdleHud Hud { get; init; }

    public required LocalizedLabel Level { get; init; }

    public required LocalizedLabel Best { get; init; }

    [Inject("MaxDistanceReached")]
    public GenericParameter<int> BestDistance { get; set; } = null!;

    public void Initialize()
    {
        ShowMoney();
        ShowGold();
        ShowBest();
        // No event here reports a new level, so it is renewed only when Initialize runs.
        Level.SetValue("Level", Funnel.GetCurrentFunnelLevel().ToString(CultureInfo.CurrentCulture));
    }

    protected override void OnEnabled()
    {
        GameEvents.MoneyChanged += ShowMoney;
        GameEvents.GoldChanged += ShowGold;
        BestDistance.Changed += ShowBest;
        GameEvents.IdleSceneReady += Initialize;
    }

    /// <summary>
    /// Mirrors OnEnabled line by line. GameEvents is static, so a handler left behind would keep
    /// this component alive and writing to its labels.
    /// </summary>
    protected override void OnDisabled()
    {
        GameEvents.MoneyChanged -= ShowMoney;
        GameEvents.GoldChanged -= ShowGold;
        BestDistance.Changed -= ShowBest;
        GameEvents.IdleSceneReady -= Initialize;
    }

    private void ShowBest() => Best.SetValue("Distance", BestDistance.Value.ToString(CultureInfo.CurrentCulture));

    /// <summary>
    /// While nobody provides a balance, 0 is shown.
    /// </summary>
    private void ShowMoney() => Hud.Coins.Amount.Text = NumberFormatter.Format(GameEvents.GetMoney?.Invoke() ?? 0);

    private void ShowGold() => Hud.Gems.Amount.Text = NumberFormatter.Format(GameEvents.GetGold?.Invoke() ?? 0);
}
