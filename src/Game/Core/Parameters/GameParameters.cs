using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using QuarletSDK.EnumParameters;
using QuarletSDK.ListParameters;

namespace QuarletSDK.ParameterSystem;

public enum ParameterSaving
{
    Never,
    Always,

    /// <summary>Each level keeps its own value.</summary>
    ByLevel,
}

public enum ParameterValueType { Int, Float, Double, Bool, String, IntList, StringList, SceneType, ScreenType }

/// <param name="Default">As text, in the form in which the value is saved.</param>
/// <param name="ResetValueOnBind">
/// Where nothing is saved, as on a level that was never played, it begins with the default. Otherwise it stays as it is.
/// </param>
/// <param name="Least">For numbers. With <paramref name="Most"/> it puts damaged saves right.</param>
/// <param name="Absurd">Nobody gets there, so a saved one that large is forgotten.</param>
public sealed record ParameterData(
    string Name,
    ParameterValueType Type,
    ParameterSaving Saved,
    string Default = "",
    bool ResetValueOnBind = false,
    double Least = double.MinValue,
    double Most = double.MaxValue,
    double Absurd = double.PositiveInfinity) : IJsonOnDeserialized
{
    public ParameterAsset Create() =>
        new(Name, CreateValue()) { IsSaved = Saved != ParameterSaving.Never, SaveByLevel = Saved == ParameterSaving.ByLevel };

    void IJsonOnDeserialized.OnDeserialized()
    {
        try
        {
            CreateValue();
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            throw new JsonException($"The default '{Default}' is no {Type}.", exception);
        }
    }

    private IParameter CreateValue() => Type switch
    {
        ParameterValueType.Int => new IntParameter(Read<int>(), ResetValueOnBind) { Limits = (Least, Most), Absurd = Absurd },
        ParameterValueType.Float => new FloatParameter(Read<float>(), ResetValueOnBind) { Limits = (Least, Most), Absurd = Absurd },
        ParameterValueType.Double => new DoubleParameter(Read<double>(), ResetValueOnBind) { Limits = (Least, Most), Absurd = Absurd },
        ParameterValueType.Bool => new BoolParameter(Read<bool>(), ResetValueOnBind),
        ParameterValueType.String => new StringParameter(Default, ResetValueOnBind),
        ParameterValueType.IntList => new IntListParameter(ReadList<int>(), ResetValueOnBind),
        ParameterValueType.StringList => new StringListParameter(ReadList<string>(), ResetValueOnBind),
        ParameterValueType.SceneType => new SceneTypeParameter(ReadEnum<SceneType>(), ResetValueOnBind),
        ParameterValueType.ScreenType => new ScreenTypeParameter(ReadEnum<ScreenType>(), ResetValueOnBind),
        _ => throw new ArgumentOutOfRangeException(nameof(Type), Type, "There is no parameter of this type."),
    };

    private T? Read<T>() where T : IParsable<T> => Default.Length == 0 ? default : T.Parse(Default, CultureInfo.InvariantCulture);

    private List<T> ReadList<T>() => Default.Length == 0 ? [] : ListText.Read<T>(Default);

    private T ReadEnum<T>() where T : struct, Enum => Default.Length == 0 ? default : EnumParameter<T>.Read(Default);
}

/// <summary>All named values of the game, how they are saved, and what they start with.</summary>
[SettingsFile("Parameters")]
public sealed record GameParameters
{
    public IReadOnlyList<ParameterData> Parameters { get; init; } = [];

    /// <summary>Of two with one name only the first, since everybody asks for them by name.</summary>
    public List<ParameterAsset> Create()
    {
        foreach (var name in Parameters.GroupBy(static data => data.Name).Where(static same => same.Count() > 1).Select(static same => same.Key))
            GameLog.Warning($"[Parameters] settings/Parameters.json lists '{name}' more than once. Only the first counts.");

        return [.. Parameters.DistinctBy(static data => data.Name).Select(static data => data.Create())];
    }
}
