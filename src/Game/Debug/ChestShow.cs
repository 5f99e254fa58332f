using Engine.Cameras;
using Engine.Graphics;
using SpinnerChest;
using SpinnerChest.Idle;

namespace Game.Debug;

/// <summary>
/// The place where chests are opened, without the game around it: one chest after another, the first after
/// <see cref="SecondsClosed"/>. <c>./play --scene chest</c>
/// </summary>
public sealed class ChestShow(IChestArea area) : Component, IFrameUpdate
{
    private const string SceneName = "chest";
    private const float SecondsClosed = 5;
    private const float SecondsOpen = 4;

    private float time;

    public static void Register(SceneManager scenes) => scenes.Register(SceneName, static (root, _, _) =>
    {
        var camera = new SceneObject("Camera", root.Transform);
        camera.Add<Camera>();
        camera.Add<CameraBrain>();
        var area = new SceneObject("ChestArea", root.Transform);
        area.Add(new ChestShow(area.Add(new SpinnerIdleChestAreaCoordinator())));
        return Task.CompletedTask;
    });

    public void FrameUpdate()
    {
        var last = time;
        time = Numbers.Repeat(time + World.Clock.Delta, SecondsClosed + SecondsOpen);
        if (time < last || !area.IsOpen)
            area.OpenForced();
        else if (last < SecondsClosed && time >= SecondsClosed)
            GameEvents.ChestOpening.Raise();
    }
}
