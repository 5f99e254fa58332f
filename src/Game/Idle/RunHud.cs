/*
 * Builds the tree of the run's interface in its constructor and keeps the parts in get-only
 * properties for others to fill; RunFigures, for one, writes distance, way and speed. The class
 * itself updates nothing afterwards.
 */
using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>The interface over a run: the distance, the way to the finish, what is earned, the speed, and the boost.</summary>
public sealed class RunHud
{
    public RunHud(UiRect screen)
    {
        Root = screen.NewChild("Run").Fill();
        // Coins, gauge, way bar and buttons have one of these sides as parent, while distance,
        // airtime and the steering hand lie in Root itself.
        var (left, right) = (WindowSide.Left(Root), WindowSide.Right(Root));
        Distance = Root.AddText("Distance", "", Theme.Display(148));
        Distance.SmallestSize = 90;
        Distance.Rect.At(301, 31, 530, 170);
        Airtime = AirtimeRow.Add(Root);
        Found = FoundCoins.Add(left);
        Way = WayBar.Add(right);
        Speed = SpeedGauge.Add(left, "Speed");
        Speed.Rect.At(48, 1610, 256, 256);
        Boost = BoostButton.Add(right, "Boost");
        Boost.Rect.At(806, 1632, 212, 212);
        SteeringHand.Add(Root);
        Restart = RestartQuestion.Add(LaunchHud.AddRetry(right));
    }

    public UiRect Root { get; }

    public Label Distance { get; }

    public AirtimeRow Airtime { get; }

    public FoundCoins Found { get; }

    public WayBar Way { get; }

    public SpeedGauge Speed { get; }

    public BoostButton Boost { get; }

    public RestartQuestion Restart { get; }
}
