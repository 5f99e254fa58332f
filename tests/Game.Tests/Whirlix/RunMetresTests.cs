/*
 * Checks that metres and percent never run ahead of the top: at 553.99 of 554 metres they read 553
 * and 99, at 554 they read 554 and 100.
 */
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class RunMetresTests
{
    [Theory]
    [InlineData(554)]
    [InlineData(780)]
    [InlineData(2320)]
    public void Nobody_reads_the_distance_of_the_finish_before_they_are_there(float finish)
    {
        foreach (var before in new[] { finish - 0.5f, finish - 0.01f })
            Assert.Equal((finish - 1, 99), (RunMetres.Whole(before), RunMetres.Percent(before / finish)));

        Assert.Equal((finish, 100), (RunMetres.Whole(finish), RunMetres.Percent(finish / finish)));
    }
}
