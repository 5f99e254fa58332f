using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>What the player owns, at the top of the screen.</summary>
public sealed class Balances
{
    private const float GemsWidth = 252;

    /// <summary>Ends before the bar of the run's progress.</summary>
    private const float StackedGemsWidth = 208;

    public Balances(UiRect screen)
    {
        Coins = CurrencyPill.Add(screen, "coin", "0");
        Coins.Rect.At(Theme.Margin, 52, 270, CurrencyPill.Height);
        Gems = CurrencyPill.Add(screen, "diamond", "0", hasMore: true);
        IsStacked = false;
    }

    public CurrencyPill Coins { get; }

    public CurrencyPill Gems { get; }

    /// <summary>One below the other they leave the middle to the distance of a run.</summary>
    public bool IsStacked
    {
        set
        {
            var (x, y, width) = value ? (Theme.Margin, 150, StackedGemsWidth) : (348, 52, GemsWidth);
            Gems.Rect.At(x, y, width, CurrencyPill.Height);
            Gems.FitAmount();
        }
    }
}
