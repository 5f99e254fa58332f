namespace Engine;

/// <summary>A scene on its way in.</summary>
public sealed class SceneLoad(string name) : IProgress<float>
{
    public string Name { get; } = name;

    /// <summary>0 to 1. At 1 everything is built and waits for activation.</summary>
    public float Progress { get; private set; }

    /// <summary>Set to true to let a scene in that was held back.</summary>
    public bool AllowActivation { get; set; }

    /// <summary>Ends when the scene is active.</summary>
    public Task<Scene> Completion { get; internal set; } = null!;

    public void Report(float value) => Progress = Math.Clamp(value, Progress, 1);
}
