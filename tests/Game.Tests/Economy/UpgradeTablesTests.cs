/*
 * Checks the pure functions that turn upgrade rows into prices, power and income. A row holds from
 * its level until the next one starts, and the tests trace values across that change.
 */
using Game.Economy;
using GameData;

namespace Game.Tests.Economy;

public sealed class UpgradeTablesTests
{
    /// <summary>
    /// The arguments are start level, first cost, power and growth factor.
    /// </summary>
    private static readonly LauncherSettings[] Launcher = [new(1, 100, 10, 1.15f), new(5, 0, 15, 1.2f)];

    /// <summary>
    /// Rounding happens at each step: 182 × 1.2 = 218.4 gives 218, where compounding without it
    /// would reach 219. From level 5 on the second row's 1.2 applies; its cost of 0 does not reset
    /// the price.
    /// </summary>
    [Fact]
    public void Prices_compound_and_are_whole_at_every_level() =>
        Assert.Equal(
            [0, 100, 115, 132, 152, 182, 218, 262],
            Enumerable.Range(0, 8).Select(level => UpgradeTables.CostAtLevel(Launcher, level)));

    /// <summary>
    /// 128 × 12 = 1536 becomes 1540, three leading digits, but a factor of 1 leaves 1234 whole.
    /// </summary>
    [Theory]
    [InlineData(22, 12, 264)]
    [InlineData(128, 12, 1540)]
    [InlineData(22, 1500, 33_000)]
    [InlineData(1234, 1, 1234)]
    public void A_price_that_has_grown_has_no_digit_that_players_cannot_read(double cost, double factor, double expected) =>
        Assert.Equal(expected, UpgradeTables.Grown(cost, factor));

    /// <summary>
    /// Level 9 has reached both rows, 10 + 15 = 25; level 0 has reached none.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(4, 10)]
    [InlineData(9, 25)]
    public void Power_adds_up_over_the_rows_reached(int level, float power) =>
        Assert.Equal(power, UpgradeTables.PowerAtLevel(Launcher, level));

    [Fact]
    public void A_row_that_multiplies_by_zero_makes_all_later_levels_free()
    {
        LauncherSettings[] rows = [new(1, 100, 0, 2), new(3, 0, 0, 0)];

        // 100 × 2 = 200, then 200 × 0 = 0, and the price cannot rise from there.
        Assert.Equal([200, 0, 0], new[] { 2, 3, 4 }.Select(level => UpgradeTables.CostAtLevel(rows, level)));
    }

    [Fact]
    public void Without_an_income_in_the_table_the_curve_of_the_level_counts()
    {
        var stats = new Kestrun.Whirlix.WhirlixStatsSO();

        Assert.Equal(1.5f, IncomeFormulas.IncomeMultiplier([new(1, 10, 1, 1.5f)], stats, 5));
        // The zero in the row hands over to the stats. With neither rows nor stats the multiplier
        // is a neutral 1.
        Assert.Equal(1.5f, IncomeFormulas.IncomeMultiplier([new(1, 10, 1, 0)], stats, 5));
        Assert.Equal(1, IncomeFormulas.IncomeMultiplier([], null, 5));
    }
}
