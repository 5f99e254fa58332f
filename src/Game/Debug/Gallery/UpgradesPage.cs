using Engine.UI;
using Game.UI;
using UI.CarUpgradeQuest;
using UI.Screens;

namespace Game.Debug.Gallery;

/// <summary>The upgrade cards in all their states. A tap plays what happens on each.</summary>
internal static class UpgradesPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        Show(AddLauncher(page, 0, 0), words.Launcher, 7, "12.4\n24 m/s", "350");
        Show(AddWhirlix(page, 1, 0), words.Whirlix, 9, "64 km/h\nGlide 0.12", "480", canPay: false);
        Show(AddIncome(page, 2, 0), words.Income, 6, "x1.5", "15.2K", canPay: false, canPayDiamonds: false);

        var doubled = AddLauncher(page, 0, 1);
        Show(doubled, words.Launcher, 10, "12.4\n24 m/s", "350");
        doubled.Button.Clicked += () => doubled.Head.Interrupt("x2");
        var shining = AddIncome(page, 1, 1);
        Show(shining, words.Income, 10, "x1.6", "920");
        shining.Button.Clicked += RewardShine.Add(shining.Face, "wrench", y: 150).Play;
        var growing = AddWhirlix(page, 2, 1);
        var level = 9;
        Show(growing, words.Whirlix, level, "64 km/h\nGlide 0.12", "920");
        growing.Button.Clicked += () => Light(growing.Lamps, level++);

        var complete = AddWhirlix(page, 0, 2);
        Show(complete, words.Whirlix, 40, "205 km/h\nGleiten 0.125", "");
        complete.ShowMaximum("MAX");
        Show(AddIncome(page, 1, 2), words.Income, 128, "x128.5", "999.9M", diamonds: "128");
        var rising = AddLauncher(page, 2, 2);
        Show(rising, words.Launcher, 139, "1284.5\n105 m/s", "1.25M");
        page.Object.Add<CurrencyTextAnimator>();
        rising.Button.Clicked += () => GameEvents.IncomeTextRequested?.Invoke("128", rising.Transform, growing.Transform, level % 2 == 0, false);
    }

    public static void Show(
        UpgradeCard card, string name, int level, string value, string price, bool canPay = true, string diamonds = "1", bool canPayDiamonds = true)
    {
        (card.Title.Text, card.Level.Text) = (name, $"LV {level}");
        card.ShowValue(value);
        card.ShowPrice(price, canPay);
        card.ShowDiamondPrice(diamonds, canPayDiamonds);
        card.Lamps.SetProgress(level % SpinnerCarUpgradeProgress.Count);
    }

    private static void Light(SpinnerCarUpgradeProgress lamps, int level)
    {
        var lamp = (level % SpinnerCarUpgradeProgress.Count) + 1;
        lamps.SetProgress(lamp, resetAfterFill: lamp == SpinnerCarUpgradeProgress.Count, animateLatestColumn: true);
    }

    private static UpgradeCard AddLauncher(UiRect page, int column, int row) => Place(UpgradeCard.Add(page, "Launcher", Tone.Blue, "launcher"), column, row);

    private static UpgradeCard AddWhirlix(UiRect page, int column, int row) => Place(UpgradeCard.Add(page, "Whirlix", Tone.Red, "spinner"), column, row);

    private static UpgradeCard AddIncome(UiRect page, int column, int row) => Place(UpgradeCard.Add(page, "Income", Tone.Purple, "income"), column, row);

    private static UpgradeCard Place(UpgradeCard card, int column, int row)
    {
        card.Rect.At(36 + (column * 343), 120 + (row * 580), UpgradeCard.Width, UpgradeCard.Height);
        return card;
    }
}
