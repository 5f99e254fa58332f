/*
 * Checks that a tap on the place where a button will come to rest counts as a click while the
 * button is still sliding in. The press comes 0, 3 or 10 frames after the entry begins, and the
 * release a few frames later.
 */
using Engine.Input;
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class QuickEntryTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(10)]
    public void A_tap_in_haste_meets_a_button_that_still_comes(int framesBefore)
    {
        var taps = 0;
        UiRect button = null!;
        game.Do(() =>
        {
            var screen = new SceneObject("Canvas", game.World.Scenes.Active).Add<Canvas>().Rect.Fill();
            var block = Block.Add(screen, "Buy", Tone.Green);
            block.AddControl<Button>().Clicked += () => taps++;
            button = block.Rect.At(44, 600, 144, 144);
        });
        // The place is taken before the entry begins, while the button is still where it will
        // rest.
        var place = game.World.Get<UserInterface>().Space.ToPixels(button.WorldCenter);
        game.Do(() => button.ParentRect!.Object.BringsIn((button, SlideDirection.FromLeft)));

        game.RunFrames(framesBefore);
        game.World.Get<PlayerInput>().Send(InputEvent.Press(place));
        game.RunFrames(5);
        game.World.Get<PlayerInput>().Send(InputEvent.Release());
        game.RunFrames(1);

        Assert.Equal(1, taps);
    }
}
