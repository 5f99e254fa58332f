using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Carries mountains and clouds along with the camera, so that they stay as far away as they look.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class Horizon : Component, ILateUpdate
{
    private RenderScene scene = null!;

    public void LateUpdate()
    {
        if (scene.MainCamera is { } camera)
            Transform.Position = camera.Transform.Position;
    }

    protected override void OnCreated() => scene = RenderScene.Of(World);
}
