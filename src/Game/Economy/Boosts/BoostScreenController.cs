using Boosters;
using Engine.UI;
using Game.Economy;
using Game.UI;
using UI.Boost;

namespace UI.Screens;

/// <summary>Keeps the list of boosts at what lasts. It closes up when one runs out.</summary>
public sealed class BoostScreenController : Component, IScreenInitializable, IFrameUpdate
{
    private const float RowStep = BoostElementUI.Height + 16;

    /// <summary>Above the first row, with the title.</summary>
    private const float Head = 130;

    private int shownSecond;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    public required UiRect Panel { get; init; }

    public required IReadOnlyList<(BoostType Type, BoostElementUI Row)> Rows { get; init; }

    public required Label Total { get; init; }

    /// <summary>Of a panel with so many rows.</summary>
    public static float HeightFor(int rows) => Head + (rows * RowStep) + 318;

    public void Initialize() => Refresh();

    public void FrameUpdate()
    {
        if ((int)World.Clock.UnscaledTime != shownSecond)
            Refresh();
    }

    private void Refresh()
    {
        shownSecond = (int)World.Clock.UnscaledTime;
        var shown = 0;
        foreach (var (type, row) in Rows)
        {
            row.Object.IsActiveSelf = Boosts.TryGetRemaining(type, out var remaining);
            if (!row.Object.IsActiveSelf)
                continue;

            row.Rect.At(44, Head + (shown++ * RowStep), 812, BoostElementUI.Height);
            row.Show(remaining, Boosts.FactorOf(type));
        }

        Panel.Size = Panel.Size with { Y = HeightFor(shown) };
        Total.Text = GameUtility.FormatMultiplier(Boosts.TotalMutiplier);
    }
}
