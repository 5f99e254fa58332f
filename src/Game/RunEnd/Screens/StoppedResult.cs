/*
 * Lays out the result of a stopped run and fills it with the numbers of that run. The constructor
 * builds all parts once, and Show then sets texts, colours, visibility and places for a given run.
 * Show may come again on the same objects, so whatever depends on the run has to be set in both
 * directions, not just switched on. It returns the rows to be counted up, while the controller
 * drives the counting, the offers and the way on through the public properties.
 */
using Engine.Content;
using Engine.Localization;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using Localization;
using Scriptables;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>The result of a run that won nothing but coins: how far it went, the best run, and what each part of it earned.</summary>
public sealed class StoppedResult
{
    /// <summary>From one row to the next; the panel grows with them.</summary>
    private const float RowStep = RewardRow.Height + 14;

    private static readonly Color UsualLight = Color.White with { A = 0.24f };
    private static readonly Color BestLight = ResultBackdrop.GoldenLight with { A = 0.55f };

    private readonly Texts texts;
    private readonly GameSetttingsSO game;
    private readonly Image rays;
    private readonly Ribbon praise;
    private readonly Label distance;
    private readonly IconNumber best;
    private readonly WayToFinish way;
    private readonly UiRect panel;
    private readonly RewardRow airTime;
    private readonly CountedAmount distanceCoins;
    private readonly CountedAmount airCoins;
    private readonly UiRect found;
    private readonly Label foundTitle;
    private readonly IconNumber foundCoins;
    private readonly IconNumber foundDiamonds;

    public StoppedResult(UiRect screen)
    {
        texts = screen.World.Get<Texts>();
        game = screen.World.Settings<GameSetttingsSO>();
        var settings = screen.World.Settings<RewardX3PresentationSettingsSO>().Stopped;
        rays = ResultBackdrop.Add(screen, raysY: 400);
        Balances = new Balances(screen);
        var content = screen.NewChild("Content").Fill();
        praise = Ribbon.Add(content, "", Tone.Yellow);
        distance = content.AddText("Distance", "", Theme.Display(300, Theme.Gold));
        distance.SmallestSize = 120;
        best = IconNumber.Add(content.AddImage("Best", new PillSprite()).Rect, "trophy", 62, Theme.Text(44), shadow: 0);
        way = WayToFinish.Add(content);

        panel = content.AddPanel("Rewards").Rect;
        DistanceRow = RewardRow.Add(panel, "finish");
        DistanceRow.Name.Says("Result/Distance");
        airTime = RewardRow.Add(panel, "air");
        airTime.Name.Says("Run/Airtime");
        AirtimeInfo = airTime.AddInfo().OpensInfo("Run/Airtime", "Info/Airtime", "air");
        var sum = panel.AddImage("Total", new BoxSprite(Theme.Navy, Theme.Ink, radius: 44)).Rect;
        var total = IconNumber.Add(sum, "coin", 150, Theme.Display(128, Theme.Gold));
        DistanceRow.Rect.At(32, 32, 836, RewardRow.Height);
        airTime.Rect.At(32, 32 + RowStep, 836, RewardRow.Height);
        sum.Hang(new Vector2(0.5f, 0), 0, 113, 836, 162);

        // The formats are handed over as functions, so they are read from the settings whenever
        // CountedAmount asks, not once here.
        distanceCoins = new CountedAmount(DistanceRow.Amount, () => settings.RunDistanceCoinFormat);
        airCoins = new CountedAmount(airTime.Amount, () => settings.AirBonusFormat);
        Total = new CountedAmount(total.Number, () => settings.RunCurrencyEarnedFormat, total);
        found = panel.AddImage("Found", new BoxSprite(Tone.Green.Bottom, Tone.Green.Lip, radius: 30, rim: 5)).Rect;
        foundTitle = found.AddText("Title", "", Theme.Text(44));
        foundTitle.SmallestSize = 30;
        foundTitle.Says("Result/Found");
        foundCoins = IconNumber.Add(found.NewChild("Coins"), "coin", 62, Theme.Text(44), shadow: 0);
        foundDiamonds = IconNumber.Add(found.NewChild("Diamonds"), "diamond", 62, Theme.Text(44), shadow: 0);
        found.AddIcon("done").Rect.Hang(new Vector2(1, 0.5f), 0, 6, 96, 96);
        // Has to exist before the offers, which take it as their way on.
        Continue = RewardRevealContinueActionView.Add(screen, Tone.Blue, "Result/Continue", textSize: 78, radius: 52, lip: 18);
        Continue.Rect.At(260, 1612, 560, 156);
        TripleIt = StoppedOffers.Add(content, Continue);
        // Works on the same coin that the final flight starts from, and on the whole panel.
        X3 = new RewardX3Phase(screen, content, DistanceRow.Coin) { Sliding = panel };
    }

    public Balances Balances { get; }

    /// <summary>The coins fly from here.</summary>
    public RewardRow DistanceRow { get; }

    /// <summary>The row of the time in the air, which tells what counts.</summary>
    public QLButton AirtimeInfo { get; }

    public CountedAmount Total { get; }

    public TripleItRewardView TripleIt { get; }

    public RewardRevealContinueActionView Continue { get; }

    public RewardX3Phase X3 { get; }

    /// <returns>What is to be counted up.</returns>
    public IReadOnlyList<RewardRevealStep> Show(RunResult run)
    {
        // Ends what an earlier showing may have left running, before the panel it slides is placed
        // anew.
        X3.Stop();
        var words = RunWords.For(run, praise.World);
        // Makes room for the ribbon: with praise the distance is centred at 446 and the plates at
        // 648, without it at 400 and 602.
        var lower = words is null ? 0 : 46;
        praise.Object.IsActiveSelf = words is not null;
        praise.Title.Text = words ?? "";
        praise.Rect.Around(540, 240, 760, Ribbon.Height);
        rays.Color = run.IsNewBestDistance ? BestLight : UsualLight;
        distance.Text = Metres(game.ToMetres(run.Distance), unitSize: 45);
        distance.Rect.Around(540, 400 + lower, 1000, 320);
        ShowPlaces(run, 602 + lower);
        // Even a new record shows the previous best here, only with other words, since the new one
        // already stands above in large figures.
        best.Show(texts.Get(run.IsNewBestDistance ? "Run/BestBefore" : "Run/Best", ("Distance", $"{game.ToMetres(run.PreviousBestDistance)}")));

        var road = new RewardRevealStep(distanceCoins, run.RunRewardBase, run.RunRewardGranted);
        var air = new RewardRevealStep(airCoins, run.AirBonusBase, run.AirBonusGranted);
        // A run without an air bonus has no such row, and the list below leaves it out too, so
        // nothing invisible is counted.
        airTime.Object.IsActiveSelf = air.BaseAmount > 0;
        IReadOnlyList<RewardRevealStep> rows = air.BaseAmount > 0 ? [road, air] : [road];
        // With a RowStep of 126 the panel is 356 high for one row and 482 for two. It grows from
        // its middle, so both edges move. The 230 hold the margins and the total, which hangs from
        // the lower edge and so needs no placing here.
        panel.Around(540, 993, 900, 230 + (rows.Count * RowStep));
        ShowFound(run);
        return rows;
    }

    /// <summary>
    /// The unit is a percentage of the size of the number, so it shrinks along with it.
    /// </summary>
    internal static string Metres(int distance, int unitSize) =>
        $"{distance}<size={unitSize}%> {LocalizationHelpers.Translate("Generic/MeterAbr")}</size>";

    /// <summary>What the run is measured by: the best one, and the finish.</summary>
    private void ShowPlaces(RunResult run, float y)
    {
        const float bestWidth = 380;
        const float gap = 36;
        // A distance of zero means that there is nothing to compare with, so its plate stays
        // hidden.
        var (hasBest, hasFinish) = (run.PreviousBestDistance > 0, run.WinDistance > 0);
        var plate = best.Rect.ParentRect!;
        plate.Object.IsActiveSelf = hasBest;
        way.Object.IsActiveSelf = hasFinish;
        // A lone plate stands in the middle. With both, the centres move apart by half of the
        // other's width and half the gap: the best is centred at 540 - 218 = 322 and the way at
        // 540 + 208 = 748. They then cover 132 to 512 and 548 to 948, which leaves the gap of 36
        // and keeps the pair centred.
        plate.Around(hasFinish ? 540 - ((WayToFinish.Width + gap) / 2) : 540, y, bestWidth, 72);
        if (!hasFinish)
            return;

        way.Rect.Around(hasBest ? 540 + ((bestWidth + gap) / 2) : 540, y, way.Rect.Size.X, way.Rect.Size.Y);
        // Reached only with a WinDistance above zero, so the division holds. A run beyond the
        // finish gives more than 1, which WayToFinish clamps.
        way.Show(run.Distance / run.WinDistance);
    }

    /// <summary>Apart from the rows, ticked and in another colour: the player has had it since it was found, and the total is without it.</summary>
    private void ShowFound(RunResult run)
    {
        const float width = 220;
        const float titleWidth = 330;
        const float tickWidth = 40;
        const float height = 64;
        // Place counts this up, so both calls must come before the visibility and the width are
        // worked out from it.
        var shown = 0;
        Place(foundCoins, run.RunCoins);
        Place(foundDiamonds, run.RunDiamonds);
        found.Object.IsActiveSelf = shown > 0;
        // One find makes it 330 + 220 + 40 = 590 wide, two make it 810.
        found.Hang(new Vector2(0.5f, 1), 0, 10, titleWidth + (width * shown) + tickWidth, height);
        foundTitle.Rect.At(30, 0, titleWidth - 30, height);

        void Place(IconNumber number, double amount)
        {
            var place = number.Rect.ParentRect!;
            place.Object.IsActiveSelf = amount > 0;
            if (amount <= 0)
                return;

            // The slot is taken only by an amount that is shown: coins stand at 330 and diamonds
            // at 550, but diamonds alone move up to 330.
            place.At(titleWidth + (width * shown++), 0, width, height);
            number.Show($"+{NumberFormatter.Format(amount)}");
        }
    }
}
