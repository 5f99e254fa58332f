using Engine.UI;
using UI.Animation.Currency;

namespace UI.Screens.Rewards;

/// <summary>Lets a reward fly to its counter. The player owns it already, so nothing that goes wrong here holds up the way on.</summary>
public sealed class RewardScreenCurrencyFlyPresenter(CurrencyFlyActionHandler handler)
{
    private const double MostIcons = 10;
    private const double LongestSeconds = 8;

    /// <summary>Ends when all have landed.</summary>
    public async Task PlayFly(double amount, UiRect source, CancellationToken cancellation)
    {
        if (amount <= 0 || !handler.CanFly)
            return;

        var icons = (int)Math.Clamp(amount, 1, MostIcons);
        var fly = handler.PlayCurrencyFlyAsync(
            handler.CurrencyType, amount, new Vector3(source.WorldCenter, 0), addCurrency: false, icons, cancellation);
        fly.Forget("The fly of a reward");
        await Task.WhenAny(fly, handler.World.Tasks.Delay(LongestSeconds, ClockKind.Unscaled, cancellation));
    }
}
