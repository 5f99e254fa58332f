/*
 * Checks how a distance is turned into metres and percent, at the finish and on the way.
 */
using Scriptables;

namespace Game.Tests.Core;

public sealed class ReadDistanceTests
{
    [Theory]
    [InlineData(554)]
    [InlineData(780)]
    [InlineData(2320)]
    public void Nobody_reads_the_distance_of_the_finish_before_they_are_there(float finish)
    {
        // Whole metres are cut off, not rounded: at 553.99 of 554 the player reads 553 and 99 %,
        // where rounding would already show 554 and 100 %.
        var settings = new GameSetttingsSO { CountsOnlyWholeMetres = true };
        foreach (var before in new[] { finish - 0.5f, finish - 0.01f })
            Assert.Equal((finish - 1, 99), (settings.ToMetres(before), settings.ToPercent(before / finish)));

        Assert.Equal((finish, 100), (settings.ToMetres(finish), settings.ToPercent(finish / finish)));
    }

    /// <summary>
    /// Without the setting halves go to the even metre, so 12.5 reads 12 and 13.5 reads 14.
    /// </summary>
    [Theory]
    [InlineData(12.5f, 12)]
    [InlineData(13.5f, 14)]
    [InlineData(13.6f, 14)]
    public void Otherwise_the_nearest_metre_is_read(float distance, int metres) =>
        Assert.Equal(metres, new GameSetttingsSO().ToMetres(distance));
}
