/*
 * Builds the masked strip that holds a card's name, and plays the interruption in which the name
 * fades out and in again. Strips are made through Add, which fills the fields the other methods
 * rely on. Interrupt builds one sequence, into which Slide puts the passage of the badge if there
 * is a text, and Rest restores the plain name however that sequence ends.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Upgrades;

/// <summary>The name of a card. For a moment it can make way for something else, which slides through the strip.</summary>
public sealed class NameStrip : UiComponent
{
    private const float FadeSeconds = 0.3f;
    private const float SlideSeconds = 0.5f;
    private const float StaySeconds = 0.5f;
    /// <summary>
    /// The badge is 190 wide, so with its middle 330 from the centre its near edge is 235 away. The
    /// mask hides it there as long as the strip is no wider than 470.
    /// </summary>
    private const float Outside = 330;

    private UiRect badge = null!;
    private Label word = null!;
    private Sequence? motion;

    public Label Name { get; private set; } = null!;

    public static NameStrip Add(UiRect parent)
    {
        var strip = parent.NewChild<NameStrip>("Head");
        strip.Object.Add<RectMask>();
        strip.Name = strip.Rect.AddText("Name", "", Theme.Text(42));
        strip.Name.SmallestSize = 28;
        strip.Name.Rect.Fill(left: 12, right: 12);
        var plate = strip.Rect.AddImage("Badge", new BoxSprite(Tone.Yellow.Top, Tone.Yellow.Bottom, radius: 23, rim: 4));
        (strip.badge, strip.word) = (plate.Rect, plate.Rect.AddText("Word", "", Theme.Text(42)));
        strip.word.Rect.Fill(left: 12, right: 12);
        strip.word.SmallestSize = 26;
        strip.badge.Hang(new Vector2(0.5f), 0, 0, 190, 46);
        strip.badge.Object.IsActiveSelf = false;
        return strip;
    }

    /// <summary>The name fades away and comes back. Meanwhile a badge with the text passes, if there is one.</summary>
    public void Interrupt(string text = "")
    {
        // Ends an earlier interruption first, so that its Rest can't hide the badge of the new
        // one.
        motion?.Kill();
        // Assigned before Slide is called, which appends to this field. The whole takes 2.1 s with
        // a badge and 1.1 s without.
        motion = World.Get<Tweens>().Sequence().LinkedTo(Object).OnEnd(Rest).Append(Name.FadeTo(0, FadeSeconds));
        if (text.Length > 0)
            Slide(text);
        else
            motion.AppendPause(StaySeconds);

        motion.Append(Name.FadeTo(1, FadeSeconds));
    }

    protected override void OnDisabled() => motion?.Kill();

    private void Slide(string text)
    {
        (word.Text, badge.AnchoredPosition) = (text, new Vector2(-Outside, 0));
        // Active while the name still fades, but unseen, as it waits outside the mask.
        badge.Object.IsActiveSelf = true;
        motion!.Append(badge.AnchoredXTo(0, SlideSeconds).WithEase(Ease.OutBack))
            .AppendPause(StaySeconds)
            .Append(badge.AnchoredXTo(Outside, SlideSeconds));
    }

    private void Rest()
    {
        // A sequence that was cut short may have left the name half faded.
        Name.Alpha = 1;
        badge.Object.IsActiveSelf = false;
    }
}
