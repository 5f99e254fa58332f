using Engine.UI;

namespace Game.UI;

/// <summary>
/// What all screens share: colours, fonts and text styles, in units of the 1080 x 1920 canvas. Widgets are made of these;
/// screens are made of widgets.
/// </summary>
public static class Theme
{
    public const float Margin = 44;

    public static readonly Color Ink = Color.FromHex("141D47");
    public static readonly Color Navy = Color.FromHex("1E2A5E");
    public static readonly Color RowText = Color.FromHex("33447F");
    public static readonly Color RowPlate = Color.FromHex("D5E3FB");
    public static readonly Color CannotPay = Color.FromHex("FFD6D6");
    public static readonly Color Cream = Color.FromHex("FFE9A6");
    public static readonly Color Gold = Color.FromHex("FFD84A");

    /// <summary>Small words on dark plates.</summary>
    public static readonly Color PaleText = Color.FromHex("BFD2FF");

    /// <summary>Heavy letters for everything over the world and on blocks.</summary>
    public static readonly Font TitleFont = new(
        "Title-Latin.ttf", "Title-Cyrillic.ttf", "Title-Japanese.otf", "Title-Korean.otf", "Title-Thai.ttf", "Title-Arabic.ttf", "Body-Latin.ttf");

    /// <summary>Softer letters for rows on light panels.</summary>
    public static readonly Font BodyFont = new(
        "Body-Latin.ttf", "Body-Cyrillic.ttf", "Body-Japanese.otf", "Body-Korean.otf", "Body-Thai.ttf", "Body-Arabic.ttf", "Title-Latin.ttf");

    /// <summary>To be run in the background while the program starts.</summary>
    public static void WarmUp() => UserInterface.WarmUp(TitleFont, new BlockSprite(Tone.Blue), new PillSprite(), Parts.Picture("coin", edge: 4));

    /// <summary>White letters with navy edge and hard shadow.</summary>
    public static TextStyle Text(float size) => new(TitleFont, size) { EdgeColor = Navy, Outline = 0.085f, Drop = 0.07f };

    /// <summary>The same, running to cream or gold at the feet: titles and great numbers.</summary>
    public static TextStyle Display(float size, Color? bottom = null) => Text(size) with { BottomColor = bottom ?? Cream };

    /// <summary>White letters without an edge, for signs on blocks.</summary>
    public static TextStyle Plain(float size) => new(TitleFont, size);

    public static TextStyle Row(float size = 46) => new(BodyFont, size) { Color = RowText };
}
