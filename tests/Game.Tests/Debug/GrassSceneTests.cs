/*
 * Walks through the scene named grass, first by key and then by dragging, and reads the share of
 * grass that still stands from its label. The cutter is off during the first walk and on during
 * the second, so only the second may change the number. At the end the navigator leads on to the
 * scene named surfaces, which runs for 60 frames.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Debug.Walk;
using TheOrvanel;

namespace Game.Tests.Debug;

public sealed class GrassSceneTests : IDisposable
{
    private readonly TestScene game = new("grass");

    private GameWorld World => game.World;

    public void Dispose() => game.Dispose();

    [Fact]
    public void One_walks_by_keys_or_by_dragging_and_mows_and_goes_on_to_the_next_scene()
    {
        var (walker, standing) = (World.FindFirst<PlayerMover>()!.Transform, Standing());
        // Read after Standing has run its frames, so that whatever the walker does while the grass
        // appears isn't counted.
        var start = walker.Position;
        game.Press(Key.Up, frames: 60);
        Assert.Equal(5, walker.Position.Z - start.Z, 0.3f);
        // The walk alone must not mow, as the cutter is switched on only below.
        Assert.Equal("100.0%", standing.Text);

        walker.Object.Require<GrassCutter>().Enabled = true;
        var middle = World.Get<Screen>().Size / 2;
        World.Get<PlayerInput>().Send(InputEvent.Press(middle));
        game.RunFrames(1);
        // The pointer is moved 80 to the right and never released, so the walker keeps going for
        // the 120 frames that follow.
        World.Get<PlayerInput>().Send(InputEvent.Move(middle + new Vector2(80, 0)));
        game.RunFrames(120);
        Assert.True(walker.Position.X > start.X + 0.5f);
        Assert.NotEqual("100.0%", standing.Text);

        // The second button leads forward, the first one back.
        game.Do(World.FindFirst<SceneNavigator>()!.Object.GetAllInChildren<Button>()[1].Click);
        game.RunUntil(() => World.Scenes.Active.Name == "surfaces");
        game.RunFrames(60);
    }

    private Label Standing()
    {
        // The label is read only when the grass is there and has had two frames.
        game.RunUntil(() => World.FindFirst<GrassSystem>() is not null);
        game.RunFrames(2);
        return World.FindFirst<GrassCutPercentageUI>()!.Object.Require<Label>();
    }
}
