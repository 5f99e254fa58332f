using Engine.UI;
using Game.UI;

namespace Game.Debug.Gallery;

/// <summary>What comes after a run.</summary>
internal static class ResultPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var dark = page.AddImage("Dark", new BoxSprite(Color.FromHex("2350D85C"), radius: 0), isHitTarget: true);
        dark.Object.Add<WindowCover>();
        CurrencyPill.Add(page, "coin", "12.4K").Rect.At(Theme.Margin, 52, 270, CurrencyPill.Height);
        CurrencyPill.Add(page, "diamond", "85").Rect.At(348, 52, 220, CurrencyPill.Height);
        Ribbon.Add(page, words.Level).Rect.Around(540, 289, 780, Ribbon.Height);
        page.AddText("Distance", "486<size=45%> m</size>", Theme.Display(250, Theme.Gold)).Rect.Around(540, 500, 900, 280);
        var best = Block.Add(page, "New best", Tone.Green, radius: 30, lip: 10);
        best.Rect.Around(544, 676, 430, 88);
        best.Transform.LocalRotation = Rotations.FromEuler(0, 0, 5);
        best.Face.AddText("Text", "NEW BEST!", Theme.Text(58));

        var panel = page.AddPanel("Rewards").Rect.At(110, 762, 860, 520);
        RewardRow.Add(panel, "finish", "Distance", "+486").Rect.At(34, 34, 792, RewardRow.Height);
        RewardRow.Add(panel, "coin", "Picked up", "+58").Rect.At(34, 134, 792, RewardRow.Height);
        RewardRow.Add(panel, "rocket", "Air time  4.2 s", "+42").Rect.At(34, 234, 792, RewardRow.Height);
        panel.AddIcon("coin", shadow: 5).Rect.Around(300, 426, 176, 176);
        panel.AddText("Sum", "586", Theme.Display(118, Theme.Gold)).Rect.Around(508, 426, 300, 150);

        var triple = Block.Add(page, "Triple", Tone.Yellow, radius: 64, lip: 22, rim: 8);
        triple.Rect.At(150, 1352, 780, 212);
        triple.Face.AddIcon("film", shadow: 0).Rect.Around(122, 94, 160, 160);
        triple.Face.AddText("Factor", "x3", Theme.Text(146)).Rect.Around(310, 94, 240, 190);
        triple.Face.AddIcon("coin").Rect.Around(480, 94, 118, 118);
        triple.Face.AddText("Amount", "1,758", Theme.Text(84)).Rect.Around(634, 94, 240, 120);
        triple.AddControl<Button>();
        var go = Block.Add(page, "Continue", Tone.Blue, radius: 46, lip: 16);
        go.Rect.At(290, 1634, 500, 132);
        go.Face.AddText("Text", "CONTINUE", Theme.Text(68));
        go.AddControl<Button>();
    }
}
