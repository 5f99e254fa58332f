using Engine.UI;
using Game.UI;

namespace Game.Debug.Gallery;

internal static class TextPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddText("Result", "486<size=45%> m</size>", Theme.Display(250, Theme.Gold)).Rect.Around(540, 160, 1000, 280);
        page.AddText("Title", words.Level, Theme.Display(104)).Rect.Around(540, 360, 1000, 130);
        page.AddText("Tags", "<color=#FFD21F>gold</color>, <alpha=#88>half seen</alpha>, 1 < 2", Theme.Text(46)).Rect.Around(540, 460, 1000, 70);
        var y = 520f;
        foreach (var size in (float[])[30, 36, 46, 62])
        {
            page.AddText($"Size {size}", $"{words.Hint} 0123456789", Theme.Text(size)).Rect.Around(540, y + (size * 0.7f), 1060, size * 1.4f);
            y += size * 1.45f;
        }

        var panel = page.AddPanel("Panel").Rect.At(60, y + 20, 960, 640);
        for (var i = 0; i < GalleryWords.All.Length; i++)
            AddLanguage(panel, GalleryWords.All[i], 24 + (i * 86));

        AddParagraph(page, words, y + 710);
    }

    private static void AddLanguage(UiRect panel, GalleryWords words, float y)
    {
        panel.AddText(words.Language, words.Language, Theme.Text(44)).Rect.At(30, y, 240, 80);
        var line = panel.AddText("Line", $"{words.Hint} {words.Best} (+50%)", Theme.Row(40));
        (line.SmallestSize, line.Alignment) = (24, new Vector2(0, 0.5f));
        line.Rect.At(300, y, 620, 80);
    }

    private static void AddParagraph(UiRect page, GalleryWords words, float y)
    {
        var panel = page.AddPanel("Paragraph").Rect.At(60, y, 960, 250);
        var text = panel.AddText(
            "Text", $"{words.Hint} {words.Launcher}, {words.Whirlix}, {words.Income}: {words.Best}. {words.Hint}", Theme.Row(42));
        (text.Wraps, text.Alignment) = (true, new Vector2(0, 0.5f));
        text.Rect.Fill(50, 20, 50, 20);
    }
}
