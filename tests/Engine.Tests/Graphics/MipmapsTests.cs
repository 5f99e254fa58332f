/*
 * Checks Mipmaps.Halve on pictures of one byte a pixel. In the first case the left pixel is (0 +
 * 100 + 100 + 200) / 4 = 100.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class MipmapsTests
{
    [Theory]
    [InlineData(4, 2, new byte[] { 0, 100, 40, 40, 100, 200, 80, 80 }, new byte[] { 100, 60 })]
    [InlineData(1, 4, new byte[] { 10, 20, 100, 200 }, new byte[] { 15, 150 })]
    // The middle pixel is shared evenly.
    [InlineData(5, 1, new byte[] { 0, 100, 100, 100, 0 }, new byte[] { 75, 75 })]
    public void Each_pixel_of_the_smaller_picture_is_the_mean_of_those_it_stands_for(int width, int height, byte[] pixels, byte[] expected)
    {
        var halved = Mipmaps.Halve(pixels, ref width, ref height, channels: 1);

        Assert.Equal(expected, halved);
        // Halve writes the new size back through ref. A side of 1 can't become 0, or the product
        // would be 0.
        Assert.Equal(expected.Length, width * height);
    }
}
