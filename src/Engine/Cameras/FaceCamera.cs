using Engine.Graphics;

namespace Engine.Cameras;

/// <summary>Turns its object towards a camera, upright, so that it is seen from the front.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class FaceCamera : Component, ILateUpdate
{
    /// <summary>Without one the object stays as it is.</summary>
    public Camera? TargetCamera { get; set; }

    public void LateUpdate()
    {
        if (TargetCamera.Exists())
            Transform.Rotation = Rotations.Look(TargetCamera.Transform.Position - Transform.Position);
    }
}
