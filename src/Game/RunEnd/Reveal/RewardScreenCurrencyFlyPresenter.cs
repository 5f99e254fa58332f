using Engine.UI;
using UI.Animation.Currency;

namespace UI.Screens.Rewards;

/// <summary>Lets a reward fly to its counter. The player owns it already, so nothing that goes wrong here holds up the way on.</summary>
public sealed class RewardScreenCurrencyFlyPresenter(CurrencyFlyActionHandler handler)
{
    private const double MostIcons = 10;
    private const double LongestSeconds = 8;

    /// <summary>Lets the counter stand still, from before the reward is booked until it has flown there.</summary>
    public void BeginFlyActive() => HeldDisplays.Hold(handler.CurrencyType, isHeld: true);

    /// <summary>For those who leave before it flies; otherwise the counter is free again by itself.</summary>
    public void EndFlyActive() => HeldDisplays.Hold(handler.CurrencyType, isHeld: false);

    /// <summary>The whole reward, with what an advert has added.</summary>
    public Task PlayTotalFly(RewardX3State reward, UiRect source, CancellationToken cancellation) =>
        PlayFly(reward.TotalAmount, source, cancellation);

    /// <summary>Ends when all have landed.</summary>
    public async Task PlayFly(double amount, UiRect source, CancellationToken cancellation)
    {
        try
        {
            await PlayVisualFly(amount, source, cancellation);
        }
        finally
        {
            EndFlyActive();
        }
    }

    private static void Warn(string message) => GameLog.Warning($"[RewardScreenCurrencyFlyPresenter] {message}");

    private async Task PlayVisualFly(double amount, UiRect source, CancellationToken cancellation)
    {
        if (amount <= 0)
        {
            Warn($"{handler.CurrencyType} fly amount is zero; skipping animation.");
            return;
        }

        if (!handler.CanFly)
        {
            Warn($"Registry missing {handler.CurrencyType}/{handler.ScreenType}; skipping animation.");
            return;
        }

        var icons = (int)Math.Clamp(amount, 1, MostIcons);
        var fly = handler.PlayCurrencyFlyAsync(
            handler.CurrencyType, amount, new Vector3(source.WorldCenter, 0), addCurrency: false, icons, cancellation);
        fly.Forget("The fly of a reward");
        await Task.WhenAny(fly, handler.World.Tasks.Delay(LongestSeconds, ClockKind.Unscaled, cancellation));
        if (!fly.IsCompleted && !cancellation.IsCancellationRequested)
            Warn($"{handler.CurrencyType} fly timed out; continuing without waiting.");
    }
}
