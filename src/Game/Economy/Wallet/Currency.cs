using QuarletSDK.ParameterSystem;

namespace Game.Economy;

/// <summary>One of the player's balances. <see cref="Spend"/> takes what it is told to; whoever sells something lets the player pay.</summary>
public sealed class Currency
{
    private readonly GenericParameter<double> saved;
    private readonly Action save;
    private readonly double most;
    private double? held;

    /// <param name="saved">The game's named value that holds the balance.</param>
    /// <param name="save">Keeps it, with all that is saved beside it.</param>
    /// <param name="most">Whoever earns more keeps this much. Saved data with more were changed by somebody, and the player starts from 0.</param>
    public Currency(GenericParameter<double> saved, Action save, double most = double.PositiveInfinity)
    {
        (this.saved, this.save, this.most) = (saved, save, most);
        saved.Changed += () => Changed.Raise();
    }

    /// <summary>After every change, also when another level brings its own balance, and when the display is free again.</summary>
    public event Action? Changed;

    /// <summary>With the amount, while what was bought is saved together with its price.</summary>
    public event Action<double>? Spent;

    public double Balance => saved.Value;

    /// <summary>What counters show: the balance, or while the display is held, what it was then.</summary>
    public double DisplayedBalance => held ?? Balance;

    public bool IsDisplayHeld => held is not null;

    public void Add(double amount)
    {
        // Fractions add up to 421.99999999999994, which counters show as 422. Then a price of 422 has to be within reach.
        saved.Value = Math.Min(Math.Round(saved.Value + amount, 6), most);
        save();
    }

    public void Spend(double amount)
    {
        Add(-amount);
        Spent.Raise(amount);
    }

    public bool CanPay(double price) => Balance >= price;

    /// <summary>Takes the price and gives the goods, or does neither. Both reach the disk together, so nobody keeps one without the other.</summary>
    /// <param name="give">Saves what it changes, unless that is saved beside this currency anyway.</param>
    public bool TryPay(double price, Action give)
    {
        if (!CanPay(price))
            return false;

        using (SaveStore.ChangeTogether())
        {
            give();
            Spend(price);
        }

        SaveStore.WriteNow();
        return true;
    }

    /// <summary>After it was loaded: nobody can have earned more than the most.</summary>
    public void DropForged()
    {
        if (Balance <= most)
            return;

        saved.Value = 0;
        save();
    }

    public void HoldDisplay(bool isHeld)
    {
        held = isHeld ? DisplayedBalance : null;
        Changed.Raise();
    }

    /// <summary>Lets a held display show the balance of now, and hold that.</summary>
    public void RefreshHeldDisplay()
    {
        if (held is null)
            return;

        held = Balance;
        Changed.Raise();
    }

    internal double GetBalance() => Balance;
}
