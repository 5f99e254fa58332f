/*
 * Checks hex colours, their way to linear light and back, and the error for unreadable ones.
 */
namespace Engine.Tests.Maths;

public class ColorTests
{
    [Fact]
    public void Half_grey_on_screen_is_about_a_fifth_of_the_light()
    {
        var grey = Color.FromHex("#808080");

        Assert.Equal(0.2159f, grey.ToLinear().X, 0.001f);
        // Compared as bytes, so tiny rounding errors don't count.
        Assert.Equal((Color32)grey, (Color32)Color.FromLinear(grey.ToLinear()));
    }

    [Theory]
    [InlineData("12345")]
    [InlineData("GG0000")]
    public void A_broken_colour_is_reported_with_its_text(string hex) =>
        Assert.Contains(hex, Assert.Throws<FormatException>(() => Color.FromHex(hex)).Message);
}
