using Engine.Content;
using QuarletSDK.EnumParameters;

namespace QuarletSDK.ParameterSystem;

public enum ParameterSaving
{
    Never,
    Always,

    /// <summary>Each level keeps its own value, and one that was never played begins with the default.</summary>
    ByLevel,
}

public enum ParameterValueType { Int, Float, Double, Bool, String, SceneType, ScreenType }

/// <param name="Default">As text, in the form in which the value is saved.</param>
/// <param name="Least">For numbers. With <paramref name="Most"/> it puts damaged saves right.</param>
/// <param name="Absurd">For those that only ever grow. Nobody gets there, so a saved one that large is forgotten.</param>
public sealed record ParameterData(
    string Name,
    ParameterValueType Type,
    ParameterSaving Saved,
    string Default = "",
    double Least = double.MinValue,
    double Most = double.MaxValue,
    double Absurd = double.PositiveInfinity);

/// <summary>All named values of the game, how they are saved, and what they start with.</summary>
[SettingsFile("Parameters")]
public sealed record GameParameters
{
    public IReadOnlyList<ParameterData> Parameters { get; init; } = [];

    public List<ParameterAsset> Create() => [.. Parameters.Select(Create)];

    private static ParameterAsset Create(ParameterData data)
    {
        var (byLevel, limits) = (data.Saved == ParameterSaving.ByLevel, (data.Least, data.Most));
        IParameter parameter = data.Type switch
        {
            ParameterValueType.Int => new IntParameter(Default<int>(data), byLevel) { Limits = limits, Absurd = data.Absurd },
            ParameterValueType.Float => new FloatParameter(Default<float>(data), byLevel) { Limits = limits, Absurd = data.Absurd },
            ParameterValueType.Double => new DoubleParameter(Default<double>(data), byLevel) { Limits = limits, Absurd = data.Absurd },
            ParameterValueType.Bool => new BoolParameter(Default<bool>(data), byLevel),
            ParameterValueType.String => new StringParameter(data.Default, byLevel),
            ParameterValueType.SceneType => new SceneTypeParameter(resetValueOnBind: byLevel),
            ParameterValueType.ScreenType => new ScreenTypeParameter(resetValueOnBind: byLevel),
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.Type, "There is no parameter of this type."),
        };
        return new ParameterAsset(data.Name, parameter) { IsSaved = data.Saved != ParameterSaving.Never, SaveByLevel = byLevel };
    }

    private static T? Default<T>(ParameterData data) where T : IParsable<T> =>
        data.Default.Length == 0 ? default : T.Parse(data.Default, CultureInfo.InvariantCulture);
}
