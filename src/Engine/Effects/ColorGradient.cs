namespace Engine.Effects;

/// <summary>Colours over time or length, from 0 to 1; even between its keys and held beyond them.</summary>
public sealed class ColorGradient
{
    private const int Steps = 32;

    private readonly Vector4[] table = new Vector4[Steps + 1];

    /// <summary>Keys stand in the order of their times.</summary>
    public ColorGradient(params ReadOnlySpan<(float Time, Color Color)> keys)
    {
        if (keys.IsEmpty)
            throw new ArgumentException("A gradient needs a colour.", nameof(keys));

        // Looked up for every particle in every frame, so it is worked out once.
        for (var i = 0; i <= Steps; i++)
            table[i] = (Vector4)Find(keys, i / (float)Steps);
    }

    public static ColorGradient Fade(Color from, Color to) => new((0, from), (1, to));

    /// <summary>Solid at first, then gone at the end.</summary>
    public static ColorGradient FadeOut(Color color, float solidUntil = 0.6f) =>
        new((solidUntil, color), (1, color with { A = 0 }));

    public Color At(float time)
    {
        var place = Numbers.Clamp01(time) * Steps;
        var index = Math.Min((int)place, Steps - 1);
        return (Color)Vector4.Lerp(table[index], table[index + 1], place - index);
    }

    private static Color Find(ReadOnlySpan<(float Time, Color Color)> keys, float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Color;

        for (var i = 1; i < keys.Length; i++)
        {
            if (time <= keys[i].Time)
                return Color.Lerp(keys[i - 1].Color, keys[i].Color, Numbers.InverseLerp(keys[i - 1].Time, keys[i].Time, time));
        }

        return keys[^1].Color;
    }
}
