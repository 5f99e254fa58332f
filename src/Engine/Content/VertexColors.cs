namespace Engine.Content;

/// <summary>Turns the linear colours of models into the sRGB bytes of our vertices, with a table, since a model has many.</summary>
internal static class VertexColors
{
    private const int Steps = 4096;

    private static readonly byte[] Encoded =
        [.. Enumerable.Range(0, Steps + 1).Select(step => ((Color32)Color.FromLinear(new Vector4((float)step / Steps))).R)];

    public static Color32 FromLinear(Vector4 linear) =>
        new(Encode(linear.X), Encode(linear.Y), Encode(linear.Z), (byte)((Numbers.Clamp01(linear.W) * 255) + 0.5f));

    private static byte Encode(float value) => Encoded[(int)((Numbers.Clamp01(value) * Steps) + 0.5f)];
}
