using QuarletSDK.ParameterSystem;

namespace QuarletSDK.EnumParameters;

/// <summary>An enumerator in a parameter; its text is the name, and its number is read as well.</summary>
public abstract class EnumParameter<T>(T defaultValue, bool resetValueOnBind)
    : GenericParameter<T>(defaultValue, resetValueOnBind)
    where T : struct, Enum
{
    public override void SetFromString(string? text) =>
        Value = Enum.TryParse<T>(text, out var value) ? value : throw new FormatException($"'{text}' is no {typeof(T).Name}.");

    public override string GetAsString() => Value.ToString();
}

public sealed class SceneTypeParameter(SceneType defaultValue = default, bool resetValueOnBind = false)
    : EnumParameter<SceneType>(defaultValue, resetValueOnBind);

public sealed class ScreenTypeParameter(ScreenType defaultValue = default, bool resetValueOnBind = false)
    : EnumParameter<ScreenType>(defaultValue, resetValueOnBind);
