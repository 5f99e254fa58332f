/*
 * Builds and animates the speech part of the tutorial screen. The screen's controller calls
 * SlideIn once per tutorial, then for each message either Say or, where a highlighted button
 * speaks for itself, BeSilent. OfferNext follows when the message waits for the button. SlideIn
 * leaves the whole group transparent, and Say fades it in again, also after BeSilent.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Tutorial.UI;

/// <summary>The guide beside a box with what it says, and the button that leads on. A tap on the box means the same.</summary>
public sealed class TutorialSpeech : UiComponent, IPointerClick
{
    private const float SlideSeconds = 0.5f;
    private const float SlideWay = 700;
    private const float TextFadeInSeconds = 0.3f;
    private const float TextFadeOutSeconds = 0.15f;

    private CanvasGroup group = null!;
    private TutorialGuide guide = null!;
    private Label text = null!;
    private LocalizedLabel words = null!;

    /// <summary>Shown when the message waits for it.</summary>
    public Button Next { get; private set; } = null!;

    public static TutorialSpeech Add(UiRect screen)
    {
        var area = screen.NewChild("Speech");
        var speech = area.Object.Add(new TutorialSpeech { group = area.Object.Add<CanvasGroup>(), guide = TutorialGuide.Add(area) });
        speech.guide.Rect.At(10, -428, 500, 500);
        var box = area.AddPanel("Message").Rect.At(20, 0, 1040, 290);
        speech.text = box.AddText("Text", "", Theme.Row(54));
        (speech.text.Wraps, speech.text.Alignment, speech.text.SmallestSize) = (true, new Vector2(0, 0.5f), 40);
        speech.text.Rect.Fill(50, 25, 50, 25);
        speech.words = speech.text.Object.Add<LocalizedLabel>();
        var next = Block.Add(box, "Next", Tone.Green, radius: 44, lip: 14, rim: 6);
        next.Rect.Around(915, 292, 190, 130);
        next.Face.AddIcon("arrow-right", shadow: 0).Rect.Around(95, 57, 92, 92);
        speech.Next = next.AddControl<QLButton>();
        return speech;
    }

    public void PointerClick(in PointerEvent pointer) => Next.Click();

    /// <param name="y">Of the box, below the upper edge.</param>
    public void SlideIn(float y)
    {
        // A slide still under way would compete with the new one for the position.
        World.Get<Tweens>().Kill(Rect);
        Rect.At(0, y, CanvasSpace.Width, 290);
        // Read after the box is placed and before it is shifted, so the slide starts 700 units to
        // the left and ends here.
        var place = Rect.AnchoredPosition.X;
        Rect.AnchoredPosition -= new Vector2(SlideWay, 0);
        Rect.AnchoredXTo(place, SlideSeconds).WithEase(World.Settings<HintSettings>().GuideEaseType).Unscaled();
        group.Alpha = 0;
        // With the text empty, the first Say has nothing to fade out and starts at once.
        words.Term = text.Text = "";
        Next.Object.IsActiveSelf = false;
    }

    /// <summary>Ends when the text can be read.</summary>
    public async Task Say(string term, CancellationToken cancellation)
    {
        Next.Object.IsActiveSelf = false;
        if (text.Text.Length > 0)
            await text.FadeTo(0, TextFadeOutSeconds).Unscaled().WaitForEnd(cancellation);

        (text.Alpha, words.Term) = (0, term);
        guide.Turn();
        group.FadeTo(1, SlideSeconds).Unscaled();
        // The text waits 0.25 s, half of the group's fade, then takes 0.3 s. Say therefore ends
        // after about 0.55 s, or 0.7 s if an old text had to fade out first.
        await text.FadeTo(1, TextFadeInSeconds).WithDelay(SlideSeconds / 2).Unscaled().WaitForEnd(cancellation);
    }

    /// <summary>Leaves the stage to what is shown.</summary>
    public void BeSilent()
    {
        Next.Object.IsActiveSelf = false;
        group.FadeTo(0, TextFadeOutSeconds).Unscaled();
    }

    public void OfferNext()
    {
        Next.Object.IsActiveSelf = true;
        // Starts from nothing each time, since the last offer left the button at full size.
        Next.Transform.LocalScale = Vector3.Zero;
        Next.Transform.ScaleTo(1, 0.2f).WithEase(Ease.OutBack).Unscaled();
    }
}
