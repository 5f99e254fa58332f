/*
 * Puts the visual effects of the UI together on one page: shines, fills, a scrolling background,
 * coin rain, confetti, a running counter and bursts of a multiplier. Build calls a method for each
 * group but holds on to the rain and the confetti, since the AGAIN button starts both over. One
 * shine and the bursts wait for a button. The counter is a component of its own, because its
 * number is set in each frame update.
 */
using Engine.UI;
using Game.UI;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>
/// Holds no state: what is needed after Build, such as the rain, the confetti and the burst, lives
/// on in the closures of the buttons.
/// </summary>
internal static class EffectsPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddTitle("EFFECTS");
        AddShines(page, words);
        AddFills(page);
        UITiledBackgroundScroller.Add(AddArea(page, Tone.Blue, 60), Parts.Picture("star", shadow: 0) with { Size = new Vector2(80) });
        var rain = UICoinRainEffect.Add(AddArea(page, Tone.Purple, 560));
        page.NewChild<GalleryCounter>("Counter").Rect.Fill();
        var confetti = Confetti.Add(page);
        page.AddButton("AGAIN", 340, 1620).Clicked += () =>
        {
            rain.Refresh(keepPositions: false);
            confetti.Play();
        };
        AddBursts(page);
    }

    /// <summary>Each lets a factor fly into the coin.</summary>
    private static void AddBursts(UiRect page)
    {
        var coin = page.AddIcon("coin");
        coin.Rect.Around(800, 1620, 180, 180);
        // One phase serves all three buttons, and is stopped here so that it rests until the first
        // press.
        var x3 = new RewardX3Phase(page, coin.Rect, coin);
        x3.Stop();
        var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings());
        double[] factors = [2.5, 3, 6];
        for (var i = 0; i < factors.Length; i++)
        {
            // A copy for the closure: a captured i would be 3 by the time of a click, past the end
            // of the array.
            var factor = factors[i];
            page.AddPlayButton(
                240 + (i * 300), GameUtility.FormatMultiplier((float)factor), () => x3.Play(factor, offer: null, rows, page.DestroyToken));
        }
    }

    /// <summary>One shines by itself, the other when it is pressed.</summary>
    private static void AddShines(UiRect page, GalleryWords words)
    {
        AddShine(page, "Loop", words.Boost, 290, playsOnEnable: true);
        var (button, shine) = AddShine(page, "Once", words.Open, 790, playsOnEnable: false);
        button.Clicked += () => shine.PlayOnce(0.35f);
    }

    private static (Button Button, UiMaskedShineSweep Shine) AddShine(UiRect page, string name, string word, float x, bool playsOnEnable)
    {
        // The sprite of the shine repeats this radius of 64; change both together, or the shine no
        // longer fits the corners.
        var block = Block.Add(page, name, Tone.Yellow, radius: 64, lip: 22, rim: 8);
        block.Rect.Around(x, 320, 460, 212);
        block.Face.AddText("Text", word, Theme.Text(84));
        return (block.AddControl<Button>(), UiMaskedShineSweep.Add(block.Face, new BoxSprite(Color.White, radius: 64), playsOnEnable));
    }

    private static void AddFills(UiRect page)
    {
        // The three radial fills are three cases: index 2 stands still, 3 and 4 are animated, and
        // 4 also fills anticlockwise and runs empty. Amounts rise by 0.12, from 0.3 to 0.78.
        FillKind[] kinds = [FillKind.FromLeft, FillKind.FromTop, FillKind.Radial, FillKind.Radial, FillKind.Radial];
        for (var i = 0; i < kinds.Length; i++)
        {
            var image = page.AddImage($"Fill {kinds[i]}", Parts.Picture("coin", shadow: 0));
            image.Rect.Around(140 + (i * 200), 560, 180, 180);
            (image.Fill, image.FillAmount, image.FillsClockwise) = (kinds[i], 0.3f + (i * 0.12f), i != 4);
            if (i > 2)
                image.Object.Add(new LoadingAnimation { RunsEmpty = i == 4 });
        }
    }

    private static UiRect AddArea(UiRect page, Tone tone, float x) =>
        page.AddImage("Area", new BoxSprite(tone.Top, tone.Bottom, radius: 0, rim: 8)).Rect.At(x, 700, 460, 460);
}

/// <summary>Counts a number up each frame.</summary>
public sealed class GalleryCounter : UiComponent, IFrameUpdate
{
    private Label counter = null!;

    /// <summary>
    /// Taken from the clock, not from a count of frames, so it gains 100 a second at any frame
    /// rate: a time of 2.5 shows 250.
    /// </summary>
    public void FrameUpdate() => counter.SetIntText("", (int)(World.Clock.Time * 100));

    protected override void OnCreated()
    {
        counter = Rect.AddText("Counter", "0", Theme.Display(148));
        counter.Rect.Around(540, 1320, 900, 180);
    }
}
