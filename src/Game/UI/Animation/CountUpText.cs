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
    /// <param name="format">What stands around the amount, which takes the place of {0}.</param>
    public static Tween CountUpAbbreviated(this Label label, double from, double to, float seconds, CompositeFormat format)
    {
        return label.World.Get<Tweens>().Value(() => from, Write, to, seconds).WithTarget(label).LinkedTo(label.Object);

        void Write(double value)
        {
            NumberFormatter.Append(Builder.Clear(), value, format);
            label.SetText(Builder);
        }
    }
}
