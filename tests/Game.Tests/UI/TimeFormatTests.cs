/*
 * Pins the short texts for durations, clock times, multipliers and reward amounts. The constructor
 * installs the English texts from the content folder before each case, since the static helpers
 * take their words from there.
 */
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Game.Core;
using Game.UI;
using Localization;

namespace Game.Tests.UI;

public sealed class TimeFormatTests
{
    public TimeFormatTests() => LocalizationHelpers.Use(new Texts(new ContentIndex(ContentIndex.FindFolder()), new PreferenceStore(), "en"));

    /// <summary>
    /// The short form keeps two units at most and leaves out those that are zero: 49 hours and 5
    /// minutes become "2d 1h". The clock has no days, so its hours run on past 24.
    /// </summary>
    [Theory]
    [InlineData(0.5, "", "00:00")]
    [InlineData(3599, "59min 59s", "59:59")]
    [InlineData((3 * 3600) + 20, "3h 20s", "03:00:20")]
    [InlineData((49 * 3600) + 300, "2d 1h", "49:05:00")]
    public void Times_are_short_or_a_clock(double seconds, string brief, string clock)
    {
        var span = TimeSpan.FromSeconds(seconds);
        Assert.Equal((brief, clock), (GameUtility.FormatDurationShort(span), GameUtility.FormatClock(span)));
    }

    [Theory]
    [InlineData(2.04f, "x2")]
    [InlineData(1.5f, "x1.5")]
    public void Multipliers_have_no_needless_digits(float value, string expected) => Assert.Equal(expected, GameUtility.FormatMultiplier(value));

    /// <summary>
    /// The amount of a timer is in minutes, so 90 gives "1h 30min". A single chest shows its
    /// rarity, several show their number.
    /// </summary>
    [Theory]
    [InlineData(RewardType.Money, 1234, "1.23K")]
    [InlineData(RewardType.X2Timer, 90, "1h 30min")]
    [InlineData(RewardType.Energy, 3, "3")]
    [InlineData(RewardType.ChestRare, 1, "RARE")]
    [InlineData(RewardType.ChestMythic, 3, "OPEN X3")]
    public void A_reward_tells_its_amount_in_its_own_way(RewardType reward, double amount, string expected) =>
        Assert.Equal(expected, GameUtility.RewardAmountLabel(reward, amount));
}
