/*
 * Tests how one brush stroke is entered into the text of a level. Paint wraps a row of cells in a
 * Stroke for Plants/Wheat, sends the level through PaintedText.Enter as bytes and returns the new
 * text. One test starts from levels without painted wheat and looks at what is added, the other
 * changes rows that exist. Both compare whole texts, so that comments, line ends and other plants
 * count as much as the painted cells.
 */
using System.Text;
using Game.Debug.Tools.Painting;
using Game.World.Grass;

namespace Game.Tests.Debug.Tools.Painting;

public sealed class PaintedTextTests
{
    private const string New = """{ "plant": "Plants/Wheat", "painted": [""";

    /// <summary>Where a field of wheat comes into a level that has none, marked by a §; all else stays.</summary>
    [Theory]
    [InlineData("{\n  \"plants\": [§\n    // Near the mill\n    { \"plant\": \"Plants/Reed\" }, // wet\n  ],\n  \"length\": 900\n}", true)]
    [InlineData("{\r\n\t\"plants\": [ // all§\r\n\t\t{ \"plant\": \"Plants/Wheat\", \"radius\": 5 }\r\n\t]\r\n}\r\n", true)]
    [InlineData("\u00EF\u00BB\u00BF{\n  \"plants\": [§{ \"plant\": \"Plants/Reed\" }]}", true)]
    [InlineData("{\n  \"plants\": [§]\n}", false)]
    [InlineData("{\n  \"seed\": 3, /* of \u00C3\u00A9 */§\n  // Far away\n  \"horizon\": []\n}", false)]
    public void A_new_field_leaves_all_lines_as_they_were(string level, bool hasComma)
    {
        // The § marks the expected place and is cut out before painting. In the second level wheat
        // is listed with a radius but without painted rows, so a new field still comes before it.
        var (before, behind) = (level.Split('§')[0], level.Split('§')[1]);

        var text = Paint(before + behind, "10: 3 to 4");

        Assert.StartsWith(before, text, StringComparison.Ordinal);
        Assert.EndsWith(behind, text, StringComparison.Ordinal);
        // The two asserts above make this slice exactly what was inserted.
        var added = text[before.Length..^behind.Length];
        Assert.Contains(New, added, StringComparison.Ordinal);
        // A comma is due where another plant follows in the list. An empty or missing list gets
        // none after the field.
        Assert.Equal(hasComma, added.EndsWith("] },", StringComparison.Ordinal));
        // In a level with \r\n each added line must end that way too; otherwise no \r may appear.
        Assert.Equal(level.Contains('\r') ? added.Count('\n') : 0, added.Count('\r'));
        // The next stroke finds it, and erases it again.
        Assert.Equal(text.Replace("3 to 4", "3 to 5", StringComparison.Ordinal), Paint(text, "10: 4 to 5"));
        Assert.DoesNotContain("3 to 4", Paint(text, "10: 0 to 9", isErasing: true), StringComparison.Ordinal);
    }

    [Fact]
    public void Only_the_rows_below_the_brush_change()
    {
        const string level = """
            { "plants": [
              { "plant": "Plants/Reed", "painted": ["10: 3 to 4"] },
              { "painted": [ // by Ann
                  "10: 3 to 5",
                  "10.2: 3 to 5", // a gap
                  "11: 3 to 5"
              ], "plant": "Plants/Wheat", "layout": "rows" }
            ] }
            """;
        const string painted = """
            { "plants": [
              { "plant": "Plants/Reed", "painted": ["10: 3 to 4"] },
              { "painted": [ // by Ann
                  "10: 3 to 5",
                  "10.2: 3 to 3.4, 4 to 5", // a gap
                  "11: 3 to 5"
              ], "plant": "Plants/Wheat", "layout": "rows" }
            ] }
            """;

        // Taking 3.4 to 4 out of 3 to 5 leaves 3 to 3.4 and 4 to 5.
        Assert.Equal(painted, Paint(level, "10.2: 3.4 to 4", isErasing: true));
        // 3.2 to 4.2 overlaps both pieces and joins them to 3 to 5 again.
        Assert.Equal(level, Paint(painted, "10.2: 3.2 to 4.2"));
        // There is no row 12, so erasing it must return the same text.
        Assert.Equal(level, Paint(level, "12: 0 to 9", isErasing: true));

        // A note must not swallow the bracket behind it.
        const string noted = "{ \"plants\": [{ \"plant\": \"Plants/Wheat\", \"painted\": [ // by Ann\n\"10: 3 to 5\" ] }] }";
        Assert.Contains("// by Ann\n]", Paint(noted, "10: 0 to 9", isErasing: true), StringComparison.Ordinal);
    }

    private static string Paint(string level, string row, bool isErasing = false)
    {
        var stroke = new Stroke("Level_9", "Plants/Wheat", isErasing);
        stroke.Cells.AddRange(PlantedCells.Read(row)!);
        // Latin-1 maps each byte to one character and back, so comparing strings compares bytes.
        // The first characters of the third level thus become a UTF-8 byte order mark.
        return Encoding.Latin1.GetString(PaintedText.Enter(Encoding.Latin1.GetBytes(level), stroke));
    }
}
