using System.Globalization;

namespace Engine;

/// <summary>
/// A colour as a painter names it: sRGB values and straight alpha, 0 to 1. Light is computed in linear values;
/// <see cref="ToLinear"/> leads there.
/// </summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "FFEFC9", "#FFEFC9" or, with alpha, "FFEFC980".</summary>
    public static Color FromHex(ReadOnlySpan<char> hex)
    {
        var digits = hex.TrimStart('#');
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
            throw new FormatException($"'{hex}' is no colour; expected six or eight hexadecimal digits.");

        if (digits.Length == 6)
            bits = (bits << 8) | 0xFF;

        return new Color32((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
    }

    public static Color FromLinear(Vector4 linear) => new(Encode(linear.X), Encode(linear.Y), Encode(linear.Z), linear.W);

    public static Color Lerp(Color from, Color to, float fraction) =>
        (Color)Vector4.Lerp((Vector4)from, (Vector4)to, Numbers.Clamp01(fraction));

    public static Color operator *(Color a, Color b) => (Color)((Vector4)a * (Vector4)b);

    public static explicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);

    public static explicit operator Color(Vector4 values) => new(values.X, values.Y, values.Z, values.W);

    public static implicit operator Color(Color32 color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    /// <summary>The amounts of light that this colour stands for; alpha stays as it is.</summary>
    public Vector4 ToLinear() => new(Decode(R), Decode(G), Decode(B), A);

    private static float Decode(float value) =>
        value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    private static float Encode(float value) =>
        value <= 0.0031308f ? value * 12.92f : (1.055f * MathF.Pow(value, 1 / 2.4f)) - 0.055f;
}

/// <summary>A <see cref="Color"/> in four bytes, as vertices and pictures store it.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color32 White = new(255, 255, 255);

    public static explicit operator Color32(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    private static byte ToByte(float value) => (byte)((Numbers.Clamp01(value) * 255) + 0.5f);
}
