using QuarletSDK.ParameterSystem;

namespace QuarletSDK.EnumParameters;

/// <summary>An enumerator in a parameter; its text is the name, and its number is read as well.</summary>
public abstract class EnumParameter<T>(T defaultValue, bool resetValueOnBind)
    : GenericParameter<T>(defaultValue, resetValueOnBind)
    where T : struct, Enum
{
    public override void SetFromString(string? text) => Value = Read(text);

    public override string GetAsString() => Value.ToString();

    /// <summary>Throws a <see cref="FormatException"/> for any other text.</summary>
    internal static T Read(string? text) =>
        Enum.TryParse<T>(text, out var value) && Enum.IsDefined(value) ? value : throw new FormatException($"'{text}' is no {typeof(T).Name}.");
}

public sealed class SceneTypeParameter(SceneType defaultValue = default, bool resetValueOnBind = false)
    : EnumParameter<SceneType>(defaultValue, resetValueOnBind);

public sealed class ScreenTypeParameter(ScreenType defaultValue = default, bool resetValueOnBind = false)
    : EnumParameter<ScreenType>(defaultValue, resetValueOnBind);
