using Engine.UI;

namespace Game.UI;

/// <summary>A golden bar with a knob to drag.</summary>
public static class SliderBar
{
    public static Slider Add(UiRect parent, string name, float value)
    {
        // The whole height takes the finger; the bar in it is thinner.
        var touch = parent.NewChild<Image>(name);
        touch.Color = Color.Clear;
        var groove = touch.Rect.AddImage("Groove", new PillSprite(0.8f)).Rect.Fill(0, 30, 0, 30);
        var track = groove.NewChild("Track").Fill(7, 7, 7, 7);
        var bar = track.AddImage("Bar", Parts.GoldenBar(radius: 13));
        bar.Rect.Fill();
        var knob = track.AddImage("Knob", Parts.Knob).Rect;
        knob.Hang(new Vector2(0, 0.5f), 0, 0, 64, 64);
        var slider = touch.Object.Add<Slider>();
        (slider.FillRect, slider.Handle, slider.Value) = (bar.Rect, knob, value);
        (slider.Target, slider.Tints) = (bar, Theme.LitByMouse);
        return slider;
    }
}
