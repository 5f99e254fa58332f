/*
 * Shows a plate with the time left while coins count threefold, and hides it when that is over.
 * Add builds it hidden, and Refresh then brings it, updates it or takes it away, depending on the
 * time it is given. The last second shown is remembered, so that calls in every frame do little
 * work.
 */
using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards;

/// <summary>Tells how long coins still count threefold. It stands where the player could triple them for an advert otherwise.</summary>
public sealed class AutoCoinX3ActiveTimerView : UiComponent
{
    private const float Width = 620;
    private const float WidthWithoutHours = 530;
    private const float Height = 128;

    private PopScaleVisibilityAnimator place = null!;
    private Label time = null!;
    private int shownSeconds;

    public static AutoCoinX3ActiveTimerView Add(UiRect parent, float x, float y)
    {
        var plate = parent.AddImage("AutoCoin", new PillSprite()).Rect.Around(x, y, Width, Height);
        plate.AddIcon("coin", shadow: 0).Rect.Around(82, 64, 104, 104);
        plate.AddText("Factor", "x3", Theme.Display(86, Theme.Gold)).Rect.Around(202, 62, 120, 110);
        plate.AddIcon("clock", shadow: 0).Rect.Around(312, 64, 76, 76);
        var time = plate.AddText("Time", "", Theme.Text(60));
        (time.Alignment, time.SmallestSize) = (new Vector2(0, 0.5f), 40);
        time.Rect.Fill(left: 364, right: 20);
        var view = plate.Object.Add(new AutoCoinX3ActiveTimerView { place = plate.Object.Add<PopScaleVisibilityAnimator>(), time = time });
        view.HideTimer();
        return view;
    }

    /// <summary>May be called in every frame.</summary>
    /// <param name="remaining">Zero hides it.</param>
    public void Refresh(TimeSpan remaining)
    {
        if (remaining <= TimeSpan.Zero)
        {
            HideTimer();
            return;
        }

        // Only when hidden, or each frame would start the appearance again.
        if (!Object.IsActiveSelf)
            place.Show();

        // Fractions are cut off, so 59.9 and 59.2 both give 59 and the text is written once for
        // them.
        var seconds = (int)remaining.TotalSeconds;
        if (seconds == shownSeconds)
            return;

        shownSeconds = seconds;
        time.Text = GameUtility.FormatClock(remaining);
        // From one hour on the clock needs more room: 59:59 gets 530, a full hour 620.
        Rect.Size = new Vector2(remaining.TotalHours < 1 ? WidthWithoutHours : Width, Height);
    }

    public void HideTimer()
    {
        if (Object.IsActiveSelf)
            place.HideImmediate();
    }
}
