using Game.Tests.UI;
using Game.UI;
using Game.Upgrades;

namespace Game.Tests.Upgrades;

public sealed class RefusedPressTests : IDisposable
{
    private readonly UiWorld ui = new();

    public void Dispose() => ui.Dispose();

    [Fact]
    public void A_price_that_cannot_be_paid_shakes_when_pressed()
    {
        var card = UpgradeCard.Add(ui.Canvas, "Card", Tone.Red, "rocket");
        Assert.Equal((false, true), (ShakesWhenPressed(card, canPay: true), ShakesWhenPressed(card, canPay: false)));
    }

    private bool ShakesWhenPressed(UpgradeCard card, bool canPay)
    {
        card.ShowPrice("12", canPay);
        ui.Run(0.1);
        var price = card.Button.Obstacle!.Transform;
        var rest = price.LocalPosition;
        card.Button.PointerDown(default);
        ui.Run(0.1);
        var hasMoved = price.LocalPosition != rest;
        ui.Run(0.5);
        Assert.Equal(rest, price.LocalPosition);
        return hasMoved;
    }
}
