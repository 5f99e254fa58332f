using Engine.UI;
using Game.Economy;
using IAP;

namespace UI.Animation.Currency;

/// <summary>
/// Brings a reward to its counter: first to the player, once and whatever happens to the icons, then to the eye. The end is always told.
/// </summary>
public sealed class CurrencyTransfer(
    CurrencyFlyAnimatorService animator, CurrencyUIRegistry counters, IncomingRewards incoming, RewardFactory rewards, CurrencyWallet wallet)
{
    /// <summary>Ends when the last icon has landed. The player owns the amount when the call returns.</summary>
    /// <exception cref="ArgumentOutOfRangeException">Nobody gives such a reward.</exception>
    public Task PlayAsync(CurrencyFlyRequest request, CancellationToken cancellation)
    {
        Grant(request);
        return ShowAsync(request, cancellation);
    }

    /// <summary>For a request whose icons never set out.</summary>
    public void Skip(CurrencyFlyRequest request)
    {
        Grant(request);
        request.OnComplete.Raise();
    }

    private void Grant(CurrencyFlyRequest request)
    {
        if (!request.AddCurrency)
            return;

        try
        {
            new IAPRewardMap { RewardType = request.Type, Quantity = request.Amount, OverrideAmount = true }.Grant(rewards);
        }
        catch
        {
            // Whoever waits for the icons must not wait for ever.
            request.OnComplete.Raise();
            throw;
        }
    }

    private async Task ShowAsync(CurrencyFlyRequest request, CancellationToken cancellation)
    {
        try
        {
            if (request.Source is { } source && counters.GetTarget(request.Type, request.Screen) is { } target)
                await FlyAsync(request, source, target, cancellation);
            else
                GameLog.Warning($"[CurrencyTransfer] {request.Type} can't be seen to fly on {request.Screen}.");
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, $"[CurrencyTransfer] {request.Type} can't fly.");
        }
        finally
        {
            request.OnComplete.Raise();
        }
    }

    private async Task FlyAsync(CurrencyFlyRequest request, Vector2 source, UiRect target, CancellationToken cancellation)
    {
        var currency = wallet.Find(request.Type);
        currency?.RefreshHeldDisplay();
        // Some of it may have been spent already, and no counter falls below 0.
        var amount = Math.Min(request.Amount, currency?.Balance ?? request.Amount);
        using var reward = incoming.Announce(request.Type, amount);
        var left = request.IconCount;
        await animator.AnimateCurrencyTransfer(request.Type, request.Screen, source, target, request.IconCount, Land, cancellation);

        void Land()
        {
            left--;
            reward.Land(amount * left / request.IconCount);
            request.OnEveryFly.Raise();
        }
    }
}
