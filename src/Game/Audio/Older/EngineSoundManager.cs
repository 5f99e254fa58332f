namespace QL.Sound;

/// <summary>Begins with the usual of two engines that can be heard. Each is an object that sounds while it is active.</summary>
public sealed class EngineSoundManager : Component
{
    public SceneObject? DefaultEngineSound { get; set; }

    public SceneObject? F1EngineSound { get; set; }

    protected override void OnCreated()
    {
        F1EngineSound?.IsActiveSelf = false;
        DefaultEngineSound?.IsActiveSelf = true;
    }
}
