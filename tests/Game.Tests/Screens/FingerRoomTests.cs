/*
 * Measures on a list of screens whether what can be pressed is at least 100 canvas units wide and
 * high. Each screen opens in a game of its own, prepared so that offers, a boost and a wrench are
 * there and energy is not. The size is not read from the layout but found by asking the user
 * interface what lies topmost at points around a control, so an overlapping neighbour makes a
 * control smaller.
 */
using System.Numerics;
using Boosters;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using SpinnerEnergySystem;
using Tickwell;
using UI.Screens;
using UI.Screens.IdleScreen;

namespace Game.Tests.Screens;

public sealed class FingerRoomTests
{
    /// <summary>In canvas units, of which the window is 1080 wide.</summary>
    private const float LeastSize = 100;

    private static readonly ScreenType[] Screens =
    [
        ScreenType.Idle, ScreenType.Settings, ScreenType.EnergyScreen, ScreenType.OutOfEnergyScreen, ScreenType.EnergyEmergencyBoostOffer,
        ScreenType.Booster, ScreenType.QuestList, ScreenType.StopedScreen, ScreenType.LevelCompleteScreen, ScreenType.BugReport, ScreenType.Rating,
    ];

    [Fact]
    public void All_that_can_be_pressed_is_large_enough_for_a_finger()
    {
        List<string> small = [];
        foreach (var screen in Screens)
        {
            using var game = StartFarOn();
            game.Open<UIScreen>(screen);
            // The offers exist only where there is an idle screen; elsewhere this does nothing.
            game.Do(() => game.World.FindFirst<IdleScreenController>()?.Offers.Show());
            game.RunFrames(120);
            var ui = game.World.Get<UserInterface>();
            // Controls that are covered or cut off at their own centre cannot be pressed there and
            // are left out. The check that some remain keeps a blank screen from passing.
            var controls = game.World.FindAll<Control>().FindAll(control => IsHit(ui, control, Vector2.Zero));
            Assert.NotEmpty(controls);
            small.AddRange(controls.FindAll(control => !HasRoom(ui, control)).Select(control => $"{screen}: {control.Object.Name}"));
        }

        Assert.Empty(small);
    }

    /// <summary>Far enough for all offers, and with a boost and a wrench, but without energy.</summary>
    private static TestScreens StartFarOn()
    {
        var game = new TestScreens();
        game.Do(static () => ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = 4);
        game.RunUntil(static () => Stopwatch.IsInitialized);
        game.RunFrames(70);
        game.Do(static () =>
        {
            TestGame.Service<BoostManager>().Start(BoostType.ProfitX2, TimeSpan.FromHours(1));
            TestGame.Service<SpinnerEnergyManager>().ResetToZero();
            TestGame.Service<CurrencyWallet>().Wrenches.Add(1);
        });
        return game;
    }

    /// <summary>
    /// Reach probes 200 points one unit apart, from -99.5 to 99.5 around the centre, and counts the
    /// hits. A control 100 wide is hit from -49.5 to 49.5, which makes 100 and passes; one of 90
    /// gets 90 hits and fails. A count never exceeds 200.
    /// </summary>
    private static bool HasRoom(UserInterface ui, Control control) =>
        Reach(ui, control, Vector2.UnitX) >= LeastSize && Reach(ui, control, Vector2.UnitY) >= LeastSize;

    /// <summary>From one edge to the other, across the middle.</summary>
    private static int Reach(UserInterface ui, Control control, Vector2 axis) =>
        Enumerable.Range(-(int)LeastSize, 2 * (int)LeastSize).Count(step => IsHit(ui, control, axis * (step + 0.5f)));

    /// <summary>
    /// The topmost object may be a label or picture inside the control, so its nearest control
    /// upwards is compared.
    /// </summary>
    private static bool IsHit(UserInterface ui, Control control, Vector2 aside) =>
        ui.TopmostAt(ui.Space.ToPixels(control.Rect.WorldCenter + aside))?.Object.GetInParents<Control>() == control;
}
