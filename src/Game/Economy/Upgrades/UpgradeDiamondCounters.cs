using Scriptables;

namespace Game.Economy;

/// <summary>Prices in diamonds rise with every purchase: 1, 2, 3 and so on. After a run, and on a new level, they start again from 1.</summary>
public sealed class ThreeButtonDiamondCounter : INewLevelReset
{
    private readonly int[] bought = new int[Enum.GetValues<ThreeButtonUpgradeType>().Length];

    public event Action? CountChanged;

    public int DiamondCost(ThreeButtonUpgradeType type) => bought[(int)type] + 1;

    public void Increment(ThreeButtonUpgradeType type)
    {
        bought[(int)type]++;
        CountChanged?.Invoke();
    }

    public void ResetAll()
    {
        if (!bought.AsSpan().ContainsAnyExcept(0))
            return;

        Array.Clear(bought);
        CountChanged?.Invoke();
    }

    void INewLevelReset.ResetForNewLevel() => ResetAll();
}

/// <summary>The same for the booster, which has a price of its own.</summary>
public sealed class BoosterUpgradeCounter : INewLevelReset
{
    private int bought;

    public event Action? CountChanged;

    public int DiamondCost => bought + 1;

    public void Increment()
    {
        bought++;
        CountChanged?.Invoke();
    }

    public void Reset()
    {
        if (bought == 0)
            return;

        bought = 0;
        CountChanged?.Invoke();
    }

    void INewLevelReset.ResetForNewLevel() => Reset();
}
