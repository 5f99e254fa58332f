using Engine.UI;

namespace Game.UI;

/// <summary>A golden bar in a dark pill.</summary>
public sealed class ProgressBar : UiComponent
{
    private UiRect bar = null!;
    private float value;

    /// <summary>0 to 1. The bar keeps its round ends, so it never gets shorter than it is high.</summary>
    public float Value
    {
        get => value;
        set
        {
            this.value = Numbers.Clamp01(value);
            bar.AnchorMax = new Vector2(this.value, 1);
            bar.Object.IsActiveSelf = this.value > 0;
        }
    }

    public static ProgressBar Add(UiRect parent, string name, float height = 40)
    {
        var rect = parent.AddImage(name, new PillSprite(0.8f)).Rect;
        // The track leaves room for the shortest bar, so that 0 to 1 covers what is left.
        var shortest = height - 14;
        var track = rect.NewChild("Track").Fill(7, 7, 7 + shortest, 7);
        var fill = track.AddImage("Bar", Parts.GoldenBar(shortest / 2));
        fill.Rect.Fill(right: -shortest);
        return rect.Object.Add(new ProgressBar { bar = fill.Rect });
    }
}
