namespace QuarletSDK.ParameterSystem;

/// <summary>A number, which knows which saved ones can only be damage.</summary>
public abstract class NumberParameter<T>(T defaultValue, bool resetValueOnBind) : GenericParameter<T>(defaultValue, resetValueOnBind)
    where T : INumber<T>
{
    private (T Value, string Text)? last;

    /// <summary>A saved value beyond these moves to the nearer one.</summary>
    public (double Least, double Most) Limits { get; init; } = (double.MinValue, double.MaxValue);

    /// <summary>
    /// From here on a saved value counts as text that can't be read, and the player goes on without it. At the nearest limit a best distance
    /// would stay for ever.
    /// </summary>
    public double Absurd { get; init; } = double.PositiveInfinity;

    /// <summary>Whoever saves or reports one number asks for all the others too, so the last text is kept.</summary>
    public override string GetAsString()
    {
        if (last is not { } known || known.Value != Value)
            last = known = (Value, Value.ToString(null, CultureInfo.InvariantCulture));

        return known.Text;
    }

    protected T Check(T saved)
    {
        var number = double.CreateChecked(saved);
        if (number >= Absurd)
            throw new FormatException($"{saved} is more than anybody can have.");

        return T.CreateChecked(Math.Clamp(number, Limits.Least, Limits.Most));
    }
}

public sealed class IntParameter(int defaultValue = 0, bool resetValueOnBind = false)
    : NumberParameter<int>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            Value = Check(Parse(text));
    }

    /// <summary>What <see cref="SetFromString"/> would take over.</summary>
    internal bool TryRead(string text, out int value)
    {
        value = 0;
        try
        {
            value = Check(Parse(text));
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
    : NumberParameter<float>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text) => Value = Check(FiniteNumber.Parse<float>(text));
}

public sealed class DoubleParameter(double defaultValue = 0, bool resetValueOnBind = false)
    : NumberParameter<double>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text) => Value = Check(FiniteNumber.Parse<double>(text));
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
