/*
 * Shows numbers that count up and down without end, each in another format, above a list of what
 * the rewards are called. Build lays out the rolls from a table of functions that each start a
 * tween on a label, then passes the reward types on to AddRewards.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Debug.Gallery;

/// <summary>How numbers roll, and what rewards are called.</summary>
internal static class NumbersPage
{
    private const float Seconds = 4;

    /// <summary>
    /// Each entry only starts its tween. Build adds the easing and the looping, so they are the
    /// same for all.
    /// </summary>
    private static readonly (string Name, Func<Label, Tween> Roll)[] Rolls =
    [
        ("Whole", static label => label.CountUpInt(0, 250, Seconds, "+", " m")),
        ("Roman", static label => label.CountUpInt(1, 20, Seconds, UiUtility.ToRoman)),
        ("With a fraction", static label => label.CountUpFloat(1, 5, Seconds, GameUtility.FormatMultiplier)),
        ("In a format", static label => label.CountUpDouble(0, 12, Seconds, "F2", suffix: " s")),
        ("Price", static label => label.CountUpDouble(0, 2500, Seconds, RoundedNumberFormatter.Format)),
        ("Coins", static label => label.CountUpAbbreviated(0, 2_000_000, Seconds, "+")),
    ];

    public static void Build(UiRect page)
    {
        page.AddTitle("NUMBERS");
        for (var i = 0; i < Rolls.Length; i++)
        {
            // Two columns, filled row by row: entry 3 goes to x = 285 + 510 = 795 and y = 250 +
            // 170 = 420.
            var (x, y) = (285 + (i % 2 * 510), 250 + (i / 2 * 170));
            page.AddText(Rolls[i].Name, Rolls[i].Name, Theme.Text(36)).Rect.Around(x, y, 480, 50);
            var number = page.AddText("Number", "", Theme.Display(84, Theme.Gold));
            number.Rect.Around(x, y + 70, 480, 100);
            Rolls[i].Roll(number).WithEase(Ease.Linear).Forever(LoopKind.BackAndForth);
        }

        // None is no reward, so it gets no line.
        AddRewards(page, [.. Enum.GetValues<RewardType>().Except([RewardType.None])]);
    }

    private static void AddRewards(UiRect page, RewardType[] rewards)
    {
        // Adding one before halving rounds up, so an odd last reward still has a row: 5 rewards
        // need 3 rows and a height of 60 + 210 = 270.
        var panel = page.AddPanel("Rewards").Rect.At(60, 760, 960, 60 + ((rewards.Length + 1) / 2 * 70));
        for (var i = 0; i < rewards.Length; i++)
        {
            var text = panel.AddText("Reward", $"{rewards[i].RewardDisplayName()}: {GameUtility.RewardAmountLabel(rewards[i], 12)}", Theme.Row(36));
            (text.Alignment, text.SmallestSize) = (new Vector2(0, 0.5f), 24);
            text.Rect.At(40 + (i % 2 * 450), 30 + (i / 2 * 70), 440, 60);
        }
    }
}
