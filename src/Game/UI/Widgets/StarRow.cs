using Engine.UI;

namespace Game.UI;

/// <summary>A row of stars. The player taps the last one that should shine.</summary>
public sealed class StarRow : UiComponent
{
    private static readonly PictureSprite Shining = Parts.Picture("star");
    private static readonly PictureSprite Pale = Parts.Picture("star-unlit");

    private Image[] stars = [];

    /// <summary>With the number of stars up to the tapped one.</summary>
    public event Action<int>? Tapped;

    public int Lit
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < stars.Length; i++)
                stars[i].Sprite = i < value ? Shining : Pale;
        }
    }

    /// <summary>From the first to the last.</summary>
    public IEnumerable<QLButton> Buttons => stars.Select(static star => star.Object.Require<QLButton>());

    /// <param name="step">From one star to the next.</param>
    public static StarRow Add(UiRect parent, int count, float size, float step)
    {
        var rect = parent.NewChild("Stars");
        var row = rect.Object.Add(new StarRow { stars = [.. Enumerable.Range(0, count).Select(_ => rect.AddIcon("star"))] });
        for (var i = 0; i < count; i++)
        {
            var (star, number) = (row.stars[i], i + 1);
            star.Rect.Hang(new Vector2(0.5f), (i - ((count - 1) / 2f)) * step, 0, size, size);
            star.IsHitTarget = true;
            star.Object.Add<QLButton>().Clicked += () => row.Tapped?.Invoke(number);
        }

        row.Lit = 0;
        return row;
    }
}
