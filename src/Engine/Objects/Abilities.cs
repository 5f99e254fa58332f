namespace Engine;

/// <summary>Called before every physics step, while the component is enabled. Forces and poses set here count in that step.</summary>
public interface IPhysicsStep
{
    void PhysicsStep();
}

/// <summary>Called once a frame, while the component is enabled.</summary>
public interface IFrameUpdate
{
    void FrameUpdate();
}

/// <summary>Called once a frame after all frame calls, task continuations and tweens. See <see cref="LateOrder"/>.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>Places a component within the calls of its kind; lower comes first, the default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ExecutionOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>The late calls of a frame build on each other: a camera must see where its target ended up.</summary>
public static class LateOrder
{
    public const int Visuals = -400;
    public const int CameraRig = -300;
    public const int CameraBrain = -200;
    public const int FollowsCamera = -100;
}
