/*
 * Checks that the fonts of each use, titles and body, together have a glyph for whatever the text
 * files can show. It takes one text file at a time, gathers its distinct runes and looks for those
 * that none of the fonts has.
 */
using System.Text;
using System.Text.RegularExpressions;
using Engine.Content;
using SkiaSharp;

namespace Game.Tests.UI;

public sealed class FontCoverageTests
{
    [Theory]
    [InlineData("Title")]
    [InlineData("Body")]
    public void Every_letter_of_every_language_has_a_shape(string use)
    {
        var content = ContentIndex.FindFolder();
        // The pattern takes ttf and otf files alike, and a rune is covered when just one of them
        // has it.
        var fonts = Directory.GetFiles(Path.Combine(content, "fonts"), $"{use}-*tf")
            .Select(file => new SKFont(SKTypeface.FromFile(file)))
            .ToArray();
        Assert.NotEmpty(fonts);

        foreach (var file in Directory.GetFiles(Path.Combine(content, "text")))
        {
            // Upper case too: many captions are shown so.
            var text = Regex.Unescape(File.ReadAllText(file));
            var letters = (text + text.ToUpperInvariant()).EnumerateRunes().Distinct().Where(rune => !Rune.IsWhiteSpace(rune));
            var missing = letters.Where(rune => !fonts.Any(font => font.ContainsGlyph(rune.Value)));
            Assert.True(!missing.Any(), $"{Path.GetFileName(file)}: add {string.Join(' ', missing)} in art/fonts.py.");
        }
    }
}
