namespace UI.Animation.Currency;

/// <summary>
/// What the player already owns while its icons are still on the way. Counters leave it out of the balance, so that the number
/// changes when icons arrive.
/// </summary>
public sealed class IncomingRewards
{
    private readonly List<IncomingReward> underWay = [];

    /// <summary>The amount of a reward has changed. With the flag, because icons have landed.</summary>
    public event Action<RewardType, bool>? Changed;

    public double AmountOf(RewardType type)
    {
        var sum = 0.0;
        foreach (var incoming in underWay)
            sum += incoming.Type == type ? incoming.Amount : 0;

        return sum;
    }

    /// <summary>Lets counters leave an amount out until it has landed or is disposed of.</summary>
    public IncomingReward Announce(RewardType type, double amount)
    {
        var incoming = new IncomingReward(this, type, amount);
        underWay.Add(incoming);
        Changed?.Invoke(type, false);
        return incoming;
    }

    internal void Tell(IncomingReward incoming, bool hasLanded) => Changed?.Invoke(incoming.Type, hasLanded);

    internal void Remove(IncomingReward incoming)
    {
        if (underWay.Remove(incoming))
            Tell(incoming, hasLanded: false);
    }
}

/// <summary>An amount that counters don't show yet. Dispose of it at the end, whatever has happened.</summary>
public sealed class IncomingReward(IncomingRewards all, RewardType type, double amount) : IDisposable
{
    public RewardType Type { get; } = type;

    /// <summary>What has not landed yet.</summary>
    public double Amount { get; private set; } = amount;

    /// <summary>Icons have landed; counters roll on to what is left.</summary>
    public void Land(double left)
    {
        Amount = left;
        all.Tell(this, hasLanded: true);
    }

    public void Dispose() => all.Remove(this);
}
