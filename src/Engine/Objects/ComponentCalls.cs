namespace Engine;

/// <summary>Sorts running components into the lists of the abilities that their class headers name.</summary>
internal sealed class ComponentCalls
{
    private readonly Queue<Component> starting = new();

    public CallList<IPhysicsStep> PhysicsSteps { get; } = new();

    public CallList<IFrameUpdate> FrameUpdates { get; } = new();

    public CallList<ILateUpdate> LateUpdates { get; } = new();

    public void Add(Component component)
    {
        starting.Enqueue(component);
        if (component is IPhysicsStep step)
            PhysicsSteps.Add(component, step);
        if (component is IFrameUpdate frame)
            FrameUpdates.Add(component, frame);
        if (component is ILateUpdate late)
            LateUpdates.Add(component, late);
    }

    public void Remove(Component component)
    {
        if (component is IPhysicsStep)
            PhysicsSteps.Remove(component);
        if (component is IFrameUpdate)
            FrameUpdates.Remove(component);
        if (component is ILateUpdate)
            LateUpdates.Remove(component);
    }

    /// <summary>Starts what was enabled since the last frame; a start may enable more, which then starts too.</summary>
    public void RunStarts()
    {
        while (starting.TryDequeue(out var component))
            component.RunStarted();
    }
}
