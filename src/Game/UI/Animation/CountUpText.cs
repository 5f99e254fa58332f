using System.Text;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets numbers roll from one value to another in a label, which is only laid out anew when it shows something new.</summary>
public static class CountUpText
{
    private static readonly StringBuilder Builder = new(32);

    /// <param name="formatter">Asked for each new number.</param>
    public static Tween CountUpInt(this Label label, int from, int to, float seconds, Func<int, string> formatter)
    {
        int? last = null;
        return label.Roll(from, to, seconds, Write);

        void Write(double value)
        {
            var number = (int)Math.Round(value);
            if (last != number)
                label.Text = formatter(number);

            last = number;
        }
    }

    public static Tween CountUpInt(this Label label, int from, int to, float seconds, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value => label.SetIntText(prefix, (int)Math.Round(value), suffix));

    public static Tween CountUpFloat(this Label label, float from, float to, float seconds, Func<float, string> formatter) =>
        label.Roll(from, to, seconds, value => label.Text = formatter((float)value));

    /// <inheritdoc cref="CountUpDouble(Label, double, double, float, string, string, string)"/>
    public static Tween CountUpFloat(
        this Label label, float from, float to, float seconds, string format, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value => label.Text = prefix + ((float)value).ToString(format, CultureInfo.CurrentCulture) + suffix);

    /// <inheritdoc cref="CountUpAbbreviated(Label, double, double, float, string, string)"/>
    public static Tween CountUpFloatAbbreviated(this Label label, float from, float to, float seconds, string prefix = "", string suffix = "") =>
        label.CountUpAbbreviated(from, to, seconds, prefix, suffix);

    public static Tween CountUpDouble(this Label label, double from, double to, float seconds, Func<double, string> formatter) =>
        label.Roll(from, to, seconds, value => label.Text = formatter(value));

    /// <param name="format">Of the number alone, such as "F1".</param>
    public static Tween CountUpDouble(
        this Label label, double from, double to, float seconds, string format, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value => label.Text = prefix + value.ToString(format, CultureInfo.CurrentCulture) + suffix);

    /// <summary>An amount, as <see cref="NumberFormatter"/> writes it.</summary>
    public static Tween CountUpAbbreviated(this Label label, double from, double to, float seconds, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value => label.SetAbbreviatedText(prefix, value, suffix));

    /// <inheritdoc cref="CountUpAbbreviated(Label, double, double, float, string, string)"/>
    /// <param name="format">What stands around the amount, which takes the place of {0}.</param>
    public static Tween CountUpAbbreviated(this Label label, double from, double to, float seconds, CompositeFormat format)
    {
        return label.Roll(from, to, seconds, Write);

        void Write(double value)
        {
            NumberFormatter.Append(Builder.Clear(), value, format);
            label.SetText(Builder);
        }
    }

    public static void SetIntText(this Label label, string prefix, int value, string suffix = "") =>
        label.SetText(Builder.Clear().Append(prefix).Append(value).Append(suffix));

    /// <summary>Shows an amount, as <see cref="NumberFormatter"/> writes it.</summary>
    public static void SetAbbreviatedText(this Label label, string prefix, double value, string suffix = "")
    {
        NumberFormatter.Append(Builder.Clear().Append(prefix), value);
        label.SetText(Builder.Append(suffix));
    }

    private static Tween Roll(this Label label, double from, double to, float seconds, Action<double> write) =>
        label.World.Get<Tweens>().Value(() => from, write, to, seconds).WithTarget(label).LinkedTo(label.Object);
}
