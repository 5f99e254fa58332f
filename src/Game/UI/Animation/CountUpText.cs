using System.Text;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

public static class CountUpText
{
    private static readonly StringBuilder Builder = new(32);

    /// <summary>
    /// Rolls an amount, as <see cref="NumberFormatter"/> writes it, from one value to another. The label is only written when it shows
    /// something new.
    /// </summary>
    public static Tween CountUpAbbreviated(
        this Label label, double from, double to, float seconds, string prefix = "", string suffix = "")
    {
        return label.World.Get<Tweens>().Value(() => from, Write, to, seconds).WithTarget(label).LinkedTo(label.Object);

        void Write(double value)
        {
            NumberFormatter.Append(Builder.Clear().Append(prefix), value);
            Builder.Append(suffix);
            label.SetText(Builder);
        }
    }
}
