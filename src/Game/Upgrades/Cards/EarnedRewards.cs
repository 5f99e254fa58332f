using UI.Animation.Currency;

namespace Game.Upgrades;

/// <summary>Lets what an upgrade has earned shine on its card, and fly on to its counter.</summary>
public sealed class EarnedRewards(UpgradeCard card)
{
    private const float Distance = 130;

    private readonly Dictionary<RewardType, (RewardShine Shine, CurrencyFlyActionHandler Fly)> places = [];

    /// <summary>Draws the light before anybody waits for it.</summary>
    public void Prepare(IEnumerable<RewardType> rewards)
    {
        foreach (var reward in rewards)
            PlaceOf(reward);
    }

    /// <param name="cancellation">Keeps what hasn't set out yet from flying.</param>
    public void Show(IReadOnlyList<RewardType> rewards, CancellationToken cancellation)
    {
        var kinds = rewards.CountBy(static reward => reward).ToList();
        for (var i = 0; i < kinds.Count; i++)
        {
            var (reward, amount) = kinds[i];
            var (shine, fly) = PlaceOf(reward);
            shine.Place((i - ((kinds.Count - 1) / 2f)) * Distance, isLit: i == 0);
            shine.Play();
            fly.EnqueueFly(amount, addCurrency: false, cancellation: cancellation);
        }
    }

    private (RewardShine Shine, CurrencyFlyActionHandler Fly) PlaceOf(RewardType reward)
    {
        if (places.TryGetValue(reward, out var place))
            return place;

        var shine = RewardShine.Add(card.Face, reward == RewardType.Gold ? "diamond" : "wrench", y: 150);
        var fly = card.Object.Add(new CurrencyFlyActionHandler
        {
            CurrencyType = reward,
            ScreenType = ScreenType.Idle,
            Source = shine.Middle,
            CurrencyAmount = 1,
        });
        return places[reward] = (shine, fly);
    }
}
