using Boosters;
using Engine.UI;
using Game.Economy;
using IAP;
using Managers.Ads;
using QL.Haptic;
using QL.Sound;

namespace UI.Animation.Currency;

/// <summary>
/// Stands beside a button or a reward and lets icons fly from there to the counter of a screen. Where that has none, the player
/// gets the reward all the same. Icons end with the component.
/// </summary>
public sealed class CurrencyFlyActionHandler : Component
{
    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    [Inject]
    public CurrencyTransfer Transfer { get; set; } = null!;

    [Inject]
    public CurrencyFlyQueueManager Queue { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyFlySettings Settings { get; set; } = null!;

    public RewardType CurrencyType { get; set; }

    /// <inheritdoc cref="IAPRewardMap.BoostType"/>
    public BoostType BoostType { get; set; }

    /// <summary>The screen whose counter the icons fly to.</summary>
    public ScreenType ScreenType { get; set; }

    public UiRect? Source { get; set; }

    /// <summary>How many icons fly, whatever the amount. Null for as many as usual.</summary>
    public int? CurrencyAmount { get; set; }

    /// <summary>Whether the screen has a counter for the currency.</summary>
    public bool CanFly => Counters.IsReady(CurrencyType, ScreenType);

    /// <summary>Lets the player hear and see what is theirs: an icon for each of a few, or where no counter waits, one large picture.</summary>
    /// <param name="amount">What the player has got.</param>
    /// <param name="mostIcons">Where fewer shall fly than the settings allow.</param>
    public void Celebrate(double amount, int mostIcons = CurrencyFlyRequest.MostIcons)
    {
        HapticService.PlayPreset(HapticPresetId.RewardReceivedMedium);
        SoundService.Play(RewardTimes.Ends(CurrencyType) ? SoundPresetId.TimedBoostStart : SoundPresetId.PowerUp);
        CurrencyAmount = (int)Math.Clamp(amount, 1, Math.Min(Settings.CurrencyAmount, mostIcons));
        if (amount <= 0)
            return;

        if (CanFly)
        {
            RequestFly(amount, addCurrency: false);
            return;
        }

        var reward = new IAPRewardMap { RewardType = CurrencyType, BoostType = BoostType, Quantity = amount };
        ArrivingReward.Show(World, reward, Source.OrNull()?.WorldCenter, goal: FindMultiplied());
    }

    /// <summary>Shows an advert and celebrates its reward afterwards. Counters don't change behind the advert.</summary>
    /// <param name="give">Gives the reward, saves it, and tells how much it was; see <see cref="AdService.ShowRewarded"/>.</param>
    public async Task CelebrateAdvert(Advert advert, string place, Func<double> give)
    {
        var isOver = false;
        IncomingReward? unseen = null;
        await AdService.ShowRewarded(advert, place, Earn);
        isOver = true;
        if (unseen is null)
            return;

        unseen.Dispose();
        Celebrate(unseen.Amount);

        void Earn()
        {
            var amount = give();
            // Some networks tell of the reward long after the advert.
            if (isOver)
                Celebrate(amount);
            else
                unseen = Incoming.Announce(CurrencyType, amount);
        }
    }

    /// <param name="addCurrency">Gives the player the amount, before this call returns. Otherwise it's theirs already.</param>
    /// <param name="onComplete">Called once, when all have landed or can't be shown.</param>
    /// <param name="onEveryFly">Called for each icon that arrives.</param>
    public void RequestFly(double amount, bool addCurrency, Action? onComplete = null, Action? onEveryFly = null) =>
        Transfer.PlayAsync(Tell(Request(amount, addCurrency, onComplete, onEveryFly)), DestroyToken).Forget("A currency fly");

    /// <summary>The same in its turn: after all that were enqueued before, a condition and a pause.</summary>
    /// <param name="cancellation">Skips the fly, not the reward.</param>
    public void EnqueueFly(
        double amount,
        bool addCurrency,
        Func<bool>? waitUntil = null,
        TimeSpan delay = default,
        Action? onComplete = null,
        Action? onEveryFly = null,
        CancellationToken cancellation = default) =>
        Queue.Enqueue(Tell(Request(amount, addCurrency, onComplete, onEveryFly)), waitUntil, delay, cancellation);

    /// <summary>Icons from any place, for callers that wait until they have landed.</summary>
    /// <param name="source">On the interface canvas, like <see cref="UiRect.WorldCenter"/>.</param>
    public async Task PlayCurrencyFlyAsync(
        RewardType type, double amount, Vector3 source, bool addCurrency, int particleCount, CancellationToken cancellation)
    {
        var request = new CurrencyFlyRequest
        {
            Type = type,
            Amount = amount,
            Screen = ScreenType,
            Source = source.AsVector2(),
            IconCount = Math.Max(particleCount, 1),
            AddCurrency = addCurrency,
        };
        using var either = CancellationTokenSource.CreateLinkedTokenSource(cancellation, DestroyToken);
        await Transfer.PlayAsync(Tell(request), either.Token);
    }

    /// <inheritdoc cref="CurrencyTransfer.CreditWithoutFly"/>
    public void CreditWithoutFly(double amount) => Transfer.CreditWithoutFly(CurrencyType, amount);

    private static CurrencyFlyRequest Tell(CurrencyFlyRequest request)
    {
        GameEvents.CurrencyFlyRequested.Raise(request.Type, request.Amount);
        return request;
    }

    /// <summary>The counter of the coins that a boost multiplies.</summary>
    private UiRect? FindMultiplied() => RewardTimes.Ends(CurrencyType) ? Counters.GetTarget(RewardType.Money, ScreenType) : null;

    private CurrencyFlyRequest Request(double amount, bool addCurrency, Action? onComplete, Action? onEveryFly) => new()
    {
        Type = CurrencyType,
        Amount = amount,
        Screen = ScreenType,
        Source = Source.OrNull()?.WorldCenter,
        IconCount = CurrencyAmount ?? Settings.CurrencyAmount,
        AddCurrency = addCurrency,
        OnComplete = onComplete,
        OnEveryFly = onEveryFly,
    };
}
