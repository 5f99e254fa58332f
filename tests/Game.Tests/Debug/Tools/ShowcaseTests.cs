/*
 * Drives the showcase scene with keys and mouse input, as a visitor would. The constructor loads
 * the scene and waits for its level, and each test then sends input, runs frames and looks at the
 * switcher, the camera or the particles. Frames must run between two inputs for the scene to act
 * on the first.
 */
using System.Numerics;
using Engine.Effects;
using Engine.Input;
using Engine.Platform;
using Game.Debug.Tools.Showcase;
using Game.World;

namespace Game.Tests.Debug.Tools;

public sealed class ShowcaseTests : IDisposable
{
    private readonly TestScene game = new("showcase");
    private readonly ShowcaseSwitcher switcher;

    public ShowcaseTests()
    {
        switcher = game.World.FindFirst<ShowcaseSwitcher>()!;
        game.RunUntil(() => game.World.FindFirst<LevelCourse>() is not null);
        game.RunFrames(2);
    }

    private PlayerInput Input => game.World.Get<PlayerInput>();

    private Vector3 Eye => game.World.FindFirst<ShowcaseOrbitCamera>()!.Transform.Position;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_exhibit_can_be_shown_and_the_first_follows_the_last()
    {
        // One press for each exhibit goes once around, back to index 0. One step back from there
        // must reach the last.
        for (var i = 0; i < switcher.All.Count; i++)
            game.Press(Key.Digit2, frames: 1);

        Assert.Equal(0, switcher.Shown);
        game.Press(Key.Digit1);
        Assert.Equal(switcher.All.Count - 1, switcher.Shown);
        game.Press(Key.Left);
        // Levels itself is the number of the last level, whereas the last exhibit has the index
        // Count - 1.
        Assert.Equal(switcher.Levels, switcher.Level);
    }

    [Fact]
    public void The_mouse_turns_the_view_brings_it_closer_and_throws_particles()
    {
        var middle = game.World.Get<Screen>().Size / 2;
        var (start, distance) = (Eye, Vector3.Distance(Eye, Subject()));
        Input.Send(InputEvent.Move(middle));
        game.RunFrames(1);
        Input.Send(InputEvent.Button(1, down: true));
        game.RunFrames(1);
        Input.Send(InputEvent.Move(middle + new Vector2(200, 0)));
        game.RunFrames(60);
        Input.Send(InputEvent.Button(1, down: false));
        // A turn keeps the distance to the subject while the eye itself moves far. Checking both
        // tells an orbit from a zoom or a standstill.
        Assert.Equal(distance, Vector3.Distance(Eye, Subject()), 0.1f);
        Assert.True(Vector3.Distance(Eye, start) > distance / 2);

        Input.Send(InputEvent.Wheel(new Vector2(0, 3)));
        game.RunFrames(60);
        Assert.True(Vector3.Distance(Eye, Subject()) < 0.8f * distance);

        Input.Send(InputEvent.Press(middle with { Y = 100 }));
        game.RunFrames(10);
        Assert.Contains(game.World.FindAll<ParticleSystem>(), static system => system.Count > 0);
        Input.Send(InputEvent.Release());
        // Released, the mouse throws no more, and 180 frames are enough for the last particles to
        // vanish.
        game.RunFrames(180);
        Assert.DoesNotContain(game.World.FindAll<ParticleSystem>(), static system => system.Count > 0);
    }

    /// <summary>
    /// Looked up at each call, so that distances refer to where the subject is now. First throws if
    /// no child has such a name.
    /// </summary>
    private Vector3 Subject() =>
        switcher.Transform.Children.First(static child => child.Object.Name.StartsWith("Whirlix", StringComparison.Ordinal)).Position;
}
