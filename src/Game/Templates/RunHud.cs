using Engine.UI;
using Game.UI;

namespace Game.Templates;

/// <summary>The interface over a run: the distance, the way to the finish, and the speed.</summary>
public sealed class RunHud
{
    public RunHud(UiRect screen)
    {
        Root = screen.NewChild("Run").Fill();
        Distance = Root.AddText("Distance", "", Theme.Display(148));
        Distance.Rect.Around(540, 236, 700, 170);
        Course = ProgressBar.Add(Root, "Course");
        Course.Rect.At(300, 336, 480, 40);
        Marker = Course.Rect.AddIcon("spinner", shadow: 0, edge: 4).Rect;
        Marker.Size = new Vector2(84);
        Root.AddIcon("finish").Rect.Around(806, 338, 92, 92);
        Speed = SpeedGauge.Add(Root, "Speed");
        Speed.Rect.Around(176, 1738, 256, 256);

        Reward = CurrencyPill.Add(Root, "coin", "");
        Reward.Rect.Around(540, 470, 270, CurrencyPill.Height);
        Hint = Root.AddText("Hint", "", Theme.Display(62));
        Hint.SmallestSize = 36;
        Hint.Rect.Around(540, 1600, 980, 80);
    }

    public UiRect Root { get; }

    public Label Distance { get; }

    public ProgressBar Course { get; }

    /// <summary>Rides on the bar.</summary>
    public UiRect Marker { get; }

    public SpeedGauge Speed { get; }

    /// <summary>What the run has earned, once it is over.</summary>
    public CurrencyPill Reward { get; }

    public Label Hint { get; }
}
