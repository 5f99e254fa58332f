using System.Numerics;
using BrenvicV3;
using Engine.Input;
using Game.Debug;

namespace Game.Tests.Debug;

[Collection("Static game state")]
public sealed class DebugConsoleTests
{
    /// <summary>In pixels from the upper left corner of a window of 540 x 960.</summary>
    private static readonly (Vector2 Opener, Vector2 Search, Vector2 FirstButton) Places = (new(30, 596), new(200, 48), new(30, 108));

    [Fact]
    public void What_is_found_can_be_pressed_and_may_fail_or_bring_more()
    {
        using var game = new TestScreens();
        DebugConsole.AddTo(game.World);
        var pressed = 0;
        BrenvicAPI.AddDebugMethod("Grow a tree", Grow);
        game.RunFrames(2);
        Tap(Places.Opener);
        Tap(Places.Search);
        game.World.Get<PlayerInput>().Send(InputEvent.Text("a TREE"));
        game.RunFrames(2);

        Tap(Places.FirstButton);
        Tap(Places.FirstButton);

        Assert.Equal(2, pressed);
        Assert.All(game.Errors, static error => Assert.StartsWith("[Debug] 'Grow a tree' failed.", error));

        void Tap(Vector2 place) => game.Tap(place with { Y = 960 - place.Y });

        void Grow()
        {
            BrenvicAPI.AddDebugMethod($"Cut a tree {pressed++}", static () => { });
            throw new InvalidOperationException("There is no ground.");
        }
    }
}
