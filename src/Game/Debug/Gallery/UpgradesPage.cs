using Engine.UI;
using Game.UI;
using Game.Upgrades;
using UI.CarUpgradeQuest;

namespace Game.Debug.Gallery;

/// <summary>
/// The upgrade cards in all their states. The second row plays what happens on them, then one stays down until it is pressed again, and the last
/// lets an income rise.
/// </summary>
internal static class UpgradesPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var free = Add(page, Tone.Blue, "launcher", 0);
        Show(free, words.Launcher, 14, "12.4\n24 km/h", "350", canPay: false);
        Offer(RewardedUpgradeInstantButtonView.Add(free));
        var next = Add(page, Tone.Red, "spinner", 1);
        Show(next, words.Whirlix, 9, "64 km/h\nDrag 0.012", "480", canPay: false);
        Offer(RewardedFreeUpgradeButtonView.Add(next));
        var poor = Add(page, Tone.Purple, "income", 2);
        Show(poor, words.Income, 6, "x1.5", "15.2K", canPay: false);
        poor.ShowDiamondPrice(Price.InDiamonds(1, canPay: false));
        AddMoving(page, words);

        var complete = Add(page, Tone.Red, "spinner", 6);
        Show(complete, words.Whirlix, 40, "205 km/h\nReibung 0.125", "");
        complete.ShowMaximum("MAX");
        var great = Add(page, Tone.Purple, "income", 7);
        Show(great, words.Income, 128, "x128.5", "999.9M");
        great.ShowDiamondPrice(Price.InDiamonds(128, canPay: true));
        var block = great.Object.Require<Block>();
        block.StaysDown = true;
        great.Button.Clicked += () => block.StaysDown = !block.StaysDown;
        AddRisingIncome(page, words);
    }

    public static void Show(UpgradeCard card, string name, int level, string value, string price, bool canPay = true)
    {
        (card.Title.Text, card.Level.Text) = (name, $"LV {level}");
        card.ShowValue(value);
        card.ShowPrice(price, canPay);
        card.ShowDiamondPrice(Price.InDiamonds(1, canPay: true));
        card.Lamps.SetProgress(level % SpinnerCarUpgradeProgress.Count);
    }

    /// <summary>It goes when it is pressed, as for an advert.</summary>
    private static void Offer(IRewardedUpgradeButtonView offer)
    {
        offer.Show(canWatch: true);
        offer.Clicked += offer.Hide;
    }

    private static void AddMoving(UiRect page, GalleryWords words)
    {
        var renewed = Add(page, Tone.Blue, "launcher", 3);
        Show(renewed, words.Launcher, 10, "12.4\n24 km/h", "350");
        renewed.Button.Clicked += () => renewed.Head.Interrupt("NEW!");

        var shining = Add(page, Tone.Purple, "income", 4);
        Show(shining, words.Income, 10, "x1.6", "920");
        shining.Button.Clicked += RewardShine.Add(shining.Face, "wrench", y: 150).Play;

        var (growing, lamp) = (Add(page, Tone.Red, "spinner", 5), 4);
        Show(growing, words.Whirlix, lamp, "64 km/h\nDrag 0.012", "920");
        growing.Button.Clicked += () =>
        {
            lamp = (lamp % SpinnerCarUpgradeProgress.Count) + 1;
            growing.Lamps.SetProgress(lamp, resetAfterFill: lamp == SpinnerCarUpgradeProgress.Count, animateLatestColumn: true);
        };
    }

    private static void AddRisingIncome(UiRect page, GalleryWords words)
    {
        var (card, isBoosted) = (Add(page, Tone.Blue, "launcher", 8), false);
        Show(card, words.Launcher, 139, "1284.5\n105 km/h", "1.25M");
        var end = page.NewChild("IncomeEnd").Around(883, 1200, 1, 1);
        page.Object.Add<CurrencyTextAnimator>();
        card.Button.Clicked += () =>
        {
            isBoosted = !isBoosted;
            GameEvents.IncomeTextRequested?.Invoke("128", card.Transform, end.Transform, isBoosted, false);
        };
    }

    private static UpgradeCard Add(UiRect page, Tone tone, string icon, int place)
    {
        var card = UpgradeCard.Add(page, icon, tone, icon);
        card.Rect.At(36 + (place % 3 * 343), 120 + (place / 3 * 580), UpgradeCard.Width, UpgradeCard.Height);
        return card;
    }
}
