/*
 * Keeps two separate totals, whole diamonds and fractional coins, which pickups add to until a
 * reset sets both back to 0.
 */
namespace Kestrun.Whirlix;

/// <summary>Diamonds picked up during the run, and coins beside them.</summary>
public interface IRunDiamondCounter
{
    int Count { get; }

    double Coins { get; }

    void Add(int amount);

    void AddCoins(double amount);

    void Reset();
}

/// <inheritdoc cref="IRunDiamondCounter"/>
public sealed class RunDiamondCounter : IRunDiamondCounter
{
    public int Count { get; private set; }

    public double Coins { get; private set; }

    /// <summary>
    /// A negative amount counts as 0: after 5, Add(-3) leaves 5.
    /// </summary>
    public void Add(int amount) => Count += Math.Max(amount, 0);

    /// <summary>
    /// Fractions stay in the sum, unrounded.
    /// </summary>
    public void AddCoins(double amount) => Coins += Math.Max(amount, 0);

    public void Reset() => (Count, Coins) = (0, 0);
}
