using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>The interface over a run: the distance, the way to the finish, what is earned, the speed, and the boost.</summary>
public sealed class RunHud
{
    public RunHud(UiRect screen)
    {
        Root = screen.NewChild("Run").Fill();
        var (left, right) = (WindowSide.Left(Root), WindowSide.Right(Root));
        Distance = Root.AddText("Distance", "", Theme.Display(148));
        Distance.SmallestSize = 90;
        Distance.Rect.At(301, 31, 530, 170);
        Airtime = AirtimeRow.Add(Root);
        Found = FoundCoins.Add(left);
        Way = WayBar.Add(right);
        Speed = SpeedGauge.Add(left, "Speed");
        Speed.Rect.At(48, 1610, 256, 256);
        Boost = Block.Add(right, "Boost", Tone.Yellow, radius: 70, lip: 18);
        Boost.Rect.At(806, 1632, 212, 212);
        Boost.Face.AddIcon("rocket", shadow: 5).Rect.Around(108, 80, 180, 180);
        Boost.AddControl<QLButton>();
        BoostCaption = Boost.Face.AddText("Caption", "", Theme.Text(46));
        BoostCaption.SmallestSize = 30;
        BoostCaption.Rect.Around(106, 168, 190, 60);
        Hand = SteeringHand.Add(Root);
        Retry = LaunchHud.AddRetry(right);
    }

    public UiRect Root { get; }

    public Label Distance { get; }

    public AirtimeRow Airtime { get; }

    public FoundCoins Found { get; }

    public WayBar Way { get; }

    public SpeedGauge Speed { get; }

    public Block Boost { get; }

    public Label BoostCaption { get; }

    public SteeringHand Hand { get; }

    public IconButton Retry { get; }
}
