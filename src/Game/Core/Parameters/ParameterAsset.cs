namespace QuarletSDK.ParameterSystem;

/// <summary>A parameter with its name and the way it is saved. The name is also its key in the preferences and in the container.</summary>
public sealed class ParameterAsset(string name, IParameter instance)
{
    public string Name { get; } = name;

    public IParameter Instance { get; } = instance;

    public string SaveKey => Name;

    public bool IsSaved { get; init; }

    /// <summary>Each level keeps its own value.</summary>
    public bool SaveByLevel { get; init; }

    public void OnBind() => Instance.OnBind();

    public void SetFromString(string? text) => Instance.SetFromString(text);

    public string GetAsString() => Instance.GetAsString();
}
