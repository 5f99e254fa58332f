using System.Text;

namespace Game.UI;

/// <summary>Amounts as players see them: whole numbers, from a thousand on three digits and a suffix, as in 12.3K.</summary>
public static class NumberFormatter
{
    private const string Letters = "abcdefghijklmnopqrstuvwxyz";

    private static readonly string[] Suffixes = ["", "K", "M", "B", "T", "Q"];
    private static readonly StringBuilder Builder = new(24);
    private static (double Value, string Text)? last;

    /// <summary>Counters ask every frame, so the last text is kept.</summary>
    public static string Format(double value)
    {
        value = Truncate(value);
        if (last?.Value == value)
            return last.Value.Text;

        Builder.Clear();
        AppendFormatted(Builder, value);
        last = (value, Builder.ToString());
        return last.Value.Text;
    }

    public static void Append(StringBuilder builder, double value) => AppendFormatted(builder, Truncate(value));

    /// <summary>For numbers that count: it makes no garbage.</summary>
    /// <param name="format">What stands around the amount, which takes the place of {0}.</param>
    public static void Append(StringBuilder builder, double value, CompositeFormat format) =>
        builder.AppendFormat(CultureInfo.InvariantCulture, format, new Amount(value));

    /// <summary>An amount within a longer text.</summary>
    private readonly record struct Amount(double Value) : ISpanFormattable
    {
        public string ToString(string? format, IFormatProvider? provider) => Format(Value);

        public bool TryFormat(Span<char> destination, out int written, ReadOnlySpan<char> format, IFormatProvider? provider)
        {
            Append(Builder.Clear(), Value);
            written = Builder.Length <= destination.Length ? Builder.Length : 0;
            Builder.CopyTo(0, destination, written);
            return written > 0;
        }
    }

    /// <summary>The value that <see cref="Format"/> shows. It never promises more than there is, so it rounds down.</summary>
    private static double Truncate(double value)
    {
        if (!double.IsFinite(value) || value < 0)
            return 0;

        if (value < 1000)
            return Math.Floor(value);

        var (group, mantissa) = Split(value);
        var digits = mantissa >= 100 ? 1 : mantissa >= 10 ? 10 : 100;
        // In whole steps, since 2.3 times 100 is a hair less than 230.
        var step = Math.Pow(10, 3 * group) / digits;
        return Math.Floor(value / step) * step;
    }

    /// <param name="truncated">From <see cref="Truncate"/>.</param>
    private static void AppendFormatted(StringBuilder builder, double truncated)
    {
        if (truncated < 1000)
        {
            builder.Append((int)truncated);
            return;
        }

        var (group, mantissa) = Split(truncated);
        builder.Append(CultureInfo.InvariantCulture, $"{(mantissa >= 100 ? Math.Floor(mantissa) : mantissa):0.##}");
        AppendSuffix(builder, group);
    }

    private static (int Group, double Mantissa) Split(double value)
    {
        var group = (int)Math.Floor(Math.Log10(value) / 3);
        return (group, value / Math.Pow(10, 3 * group));
    }

    /// <summary>After the known words come aa, ab and so on.</summary>
    private static void AppendSuffix(StringBuilder builder, int group)
    {
        if (group < Suffixes.Length)
        {
            builder.Append(Suffixes[group]);
            return;
        }

        var start = builder.Length;
        for (var left = group + Letters.Length - Suffixes.Length; left >= 0; left = (left / Letters.Length) - 1)
            builder.Insert(start, Letters[left % Letters.Length]);
    }
}
