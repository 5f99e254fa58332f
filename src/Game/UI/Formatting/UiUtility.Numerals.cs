/*
 * Writes a number in Roman numerals by taking off the largest value that still fits until nothing
 * is left.
 */
using System.Text;

namespace Game.UI;

public static partial class UiUtility
{
    private static readonly (int Value, string Sign)[] Numerals =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"), (9, "IX"), (5, "V"),
        (4, "IV"), (1, "I"),
    ];

    /// <summary>"XIV" for 14. Romans had no zero and nothing above 3999, so other numbers keep their digits.</summary>
    public static string ToRoman(int number)
    {
        if (number is <= 0 or >= 4000)
            return number.ToString(CultureInfo.InvariantCulture);

        var text = new StringBuilder();
        foreach (var (value, sign) in Numerals)
        {
            // 14 gives X and leaves 4, which gives IV.
            for (; number >= value; number -= value)
                text.Append(sign);
        }

        return text.ToString();
    }
}
