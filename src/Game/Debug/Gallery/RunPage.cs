using Engine.UI;
using Game.Economy;
using Game.Idle;
using Game.UI;

namespace Game.Debug.Gallery;

internal static class RunPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var balances = new Balances(page) { IsStacked = true };
        (balances.Coins.Amount.Text, balances.Gems.Amount.Text) = ("36", "2");
        IconButton.Add(page, "Pause", Tone.Blue, "pause", size: 108).Rect.Around(984, 100, 108, 108);
        var hud = new RunHud(page) { Progress = 0.45f, BestProgress = 0.62f };
        (hud.Distance.Text, hud.Best.Text, hud.BoostCaption.Text) = ("248<size=50%> m</size>", words.Best, words.Boost);
        (hud.Speed.Speed.Text, hud.Speed.Fill) = ("87", 0.62f);
    }
}
