/*
 * Tests the debug console by its surface, over screens without a whole game. Methods are added by
 * the tests, which then search, tap or press Enter and compare what has run. Taps go to fixed
 * places in the window, so a change to the layout of the console means new numbers in Places.
 * Other tests lock the console while it is open and try hotkeys with several modifiers held.
 */
using System.Numerics;
using BrenvicV3;
using Engine.Input;
using Game.Core;
using Game.Debug;
using Game.Debug.Overlays;
using Game.UI;

namespace Game.Tests.Debug;

public sealed class DebugConsoleTests
{
    /// <summary>In pixels from the upper left corner of a window of 540 x 960.</summary>
    private static readonly (Vector2 Search, Vector2 FirstButton, Vector2 Cross) Places = (new(200, 48), new(30, 108), new(484, 13));

    [Fact]
    public void What_is_found_can_be_pressed_and_may_fail_or_bring_more()
    {
        using var game = new TestScreens();
        game.Do(() => DebugConsole.AddTo(game.World, isForced: true));
        var pressed = 0;
        // Grow throws on purpose, so its error is announced before the first tap.
        game.Errors.Expect("[Debug] 'Grow a tree' failed.");
        BrenvicAPI.AddDebugMethod("Grow a tree", Grow);
        game.RunFrames(2);
        game.Tap(game.World.FindFirst<TapArea>()!);
        Assert.True(DebugConsoleState.IsDebugConsoleOpen);
        Tap(Places.Search);
        // Written in another case and without the first word: the search must find 'Grow a tree'
        // all the same.
        game.World.Get<PlayerInput>().Send(InputEvent.Text("a TREE"));
        game.RunFrames(2);

        // The first tap makes Grow add 'Cut a tree 0', which fits the search as well. The second
        // tap must still hit Grow, so the new method may not push it from the first place, nor may
        // its failure take it away.
        Tap(Places.FirstButton);
        Tap(Places.FirstButton);

        Assert.Equal(2, pressed);

        Tap(Places.Cross);
        Assert.False(DebugConsoleState.IsDebugConsoleOpen);

        // Now it stands first, as the one that is pressed most.
        game.Tap(game.World.FindFirst<TapArea>()!);
        Tap(Places.FirstButton);
        Assert.Equal(3, pressed);

        // Places count from the top, while the tap counts from the bottom: the search at 48 is
        // tapped at 960 - 48 = 912.
        void Tap(Vector2 place) => game.Tap(place with { Y = 960 - place.Y });

        void Grow()
        {
            // The counter goes up while the name is made, before the exception, so a failed press
            // counts too. The number also keeps the added names apart.
            BrenvicAPI.AddDebugMethod($"Cut a tree {pressed++}", static () => { });
            throw new InvalidOperationException("There is no ground.");
        }
    }

    [Fact]
    public void Enter_presses_what_was_found_first_and_twice_what_does_harm()
    {
        using var game = new TestScreens();
        game.Do(() => DebugConsole.AddTo(game.World, isForced: true));
        var pressed = new List<string>();
        // Only the second method has a warning, and that is what makes its Enter different below.
        foreach (var name in (string[])["Fell a tree", "Fell all trees"])
            BrenvicAPI.Debug!.Add(new DebugMethod(name, "", () => pressed.Add(name)) { Warning = name == "Fell a tree" ? null : "No wood stays" });

        game.RunFrames(2);
        game.Tap(game.World.FindFirst<TapArea>()!);
        // Nothing has been searched for yet, so this must press neither method. Otherwise the
        // comparison below would find one entry too many.
        game.Press(Key.Enter);
        game.Tap(Places.Search with { Y = 960 - Places.Search.Y });
        // Fits both names. The one found first has no warning and runs at once.
        Enter("fell");
        // What is typed next takes the place of the last search.
        Enter("fell all");
        // 'fell all' fits only the method with the warning, which holds back the first Enter. The
        // list therefore still has one entry.
        Assert.Equal(["Fell a tree"], pressed);

        // The second Enter confirms the warning, with the search unchanged.
        game.Press(Key.Enter);
        game.RunFrames(2);
        Assert.Equal(["Fell a tree", "Fell all trees"], pressed);

        void Enter(string text)
        {
            game.World.Get<PlayerInput>().Send(InputEvent.Text(text));
            game.RunFrames(2);
            game.Press(Key.Enter);
            game.RunFrames(3);
        }
    }

    [Fact]
    public void Locked_while_it_is_open_it_takes_its_windows_along_and_gives_the_game_back()
    {
        using var game = new TestScreens();
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        game.Tap(game.World.FindFirst<TapArea>()!);
        game.Do(() => DebugOverlay.Toggle<QualityDebugOverlay>(game.World));
        game.RunFrames(2);

        // Called with the console open and an overlay beside it. Two frames later the open state,
        // the tap area and the overlay must be gone; a state left open would outlive the console.
        game.Do(game.World.FindFirst<DebugConsole>()!.Lock);
        game.RunFrames(2);

        Assert.False(DebugConsoleState.IsDebugConsoleOpen);
        Assert.Null(game.World.FindFirst<TapArea>());
        Assert.False(DebugOverlay.IsShown<QualityDebugOverlay>(game.World));
    }

    [Fact]
    public void A_hotkey_wants_its_modifiers_and_a_plain_one_wants_none()
    {
        using var game = new TestScreens();
        game.Do(() => DebugConsole.AddTo(game.World, isForced: true));
        var pressed = new List<string>();
        Add("plain", HotkeyModifier.None);
        Add("shifted", HotkeyModifier.Shift);

        // Four rounds with the same key: nothing held runs the plain one, Shift runs the shifted
        // one, Shift with Control runs it again, and Control alone runs none. So a further
        // modifier doesn't hinder a hotkey that has its own, but it does hinder one without any.
        foreach (var held in (Key[][])[[], [Key.Shift], [Key.Shift, Key.Control], [Key.Control]])
        {
            Hold(held, isDown: true);
            game.Press(Key.F5);
            // Released before the next round, or the modifiers would add up.
            Hold(held, isDown: false);
        }

        Assert.Equal(["plain", "shifted", "shifted"], pressed);

        void Add(string name, HotkeyModifier modifiers) =>
            BrenvicAPI.Debug!.Set(new DebugMethod(name, "", () => pressed.Add(name)) { Hotkey = new HotkeyCombo(modifiers, Key.F5) });

        void Hold(Key[] keys, bool isDown) =>
            Array.ForEach(keys, key => game.World.Get<PlayerInput>().Send(InputEvent.Key(key, isDown)));
    }
}
