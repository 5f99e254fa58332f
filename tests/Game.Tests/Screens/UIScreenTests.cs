/*
 * Checks which CanvasGroup a UIScreen fades in: the first below it, or the one given to
 * SetCanvasGroup before Show. Alpha is read straight after Show, when the fading group is still at
 * 0.
 */
using Engine.UI;
using Game.Tests.UI;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class UIScreenTests : IDisposable
{
    private readonly UiWorld ui = new();

    public void Dispose() => ui.Dispose();

    [Fact]
    public void A_screen_fades_in_by_its_first_group_or_the_chosen_one()
    {
        CanvasGroup first = null!, second = null!;
        var screen = ui.World.Build("Screen", ui.Canvas.Transform, root =>
        {
            (first, second) = (root.Add<UiRect>().NewChild<CanvasGroup>("First"), root.Require<UiRect>().NewChild<CanvasGroup>("Second"));
            root.Add<UIScreen>();
        }).Require<UIScreen>();

        screen.Show(new ScreenSettings("Test"));
        Assert.Equal((0, 1), (first.Alpha, second.Alpha));
        // Lets the first fade end, as the last check expects this group at 1.
        ui.Run(0.2);

        screen.Hide(destroy: false);
        screen.SetCanvasGroup(second);
        screen.Show(new ScreenSettings("Test"));
        Assert.Equal((1, 0), (first.Alpha, second.Alpha));
    }
}
