/*
 * Hammers FreeSpace with 5000 random takes and returns from a fixed seed, keeping its own list of
 * taken stretches to check the answers against.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class FreeSpaceTests
{
    [Fact]
    public void Stretches_never_overlap_and_all_of_it_comes_back()
    {
        var (space, random) = (new FreeSpace(), new Random(1));
        space.Grow(500);
        space.Grow(1000);
        var taken = new List<(int Start, int Length)>();
        for (var i = 0; i < 5000; i++)
        {
            var length = random.Next(1, 60);
            // Take answers null when no gap is long enough. The test then gives a random stretch
            // back, just as it does when the coin says so.
            if (random.Next(2) == 0 && space.Take(length) is { } start)
            {
                Assert.DoesNotContain(taken, other => start < other.Start + other.Length && other.Start < start + length);
                Assert.InRange(start, 0, 1000 - length);
                taken.Add((start, length));
            }
            else if (taken.Count > 0)
            {
                var index = random.Next(taken.Count);
                space.GiveBack(taken[index].Start, taken[index].Length);
                taken.RemoveAt(index);
            }
        }

        taken.ForEach(stretch => space.GiveBack(stretch.Start, stretch.Length));
        // Only one unbroken gap from 0 to 1000 can answer this, so returned neighbours must have
        // merged.
        Assert.Equal(0, space.Take(1000));
    }
}
