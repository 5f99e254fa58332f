namespace QuarletSDK.ParameterSystem;

public sealed class IntParameter(int defaultValue = 0, bool resetValueOnBind = false)
    : GenericParameter<int>(defaultValue, resetValueOnBind)
{
    /// <summary>A saved value beyond these can only be damage, and moves to the nearer one.</summary>
    public (double Least, double Most) Limits { get; init; } = (double.MinValue, double.MaxValue);

    public override void SetFromString(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            Value = (int)Math.Clamp(Parse(text), Limits.Least, Limits.Most);
    }

    public override string GetAsString() => Value.ToString(CultureInfo.InvariantCulture);

    internal static bool TryParse(string text, out int value)
    {
        value = 0;
        try
        {
            value = Parse(text);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            return false;
        }
    }

    /// <summary>Also reads what older versions stored as a fraction: the nearest integer, halves to the even one.</summary>
    private static int Parse(string text)
    {
        const NumberStyles fraction = NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite
            | NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
        var hasFraction = text.AsSpan().ContainsAny('.', ',');
        if (hasFraction && float.TryParse(text, fraction, CultureInfo.InvariantCulture, out var value))
            return checked((int)Math.Round((double)value, MidpointRounding.ToEven));

        return int.Parse(text, NumberStyles.Integer | NumberStyles.AllowExponent, CultureInfo.InvariantCulture);
    }
}

public sealed class FloatParameter(float defaultValue = 0, bool resetValueOnBind = false)
    : GenericParameter<float>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text) => Value = FiniteNumber.Parse<float>(text);

    public override string GetAsString() => Value.ToString(CultureInfo.InvariantCulture);
}

public sealed class DoubleParameter(double defaultValue = 0, bool resetValueOnBind = false)
    : GenericParameter<double>(defaultValue, resetValueOnBind)
{
    /// <inheritdoc cref="IntParameter.Limits"/>
    public (double Least, double Most) Limits { get; init; } = (double.MinValue, double.MaxValue);

    public override void SetFromString(string? text) => Value = Math.Clamp(FiniteNumber.Parse<double>(text), Limits.Least, Limits.Most);

    public override string GetAsString() => Value.ToString(CultureInfo.InvariantCulture);
}

public sealed class BoolParameter(bool defaultValue = false, bool resetValueOnBind = false)
    : GenericParameter<bool>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text) => Value = bool.Parse(text ?? "");

    public override string GetAsString() => Value ? "True" : "False";
}

public sealed class StringParameter(string defaultValue = "", bool resetValueOnBind = false)
    : GenericParameter<string>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text) => Value = text ?? "";

    public override string GetAsString() => Value;
}

internal static class FiniteNumber
{
    /// <summary>No calculation gets rid of an infinite balance, or of one that is no number; only damaged data hold them.</summary>
    public static T Parse<T>(string? text) where T : IFloatingPoint<T>
    {
        var value = T.Parse(text ?? "", CultureInfo.InvariantCulture);
        return T.IsFinite(value) ? value : throw new FormatException($"'{text}' is no finite number.");
    }
}
