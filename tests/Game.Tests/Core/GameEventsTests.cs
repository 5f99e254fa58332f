/*
 * Checks the upgrade factors, raising and resetting of the static GameEvents hub, which is reset
 * before and after each test so that listeners and values don't leak into the next.
 */
using Game.Core;

namespace Game.Tests.Core;

public sealed class GameEventsTests : IDisposable
{
    public GameEventsTests() => GameEvents.Reset();

    public void Dispose() => GameEvents.Reset();

    [Fact]
    public void An_unset_upgrade_factor_counts_as_one_and_stays_one()
    {
        GameEvents.LauncherUpgradeFactor = 2;
        GameEvents.IncomeUpgradeFactor = 1.5f;

        // 2 × 1.5 × 1 = 3, where the 1 is the factor that was never set.
        Assert.Equal(3, GameEvents.GetUpgradeFactorProduct());
        Assert.Equal(1, GameEvents.WhirlixUpgradeFactor);
    }

    [Fact]
    public void A_listener_that_fails_keeps_neither_others_nor_the_raiser_from_going_on()
    {
        var heard = 0.0;
        // Subscribed first, so the second listener hears 5 only if raising goes on after the
        // exception.
        GameEvents.AddMoney += static _ => throw new InvalidOperationException("broken");
        GameEvents.AddMoney += amount => heard = amount;

        GameEvents.AddMoney.Raise(5);

        Assert.Equal(5, heard);
    }

    [Fact]
    public void A_reset_hub_has_no_listeners_and_its_first_values()
    {
        var calls = 0;
        GameEvents.PowerChanged += () => calls++;
        GameEvents.CurrentScreen = ScreenType.Shop;
        GameEvents.SetGoldDisplayHeld(true);

        GameEvents.Reset();

        // Raising has to work with no listener left, too.
        GameEvents.PowerChanged.Raise();
        Assert.Equal(0, calls);
        Assert.Equal(ScreenType.None, GameEvents.CurrentScreen);
        Assert.False(GameEvents.IsGoldDisplayHeld);
    }
}
