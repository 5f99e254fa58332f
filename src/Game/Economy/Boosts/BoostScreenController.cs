/*
 * Lays out the boost popup and does so again whenever the unscaled clock reaches a new whole
 * second. Refresh asks BoostManager and the triple coin service what is left, stacks the rows that
 * last, puts the sum below them and fits the panel's height. BoostScreenTemplate supplies the
 * parts; the two services are injected and must be set before Initialize.
 */
using Boosters;
using Engine.UI;
using Game.Economy;
using Game.UI;
using UI.Boost;

namespace UI.Screens;

/// <summary>Keeps the list of boosts at what lasts. It closes up when one runs out.</summary>
public sealed class BoostScreenController : Component, IScreenInitializable, IFrameUpdate
{
    private const float Left = 44;
    private const float Width = 812;

    /// <summary>Above the first row, with the title.</summary>
    private const float Head = 130;

    private const float SumHeight = 210;
    private const float Gap = 32;
    private const float RowGap = 16;

    private int shownSecond;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    [Inject]
    public IAutoCoinX3Service TripleCoins { get; set; } = null!;

    public required UiRect Panel { get; init; }

    public required IReadOnlyList<(BoostType Type, BoostElementUI Row)> Rows { get; init; }

    public required BoostElementUI TripleCoinsRow { get; init; }

    /// <summary>Holds the <see cref="Total"/>.</summary>
    public required UiRect Sum { get; init; }

    public required Label Total { get; init; }

    public void Initialize() => Refresh();

    public void FrameUpdate()
    {
        if ((int)World.Clock.UnscaledTime != shownSecond)
            Refresh();
    }

    private void Refresh()
    {
        shownSecond = (int)World.Clock.UnscaledTime;
        // Place moves y on, so the order of the calls is the order on the screen. With one row y
        // goes from 130 to 284, the sum lands at 300, y ends at 300 + 210 + 32 = 542, and the
        // panel gets 558.
        var y = Head;
        foreach (var (type, row) in Rows)
        {
            // The result isn't needed, as ShowRow makes the same test on remaining.
            Boosts.TryGetRemaining(type, out var remaining);
            // FactorOf is asked for hidden rows too and throws for a type without a case, so each
            // listed type needs one.
            ShowRow(row, remaining, Boosts.FactorOf(type));
        }

        ShowRow(TripleCoinsRow, TripleCoins.RemainingTime, AutoCoinX3Service.Factor);
        y += RowGap;
        Place(Sum, SumHeight, Gap);
        Total.Text = GameUtility.FormatMultiplier(Boosts.CoinFactor);
        Panel.Size = Panel.Size with { Y = y + (Gap / 2) };

        void ShowRow(BoostElementUI row, TimeSpan remaining, float factor)
        {
            row.Object.IsActiveSelf = remaining > TimeSpan.Zero;
            // Returns before Place, so a hidden row takes no room.
            if (!row.Object.IsActiveSelf)
                return;

            Place(row.Rect, BoostElementUI.Height, RowGap);
            row.Show(remaining, factor);
        }

        void Place(UiRect part, float height, float gap)
        {
            part.At(Left, y, Width, height);
            y += height + gap;
        }
    }
}
