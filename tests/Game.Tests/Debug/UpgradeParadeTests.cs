/*
 * Adds a parade for level 9 to a running game, waits until an upgrade is presented and checks that
 * the spinner then wears the profile of that level.
 */
using Game.Core;
using Game.Debug;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Debug;

public sealed class UpgradeParadeTests
{
    [Fact]
    public void The_whirlix_of_later_rounds_also_shows_its_upgrades()
    {
        using var game = new RunningGame();
        game.Do(() => new SceneObject("Parade", game.World.Scenes.Persistent).Add(new UpgradeParade(level: 9)));
        var isShown = false;
        // Once true, it stays true, even if the presentation ends before the wait looks again.
        GameEvents.UpgradePresentationBusyChanged += isBusy => isShown |= isBusy;

        game.RunUntil(() => isShown);

        Assert.Equal(9, UpgradeableShellVisuals.Find(game.World, UpgradeableDeviceKind.Spinner)?.Profile?.Id);
    }
}
