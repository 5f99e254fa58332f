using System.Text;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Rolls a number on a label from one value to another. The label is only written when it shows something new.</summary>
public static class CountUpText
{
    private static readonly StringBuilder Builder = new(32);

    /// <summary>Whole numbers.</summary>
    public static Tween CountUpInt(this Label label, int from, int to, float seconds, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value => label.SetText(Builder.Clear().Append(prefix).Append((int)value).Append(suffix)));

    /// <summary>Amounts as <see cref="NumberFormatter"/> writes them.</summary>
    public static Tween CountUpAbbreviated(this Label label, double from, double to, float seconds, string prefix = "", string suffix = "") =>
        label.Roll(from, to, seconds, value =>
        {
            NumberFormatter.Append(Builder.Clear().Append(prefix), value);
            label.SetText(Builder.Append(suffix));
        });

    private static Tween Roll(this Label label, double from, double to, float seconds, Action<double> write) =>
        label.World.Get<Tweens>().Value(() => from, write, to, seconds).WithTarget(label).LinkedTo(label.Object);
}
