using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class LineOfSightTests
{
    /// <summary>Seen from 6 m behind and 3 m above.</summary>
    [Theory]
    [InlineData(0, 2, -3, 3, false)]
    [InlineData(1, 2.5f, -5, 3, false)]
    [InlineData(4, 2, -3, 3, true)]
    [InlineData(0, 2, 4, 3, true)]
    [InlineData(0, 2, -10, 3, true)]
    [InlineData(0, 0.5f, -3, 0.6f, true)]
    [InlineData(0, 0, 0, 1.9f, true)]
    [InlineData(0, 0, 0, 32, true)]
    public void Only_what_stands_before_the_subject_dissolves(float x, float y, float z, float size, bool staysWhole)
    {
        var sight = new LineOfSight(new Vector3(0, 4, -6), new Vector3(0, 1, 0));

        var share = sight.ShareOf(Bounds.FromCenter(new Vector3(x, y, z), new Vector3(size)));

        Assert.InRange(share, staysWhole ? 1 : 0.1f, staysWhole ? 1 : 0.5f);
    }
}
