using Game.Idle;
using Game.UI;
using Scriptables;

namespace UI.Screens;

/// <summary>Keeps the balances and the level on the idle screen up to date.</summary>
public sealed class IdleScreenCounters : Component, IScreenInitializable
{
    [Inject]
    public ISpinnerFunnelService Funnel { get; set; } = null!;

    public required IdleHud Hud { get; init; }

    public required LocalizedLabel Level { get; init; }

    public void Initialize()
    {
        ShowMoney();
        ShowGold();
        Level.SetValue("Level", Funnel.GetCurrentFunnelLevel().ToString(CultureInfo.CurrentCulture));
    }

    protected override void OnEnabled()
    {
        GameEvents.MoneyChanged += ShowMoney;
        GameEvents.GoldChanged += ShowGold;
        GameEvents.IdleSceneReady += Initialize;
    }

    protected override void OnDisabled()
    {
        GameEvents.MoneyChanged -= ShowMoney;
        GameEvents.GoldChanged -= ShowGold;
        GameEvents.IdleSceneReady -= Initialize;
    }

    private void ShowMoney() => Hud.Balances.Coins.Amount.Text = NumberFormatter.Format(GameEvents.GetMoney?.Invoke() ?? 0);

    private void ShowGold() => Hud.Balances.Gems.Amount.Text = NumberFormatter.Format(GameEvents.GetGold?.Invoke() ?? 0);
}
