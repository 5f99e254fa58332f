using Engine.UI;
using Game.Core;
using Tutorial.UI;

namespace Game.Tests.Tutorial;

public sealed class LockedButtonTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_press_lets_a_text_of_its_own_float_up_within_the_window()
    {
        var pool = game.Open<LockedButtonInfoPool>(ScreenType.Idle);
        var button = LockedButton.Add(pool.Rect, "Locked", "rocket", level: 2);
        button.Rect.At(0, 600, 144, 144);

        Press();
        game.RunFrames(12);
        Press();
        game.RunFrames(1);
        var texts = Find();
        Assert.Equal(["UNLOCKS AT LEVEL 2", "UNLOCKS AT LEVEL 2"], texts.Select(static text => text.Text));
        Assert.True(texts[0].Rect.WorldCenter.Y > texts[1].Rect.WorldCenter.Y + 5);
        Assert.All(texts, static text => Assert.True(text.Rect.WorldCenter.X >= text.Rect.Size.X / 2));

        game.RunFrames(50);
        Assert.Single(Find());
        game.RunFrames(12);
        Assert.Empty(Find());
        Assert.Empty(game.Errors);

        void Press() => game.Do(button.Object.Require<Button>().Click);

        List<Label> Find() =>
            game.World.FindAll<Label>().FindAll(static label => label.Object.IsActive && label.Text.StartsWith("UNLOCKS", StringComparison.Ordinal));
    }
}
