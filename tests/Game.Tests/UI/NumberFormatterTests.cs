/*
 * Pins how amounts are written: cut off after three digits instead of rounded, with a new suffix
 * for each factor of 1000.
 */
using Game.UI;

namespace Game.Tests.UI;

// The formatter keeps its last text for the main thread.
public sealed class NumberFormatterTests
{
    /// <summary>
    /// Pairs of letters begin with aa at 1e18, so 1e93, 25 steps of 1000 later, is az and 1e96
    /// turns to ba.
    /// </summary>
    [Theory]
    [InlineData(double.NaN, "0")]
    [InlineData(-5, "0")]
    [InlineData(999.99, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1234, "1.23K")]
    [InlineData(2300, "2.3K")]
    [InlineData(99_999, "99.9K")]
    [InlineData(123_456, "123K")]
    [InlineData(2.5e9, "2.5B")]
    [InlineData(1e15, "1Q")]
    [InlineData(1e18, "1aa")]
    [InlineData(1e93, "1az")]
    [InlineData(1e96, "1ba")]
    public void Amounts_have_three_digits_and_never_round_up(double value, string expected) =>
        Assert.Equal(expected, NumberFormatter.Format(value));
}
