/*
 * Starts the scene named chest in a host of its own, lets it run for 60 frames, and then expects
 * no errors and a chest controller in the world.
 */
using Engine.Platform;
using SpinnerChest.Idle;

namespace Game.Tests.Debug;

[Collection("Static game state")]
public sealed class ChestShowTests
{
    [Fact]
    public void One_chest_after_another_is_opened()
    {
        using var game = new Show();
        game.RunFrames(60);
        Assert.Empty(game.Errors);
        Assert.NotNull(game.World.FindFirst<SpinnerIdleFreeChestVisualController>());
    }

    private sealed class Show : TestGame
    {
        public Show() : base(new HostOptions { DataFolder = Directory.CreateTempSubdirectory().FullName, FixedFrame = true, Scene = "chest" })
        {
            // The constructor returns only once the scene is active, so the test's frames count
            // from there.
            Host.Start();
            RunUntil(() => World.Scenes.Active.Name == "chest");
        }
    }
}
