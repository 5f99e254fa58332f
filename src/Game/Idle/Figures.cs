using System.Text;
using Engine.UI;

namespace Game.Idle;

/// <summary>Writes figures that change many times a second, so without garbage.</summary>
internal static class Figures
{
    /// <summary>To the nearest whole number, unlike the metres of a run.</summary>
    public static int Whole(float value) => (int)MathF.Round(value);

    /// <param name="format">Has a place for the number.</param>
    public static void SetNumber(this Label label, int number, CompositeFormat format)
    {
        Span<char> text = stackalloc char[128];
        if (text.TryWrite(CultureInfo.InvariantCulture, format, out var length, number))
            label.SetText(text[..length]);
    }
}
