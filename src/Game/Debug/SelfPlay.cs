using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Economy;
using Game.Services;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using Tutorial.Managers;
using Tutorial.UI;
using UI.Screens;
using UI.Screens.Rewards;

namespace Game.Debug;

/// <summary>
/// Plays like somebody who has nothing but a mouse: follows the guide, buys what can be paid, pulls back all the way, keeps to the road, and
/// leaves the result. Tests and long runs without a person use it.
/// </summary>
public sealed class SelfPlay : Component
{
    /// <summary>Before each thing that it does.</summary>
    private const double ThoughtSeconds = 0.6;

    /// <summary>From letting go to the run. Where something covered the launcher there will be none.</summary>
    private const double LaunchSeconds = 0.5;

    /// <summary>How far it looks ahead: as far as it comes in so long, but at least so many metres.</summary>
    private const float LooksAheadSeconds = 0.6f;
    private const float LooksAheadMetres = 10;

    /// <summary>Parts of the window's height for each degree off the road.</summary>
    private const float SteeringPerDegree = 0.006f;

    private PlayerInput mouse = null!;
    private Screen screen = null!;
    private UserInterface userInterface = null!;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public TutorialManager Tutorials { get; set; } = null!;

    private static WhirlixController? Whirlix => CurrentWhirlix.Instance.Controller;

    private Vector2 Middle => screen.Size / 2;

    /// <summary>Where a thumb steers without hiding the whirlix.</summary>
    private Vector2 Thumb => new(screen.Width / 2, screen.Height / 5);

    protected override void OnCreated() =>
        (mouse, screen, userInterface) = (World.Get<PlayerInput>(), World.Get<Screen>(), World.Get<UserInterface>());

    protected override void OnStarted() => Play().Forget("The game that plays itself");

    private async Task Play()
    {
        while (true)
        {
            await Wait(ThoughtSeconds);
            if (World.FindFirst<RewardRevealContinueActionView>() is { IsInteractable: true } wayOn)
                await Click(wayOn.Button);
            else if (World.FindFirst<TutorialScreenController>() is { WayOn: { } shown })
                await Click(shown);
            else if (GameEvents.CurrentPopup == ScreenType.EnergyScreen)
                await GetEnergy();
            else if (Tutorials.IsBusy || !GameEvents.IsIdleScreenFree || GameEvents.IsTransitionShowing || Whirlix is not { HasLaunched: false })
                continue;
            else if (FindUpgrade() is { } upgrade)
                await Click(upgrade);
            else if (World.FindAll<SpinnerUpgradeButton>().FirstOrDefault(card => Sales.CanBuyForDiamonds(card.Type)) is { } dear)
                await Click(dear.Card.DiamondButton);
            else
                await Run();
        }
    }

    private SpinnerUpgradeButton? FindUpgrade() =>
        World.FindAll<SpinnerUpgradeButton>().Where(card => Sales.CanBuy(card.Type)).MinBy(card => Sales.PriceOf(card.Type));

    /// <summary>If it can't pay for that, it comes back tomorrow.</summary>
    private async Task GetEnergy()
    {
        if (World.FindAll<PackSeller>().Find(static pack => pack.Row.Button.IsUsable) is { } pack)
            await Click(pack.Row.Button);
        else
            DebugTimeShift.ShiftTime(TimeSpan.FromDays(1));

        await Wait(ThoughtSeconds);
        await Click(World.FindAll<IconButton>().First(static button => button.Object.Name == "Close"));
    }

    private async Task Click(Component button)
    {
        mouse.Send(InputEvent.Press(userInterface.Space.ToPixels(button.Object.Require<UiRect>().WorldCenter)));
        await Wait(0.1);
        mouse.Send(InputEvent.Release());
    }

    private async Task Run()
    {
        mouse.Send(InputEvent.Press(Middle));
        await Wait(0.2);
        mouse.Send(InputEvent.Move(Middle - new Vector2(0, screen.Height / 4)));
        await Wait(0.5);
        mouse.Send(InputEvent.Release());
        await Wait(LaunchSeconds);
        if (Whirlix is not { IsSpinning: true })
            return;

        mouse.Send(InputEvent.Press(Thumb));
        // Measurements are taken while it steers, so it must not allocate in every frame.
        var course = World.FindFirst<LevelCourse>();
        await World.Tasks.Until(() => !Steer(course), DestroyToken);
        mouse.Send(InputEvent.Release());
    }

    /// <returns>False when there is nothing left to steer.</returns>
    private bool Steer(LevelCourse? course)
    {
        if (Whirlix is not { IsSpinning: true } whirlix)
            return false;

        mouse.Send(InputEvent.Move(Thumb + new Vector2(TurnToRoad(whirlix, course) * SteeringPerDegree * screen.Height, 0)));
        return true;
    }

    /// <summary>In degrees, to the right. Leaning towards the road on a rail would make it fall off.</summary>
    private static float TurnToRoad(WhirlixController whirlix, LevelCourse? course)
    {
        if (whirlix.IsOnRail)
            return 0;

        var place = whirlix.Transform.Position;
        var reach = MathF.Max(LooksAheadMetres, whirlix.GetPlanarSpeedKmh() / 3.6f * LooksAheadSeconds);
        var ahead = course?.Ground.PoseAt(place.Z + reach, 0).Position ?? place + Vector3.UnitZ;
        return Vectors.SignedAngle(whirlix.GetTravelDirection(), (ahead - place).Planar(), Vector3.UnitY);
    }

    private Task Wait(double seconds) => World.Tasks.Delay(seconds, ClockKind.Unscaled, DestroyToken);
}
