using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>The interface over a run: the distance, the way to the finish with the best run on it, the speed, and the boost.</summary>
public sealed class RunHud
{
    private readonly ProgressBar course;
    private readonly UiRect marker;
    private readonly UiRect best;

    public RunHud(UiRect screen)
    {
        Root = screen.NewChild("Run").Fill();
        Distance = Root.AddText("Distance", "", Theme.Display(148));
        Distance.Rect.Around(560, 108, 520, 170);
        course = ProgressBar.Add(Root, "Course");
        course.Rect.At(300, 208, 480, 40);
        best = course.Rect.AddImage("Best", new BoxSprite(Color.White, radius: 3)).Rect;
        best.Size = new Vector2(6, 26);
        Best = best.AddText("Distance", "", Theme.Text(30));
        Best.Rect.Around(3, 58, 300, 40);
        marker = course.Rect.AddIcon("spinner", shadow: 0, edge: 4).Rect;
        marker.Size = new Vector2(84);
        Root.AddIcon("finish").Rect.Around(806, 210, 92, 92);

        Speed = SpeedGauge.Add(Root, "Speed");
        Speed.Rect.Around(176, 1738, 256, 256);
        Boost = Block.Add(Root, "Boost", Tone.Yellow, radius: 70, lip: 18);
        Boost.Rect.At(806, 1632, 212, 212);
        Boost.Face.AddIcon("rocket", shadow: 5).Rect.Around(108, 80, 180, 180);
        Boost.AddControl<QLButton>();
        BoostCaption = Boost.Face.AddText("Caption", "", Theme.Text(46));
        BoostCaption.SmallestSize = 30;
        BoostCaption.Rect.Around(106, 168, 190, 60);
    }

    public UiRect Root { get; }

    public Label Distance { get; }

    /// <summary>Of the way to the finish, 0 to 1.</summary>
    public float Progress
    {
        set
        {
            course.Value = value;
            marker.AnchorMin = marker.AnchorMax = new Vector2(course.Value, 0.5f);
        }
    }

    /// <summary>Stands below its place on the bar.</summary>
    public Label Best { get; }

    /// <summary>Where the best run ended, of the way to the finish. Only what lies on the way is shown.</summary>
    public float BestProgress
    {
        set
        {
            best.Object.IsActiveSelf = value is > 0 and < 1;
            best.AnchorMin = best.AnchorMax = new Vector2(value, 0.5f);
        }
    }

    public SpeedGauge Speed { get; }

    public Block Boost { get; }

    public Label BoostCaption { get; }
}
