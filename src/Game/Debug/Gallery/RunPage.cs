using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.Idle;
using UI.Screens.IdleScreen;

namespace Game.Debug.Gallery;

internal static class RunPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var balances = new Balances(page);
        balances.Stack(true);
        (balances.Coins.Amount.Text, balances.Diamonds.Amount.Text) = ("12.4K", "85");
        var hud = new RunHud(page);
        (hud.Distance.Text, hud.Boost.Caption.Text, hud.Airtime.Title.Text, hud.Airtime.Coins.Text) =
            ("248<size=50%> m</size>", words.Boost, words.Airtime, "4");
        (hud.Speed.Speed.Text, hud.Speed.Fill, hud.Way.Progress) = ("87", 0.44f, 0.45f);
        hud.Way.Diamonds.Show([("a", 0.3f), ("b", 0.55f), ("c", 0.6f), ("d", 0.9f)]);
        SpeedIndicator.Add(page).Rect.Around(540, 1700, 246, 130);
        var banner = RunEndBanner.Add(page);
        banner.Title.Text = words.NewBest;
        banner.Initialize();
        page.World.Get<Tweens>().Sequence().LinkedTo(page.Object).Forever()
            .AppendCall(() => GameEvents.CollectableCollected.Raise("a"))
            .AppendCall(() => hud.Found.Play(5)).AppendPause(1.5f)
            .AppendCall(() => hud.Found.Play(12_400)).AppendPause(1.5f)
            .AppendCall(banner.Play).AppendPause(3);
    }
}
