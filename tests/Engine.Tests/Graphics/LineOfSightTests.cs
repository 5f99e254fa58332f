/*
 * Checks how far LineOfSight fades things between an eye and its subject. The shared Sight looks
 * from (0, 4, -6) to (0, 1, 0), and the tests hand OpacityOf boxes around that line. An opacity of
 * 1 leaves a thing whole, a low one fades all of it, and WhereItCovers marks a thing that fades
 * only in part.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class LineOfSightTests
{
    /// <summary>From 6 m behind and 3 m above.</summary>
    private static readonly LineOfSight Sight = new(new Vector3(0, 4, -6), new Vector3(0, 1, 0), Room: 2, Reach: 1.1f, Radius: 1.7f);

    /// <summary>
    /// The line passes y = 2.5 at z = -3. The boxes that stay whole stand beside it, beyond the
    /// subject, behind the eye, low under the line, or just below the subject's point.
    /// </summary>
    [Theory]
    [InlineData(0, 2, -3, 3, false)]
    [InlineData(1, 2.5f, -5, 3, false)]
    [InlineData(5, 2, -3, 3, true)]
    [InlineData(0, 2, 4, 3, true)]
    [InlineData(0, 2, -11, 3, true)]
    [InlineData(0, 0.5f, -3, 0.6f, true)]
    [InlineData(0, 0, 0, 1.9f, true)]
    public void Only_what_stands_before_the_subject_fades(float x, float y, float z, float size, bool staysWhole)
    {
        var opacity = Sight.OpacityOf(Bounds.FromCenter(new Vector3(x, y, z), new Vector3(size)));

        // For a thing that stays whole both limits are 1, so even slight fading fails.
        Assert.InRange(opacity, staysWhole ? 1 : 0, staysWhole ? 1 : 0.5f);
    }

    [Theory]
    [InlineData(3, 32, LineOfSight.WhereItCovers)] // a rail over the subject
    [InlineData(3, 6, LineOfSight.WhereItCovers)] // a piece of it
    [InlineData(-2, 32, 1)] // the rail that the subject rides on
    [InlineData(12, 32, 1)]
    public void Of_large_things_and_those_that_are_driven_on_only_a_part_fades(float y, float length, float opacity)
    {
        var rail = Bounds.FromCenter(new Vector3(0, y, -3), new Vector3(1, 0.3f, length));

        Assert.Equal(opacity, Sight.OpacityOf(rail, asWhole: false));
        // A long rail gets the same answer without being told, by its size alone. The short piece
        // depends on asWhole being false, so it is left out here.
        if (length > 12)
            Assert.Equal(opacity, Sight.OpacityOf(rail));
    }

    [Fact]
    public void What_belongs_to_the_picture_fades_only_where_it_covers_the_subject()
    {
        var tree = Bounds.FromCenter(new Vector3(0, 2.5f, -1.2f), new Vector3(4));

        Assert.InRange(Sight.OpacityOf(tree), 0.1f, 0.5f);
        // Only Room differs from the line above: with 5 instead of 2 the same tree counts as part
        // of the picture.
        Assert.Equal(LineOfSight.WhereItCovers, (Sight with { Room = 5 }).OpacityOf(tree));

        var pole = Bounds.FromCenter(new Vector3(0.3f, 0.9f, -1.8f), new Vector3(0.3f, 1.8f, 0.3f));
        Assert.Equal(LineOfSight.WhereItCovers, (Sight with { Room = 5 }).OpacityOf(pole));
    }
}
