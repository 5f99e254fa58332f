/*
 * Checks how text is turned into lines and glyphs: reading direction, fonts that stand in for each
 * other, wrapping, tags and the room a label asks for. The tests of direction and wrapping call
 * Bidi or TextSetter directly and read the TextLayout that was filled; those of tags and rows make
 * labels on the stage. Expected widths are not written as numbers but measured from other text in
 * the same fonts, so they hold without knowing the metrics of a font.
 */
using Engine.Content;
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class TextTests : IDisposable
{
    /// <summary>
    /// The fonts are asked in this order, and a later one serves the letters that those before it
    /// lack.
    /// </summary>
    private static readonly Font Body = new("Body-Latin.ttf", "Body-Japanese.otf", "Body-Arabic.ttf", "Body-Thai.ttf");

    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData("Level 12", "00000000")]
    [InlineData("שלום", "1111")]
    [InlineData("שלום 12", "1111122")]
    [InlineData("שלום 1,500 ab", "1111122222122")]
    [InlineData("Say שלום!", "000011110")]
    [InlineData("المستوى 3", "111111112")]
    public void Letters_run_the_way_their_script_does(string text, string levels)
    {
        // One level for each UTF-16 unit: even ones run from left to right, odd ones from right to
        // left. In "Say שלום!" the text starts at level 0, the Hebrew gets 1 and the exclamation
        // mark falls back to 0. A number within right-to-left text gets 2.
        var found = new byte[text.Length];

        Bidi.Resolve(text, found);

        Assert.Equal(levels, string.Concat(found));
    }

    [Fact]
    public void Any_font_takes_the_place_of_one_that_is_missing()
    {
        using var log = new LogLines("fonts/Missing.ttf");
        var (setter, layout) = (new TextSetter(), new TextLayout());

        setter.Set(layout, "Yes はい", new Font("Missing.ttf", "Body-Latin.ttf", "Body-Japanese.otf"), 40, float.PositiveInfinity);
        // Glyph 0 is what a font shows for a letter it does not have.
        Assert.DoesNotContain(layout.Glyphs, glyph => glyph.Id == 0);
        // The missing font is reported once, not for every letter or piece of text.
        Assert.Single(log.All);

        // With no other font to fall back on, setting the text fails and names the file.
        var failure = Assert.Throws<ContentException>(() => setter.Set(layout, "Yes", new Font("Missing.ttf"), 40, float.PositiveInfinity));
        Assert.Contains("fonts/Missing.ttf", failure.Message);
    }

    [Fact]
    public void Words_stand_as_far_apart_as_the_font_of_their_letters_asks()
    {
        var (alone, second) = (new TextLayout(), new TextLayout());
        new TextSetter().Set(alone, "ОТТЯНИ И ОТПУСТИ", new Font("Title-Cyrillic.ttf"), 40, float.PositiveInfinity);

        // The Latin font is asked first, but the spaces must be as wide as in the Cyrillic one
        // that serves the letters, or the two widths differ.
        new TextSetter().Set(second, "ОТТЯНИ И ОТПУСТИ", new Font("Title-Latin.ttf", "Title-Cyrillic.ttf"), 40, float.PositiveInfinity);

        Assert.Equal(alone.Width, second.Width, 0.01f);
    }

    [Fact]
    public void Digits_in_a_right_to_left_text_stay_in_order()
    {
        var layout = new TextLayout();

        new TextSetter().Set(layout, "المستوى 123", Body, 40, float.PositiveInfinity);

        // The number stands at the left, its digits from left to right.
        var digits = layout.Glyphs.Take(3).Select(glyph => glyph.Id).ToArray();
        // The layout is filled anew here, so the three glyphs had to be copied with ToArray
        // before.
        new TextSetter().Set(layout, "123", Body, 40, float.PositiveInfinity);
        Assert.Equal(layout.Glyphs.Select(glyph => glyph.Id), digits);
    }

    [Theory]
    [InlineData("Pull back and release the whirlix to launch it", 200)]
    [InlineData("引いて、はなそう！コマがとんでいくよ。", 150)]
    [InlineData("ดึงแล้วปล่อยเพื่อยิงลูกข่างออกไปให้ไกลที่สุด", 300)]
    public void Wrapped_lines_fit_and_lose_nothing(string text, float width)
    {
        var (whole, wrapped) = (new TextLayout(), new TextLayout());
        new TextSetter().Set(whole, text.Replace(" ", ""), Body, 40, float.PositiveInfinity);

        new TextSetter().Set(wrapped, text, Body, 40, width);

        Assert.True(wrapped.Lines.Count > 1);
        Assert.All(wrapped.Lines, line => Assert.InRange(line.Width, 1, width + 0.1f));
        var spaces = text.Count(letter => letter == ' ') - (wrapped.Lines.Count - 1);
        // The Japanese and Thai texts have no spaces and break between letters or words, so
        // nothing is added for them.
        Assert.Equal(whole.Glyphs.Count + (text.Contains(' ') ? spaces : 0), wrapped.Glyphs.Count);
    }

    [Theory]
    [InlineData("Vérifie ta connexion internet et réessaie.", 700)]
    [InlineData("Short.\nThis one is so much longer that it needs two more lines", 700)]
    [InlineData("An Unbreakablewordthatisfartoolong", 300)]
    public void Even_lines_are_as_many_but_no_longer_than_they_must_be(string text, float width)
    {
        var (plain, even) = (new TextLayout(), new TextLayout());
        new TextSetter().Set(plain, text, Body, 40, width);

        new TextSetter().SetEvenly(even, text, Body, 40, width);

        Assert.Equal(plain.Lines.Count, even.Lines.Count);
        // Evening out may only narrow the text. The check after this one wants the last line to
        // have more than 0.6 of the width of the one before, unless a word that cannot be broken
        // is itself wider than the limit.
        Assert.True(even.Width <= plain.Width);
        // The last two belong to the same sentence.
        Assert.True(even.Width > width || even.Lines[^1].Width > even.Lines[^2].Width * 0.6f, $"{even.Lines[^1].Width} below {even.Lines[^2].Width}");
    }

    [Fact]
    public void Tags_change_the_look_and_take_no_room()
    {
        var label = AddLabel("<color=#FFD21F>12</color><size=50%>34</size> < 5");
        var plain = AddLabel("12");

        // The digits in the size tag count half, the color adds nothing, and a lone "<" is no tag
        // but a letter with its own width.
        Assert.Equal(plain.WidthOf("12") + (plain.WidthOf("34") / 2) + plain.WidthOf(" < 5"), Width(label), 0.01f);

        // Without tags their letters are text like any other and take room.
        label.HasTags = false;
        Assert.Equal(label.WidthOf(label.Text), Width(label), 0.01f);
    }

    [Fact]
    public void A_row_makes_room_for_the_text_that_it_is_given()
    {
        var row = stage.New<HorizontalLayout>("Row", stage.Root.Transform);
        (row.FitsWidth, row.Spacing, row.Rect.Size) = (true, 10, new Vector2(800, 100));
        var first = AddLabel("1", row.Transform);
        var second = AddLabel("x", row.Transform);
        stage.Frame();
        var before = second.Rect.AnchoredPosition.X;

        first.SetText("1,000,000".AsSpan());
        stage.Frame();

        Assert.Equal(first.WidthOf("1,000,000"), first.Rect.Size.X, 0.01f);
        // The first label grows to the right and pushes the second by just what it gained; the
        // spacing of 10 is the same before and after and drops out.
        Assert.Equal(first.WidthOf("1,000,000") - first.WidthOf("1"), second.Rect.AnchoredPosition.X - before, 0.01f);
    }

    /// <summary>
    /// What the label asks of a layout for its own text with tags applied, whereas WidthOf measures
    /// a string that it is handed.
    /// </summary>
    private static float Width(Label label) => label.Measure(Axis.Horizontal).Preferred;

    private Label AddLabel(string text, Transform? parent = null)
    {
        var label = stage.New<Label>("Label", parent ?? stage.Root.Transform);
        (label.Style, label.Text) = (new TextStyle(Body, 40), text);
        return label;
    }
}
