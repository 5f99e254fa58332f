/*
 * Shows a scrolling list with one row for each reward picture in the settings. A masked view cuts
 * off the rows, a vertical layout stacks them, and the ScrollView moves that layout as its
 * content.
 */
using Engine.Content;
using Engine.UI;
using Game.UI;
using Scriptables;

namespace Game.Debug.Gallery;

internal static class ListsPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddTitle("LISTS");
        var panel = page.AddPanel("Panel").Rect.At(110, 220, 860, 900);
        var view = panel.NewChild<RectMask>("View").Rect.Fill(34, 34, 34, 34);
        // An invisible image takes the pulls between the rows.
        view.Object.Add<Image>().Color = Color.Clear;
        var list = view.NewChild<VerticalLayout>("Rows");
        (list.Spacing, list.FitsWidth) = (14, true);
        // The height follows the rows. With the pivot at the top edge, the list grows downwards
        // when rows are added.
        list.Object.Add<SizeFitter>().FitsHeight = true;
        list.Rect.Pivot = new Vector2(0.5f, 1);
        // Fill stretches the list over the view. Raising the lower anchor to the top edge
        // afterwards leaves it hanging from there, as wide as the view, with its height left to
        // the SizeFitter.
        list.Rect.Fill();
        (list.Rect.AnchorMin, list.Rect.AnchoredPosition) = (new Vector2(0, 1), Vector2.Zero);
        var number = 0;
        foreach (var (_, icon) in page.World.Settings<UISpriteMappingSO>().RewardSprites)
            AddRow(list.Rect, ++number, icon, words);

        view.Object.Add<ScrollView>().Content = list.Rect;
    }

    private static void AddRow(UiRect list, int number, string icon, GalleryWords words)
    {
        var row = list.AddImage($"Row {number}", new BoxSprite(Theme.RowPlate, radius: 30), isHitTarget: true);
        row.Rect.Size = new Vector2(100, 86);
        // A row takes the width that is left but keeps its height of 86.
        row.Object.Add<LayoutElement>().Flexible = new Vector2(1, 0);
        row.Rect.AddIcon(icon, shadow: 0).Rect.Hang(new Vector2(0, 0.5f), 58, 0, 98, 98);
        var name = row.Rect.AddText("Name", $"{words.Best} #{number}", Theme.Row());
        (name.Alignment, name.SmallestSize) = (new Vector2(0, 0.5f), 30);
        // The icon ends at 58 + 49 = 107 and the button begins 110 + 90 = 200 from the right edge,
        // so the text clears both.
        name.Rect.Fill(left: 128, right: 230);
        var block = Block.Add(row.Rect, "Take", Tone.Green, radius: 22, lip: 8, rim: 5);
        block.Rect.Hang(new Vector2(1, 0.5f), -110, 0, 180, 66);
        var label = block.Face.AddText("Text", "TAKE", Theme.Text(38));
        block.AddControl<Button>().Clicked += () => label.Text = "TAKEN";
    }
}
