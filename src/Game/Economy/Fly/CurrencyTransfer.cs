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
        // Until the icons set out: from then on counters leave out what still flies. Whoever holds them already goes on with that.
        var holds = request.AddCurrency && wallet.Find(request.Type) is not { IsDisplayHeld: true };
        if (holds)
            HeldDisplays.Hold(request.Type, isHeld: true);

        try
        {
            Grant(request);
            return ShowAsync(request, cancellation);
        }
        finally
        {
            if (holds)
                HeldDisplays.Hold(request.Type, isHeld: false);
        }
    }

    /// <summary>Gives the player an amount that nobody sees coming.</summary>
    /// <exception cref="ArgumentOutOfRangeException">Nobody gives such a reward.</exception>
    public void CreditWithoutFly(RewardType type, double amount) =>
        new IAPRewardMap { RewardType = type, Quantity = amount, OverrideAmount = true }.Grant(rewards);

    /// <summary>For a request whose icons never set out.</summary>
    public void Skip(CurrencyFlyRequest request)
    {
        Grant(request);
        End(request);
    }

    private static void End(CurrencyFlyRequest request)
    {
        request.OnComplete.Raise();
        GameEvents.CurrencyFlyFinished.Raise(request.Type);
    }

    private void Grant(CurrencyFlyRequest request)
    {
        if (!request.AddCurrency)
            return;

        try
        {
            CreditWithoutFly(request.Type, request.Amount);
        }
        catch
        {
            // Whoever waits for the icons must not wait for ever.
            End(request);
            throw;
        }
    }

    private async Task ShowAsync(CurrencyFlyRequest request, CancellationToken cancellation)
    {
        try
        {
            if (request.Source is not { } source)
                GameLog.Warning("[CurrencyFlyActionHandler] Source RectTransform is not assigned.");
            else if (counters.GetTarget(request.Type, request.Screen) is not { } target)
                GameLog.Warning($"[CurrencyFlyActionHandler] Extreme state !!. {request.Type} has no counter on {request.Screen}.");
            else
                await FlyAsync(request, source, target, cancellation);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, $"[CurrencyTransfer] {request.Type} can't fly.");
        }
        finally
        {
            End(request);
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
