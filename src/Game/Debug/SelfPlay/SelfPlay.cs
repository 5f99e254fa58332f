using Engine.Content;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Economy;
using Game.Services;
using Kestrun.Whirlix;
using Tutorial.Managers;

namespace Game.Debug;

/// <summary>
/// Plays like somebody who has nothing but a mouse: follows the guide, buys what can be paid, pulls back, keeps to the road, and leaves the
/// result. Tests and long runs without a person use it. How well it does all that is up to its <see cref="Pilot"/>.
/// </summary>
public sealed class SelfPlay(Pilot pilot) : Component
{
    /// <summary>From letting go to the run. Where something covered the launcher there will be none.</summary>
    private const double LaunchSeconds = 0.5;

    /// <summary>Parts of the window's height for each degree off the way.</summary>
    private const float SteeringPerDegree = 0.006f;

    /// <summary>Above this a boost would be wasted.</summary>
    private const float BoostBelowKmh = 60;

    /// <summary>Of the wheel. No list is longer.</summary>
    private const int MostTurns = 30;

    /// <summary>Players mean all the way when they pull all the way.</summary>
    internal const float PullBeyond = 1.1f;

    /// <summary>With the same errors each time, so that a pilot plays the same game again.</summary>
    private readonly Random random = new(1);
    private int runs;

    private PlayerInput mouse = null!;
    private Screen screen = null!;
    private UserInterface userInterface = null!;
    private LauncherHandlingSO launcher = null!;
    private Errands errands = null!;

    [Inject]
    public TutorialManager Tutorials { get; set; } = null!;

    private static WhirlixController? Whirlix => CurrentWhirlix.Instance.Controller;

    private Vector2 Middle => screen.Size / 2;

    /// <summary>Where a thumb steers without hiding the whirlix.</summary>
    private Vector2 Thumb => new(screen.Width / 2, screen.Height / 5);

    protected override void OnCreated()
    {
        (mouse, screen, userInterface) = (World.Get<PlayerInput>(), World.Get<Screen>(), World.Get<UserInterface>());
        launcher = World.Settings<LauncherHandlingSO>();
        errands = Object.Add(new Errands(pilot));
    }

    protected override void OnStarted() => Play().Forget("The game that plays itself");

    private async Task Play()
    {
        while (true)
        {
            await Wait(pilot.ThinksSeconds);
            if (errands.FindWayOn() is { } way)
                await Click(way);
            else if (GameEvents.CurrentPopup == ScreenType.EnergyScreen)
                await GetEnergy();
            else if (Tutorials.IsBusy || !GameEvents.IsIdleScreenFree || GameEvents.IsTransitionShowing || Whirlix is not { HasLaunched: false })
                continue;
            else if (errands.FindWish() is { } wish)
                await Click(wish);
            else
                await Run();
        }
    }

    /// <summary>If it can't pay for that, it comes back tomorrow.</summary>
    private async Task GetEnergy()
    {
        if (World.FindAll<PackSeller>().Find(static pack => pack.Row.Button.IsUsable) is { } pack)
            await Click(pack.Row.Button);
        else
            DebugTimeShift.ShiftTime(TimeSpan.FromDays(1));

        await Wait(pilot.ThinksSeconds);
        await Click(errands.FindClose()!);
    }

    private async Task Click(Component button)
    {
        await BringIntoView(button);
        mouse.Send(InputEvent.Press(userInterface.Space.ToPixels(button.Object.Require<UiRect>().WorldCenter)));
        await Wait(0.1);
        mouse.Send(InputEvent.Release());
    }

    private async Task BringIntoView(Component button)
    {
        if (button.Object.GetInParents<ScrollView>() is not { } list)
            return;

        var place = button.Object.Require<UiRect>();
        mouse.Send(InputEvent.Move(userInterface.Space.ToPixels(list.Rect.WorldCenter)));
        for (var turns = 0; turns < MostTurns && !list.Rect.ContainsWorld(place.WorldCenter); turns++)
        {
            mouse.Send(InputEvent.Wheel(new Vector2(0, place.WorldCenter.Y < list.Rect.WorldCenter.Y ? -1 : 1)));
            await Wait(0.1);
        }
    }

    private async Task Run()
    {
        await Pull();
        if (Whirlix is not { IsSpinning: true })
            return;

        mouse.Send(InputEvent.Press(Thumb));
        // Measurements are taken while it steers, so it must not allocate in every frame.
        var helm = new Helm(pilot, World, leavesRoad: ++runs % 2 == 0);
        await World.Tasks.Until(() => !Steer(helm), DestroyToken);
        mouse.Send(InputEvent.Release());
    }

    private async Task Pull()
    {
        var pull = launcher.FullPullPixels / LauncherHandlingSO.ReferenceHeight * screen.Height
            * float.Lerp(pilot.LeastPull, PullBeyond, random.NextSingle());
        var aside = pull * pilot.AimError * ((random.NextSingle() * 2) - 1);
        mouse.Send(InputEvent.Press(Middle));
        await Wait(0.2);
        mouse.Send(InputEvent.Move(Middle + new Vector2(aside, -pull)));
        await Wait(0.5);
        mouse.Send(InputEvent.Release());
        await Wait(LaunchSeconds);
    }

    /// <returns>False when there is nothing left to steer.</returns>
    private bool Steer(Helm helm)
    {
        if (Whirlix is not { IsSpinning: true } whirlix)
            return false;

        mouse.Send(InputEvent.Move(Thumb + new Vector2(helm.TurnNow(whirlix, World.Clock.Time) * SteeringPerDegree * screen.Height, 0)));
        if (pilot.BuysBoosters && whirlix.GetPlanarSpeedKmh() < BoostBelowKmh && whirlix.Boost.CanStartBoost)
            FireBoost();

        return true;
    }

    private void FireBoost()
    {
        mouse.Send(InputEvent.Key(Key.Space, down: true));
        mouse.Send(InputEvent.Key(Key.Space, down: false));
    }

    private Task Wait(double seconds) => World.Tasks.Delay(seconds, ClockKind.Unscaled, DestroyToken);
}
