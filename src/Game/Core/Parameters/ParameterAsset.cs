namespace QuarletSDK.ParameterSystem;

/// <summary>A parameter with its name and the way it is saved. The name is also its key in the preferences and in the container.</summary>
public sealed class ParameterAsset(string name, IParameter instance)
{
    private (int Level, string Suffix, string Key)? last;

    public string Name { get; } = name;

    public IParameter Instance { get; } = instance;

    public string SaveKey => Name;

    public bool IsSaved { get; init; }

    /// <summary>Each level keeps its own value.</summary>
    public bool SaveByLevel { get; init; }

    public static string KeyOf(string saveKey, int level, string suffix) => string.Create(CultureInfo.InvariantCulture, $"{saveKey}{level}{suffix}");

    /// <summary>Under which a level keeps its value. The last answer is kept, since each coin of a run asks.</summary>
    public string KeyOf(int level, string suffix)
    {
        if (last is not { } known || known.Level != level || known.Suffix != suffix)
            last = known = (level, suffix, KeyOf(SaveKey, level, suffix));

        return known.Key;
    }

    /// <inheritdoc cref="IParameter.ParameterType"/>
    public Type ParameterType() => Instance.ParameterType();

    public void OnBind() => Instance.OnBind();

    public void Refresh() => Instance.Notify();

    public void SetFromString(string? text) => Instance.SetFromString(text);

    public string GetAsString() => Instance.GetAsString();
}
