/*
 * Checks that a shine over a button keeps to the sweep time and pause it is given: the bars cross
 * the button's width of 300 within 0.2 seconds and then stand still during the long delay.
 */
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class UiMaskedShineSweepTests : IDisposable
{
    private readonly UiWorld ui = new();

    public void Dispose() => ui.Dispose();

    [Fact]
    public void A_shine_keeps_to_times_of_its_own()
    {
        var button = ui.Canvas.NewChild("Button").At(0, 0, 300, 100);
        var shine = UiMaskedShineSweep.Add(button, new BoxSprite(Color.White), motion: new ShineMotion { SweepDuration = 0.2f, LoopDelay = 10 });
        var bars = shine.Transform.Find("Bars")!;
        var start = bars.Position.X;
        ui.Run(0.3);
        var end = bars.Position.X;
        ui.Run(0.5);

        Assert.True(end > start + 300);
        Assert.Equal(end, bars.Position.X);
    }
}
