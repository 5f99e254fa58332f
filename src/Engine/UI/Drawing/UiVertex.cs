/*
 * Describes one corner of an interface mesh and how its bytes are laid out, with helpers that
 * premultiply a colour and blend two corners.
 */
using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>A corner of something drawn: pixels, a place in the atlas, and a colour already multiplied by its alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
internal record struct UiVertex(Vector2 Position, Vector2 Uv, Color32 Color)
{
    /// <summary>
    /// These elements follow the order and sizes of the record's parameters, so change both
    /// together.
    /// </summary>
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Position, VertexFormat.Float2),
        new VertexElement(VertexSlot.Uv, VertexFormat.Float2),
        new VertexElement(VertexSlot.Color, VertexFormat.Byte4));

    public static Color32 Premultiply(Color color) =>
        (Color32)new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A);

    /// <summary>
    /// Colours are mixed already premultiplied, so a fully transparent end lends no tint.
    /// </summary>
    public static UiVertex Lerp(in UiVertex a, in UiVertex b, float fraction) => new(
        Vector2.Lerp(a.Position, b.Position, fraction),
        Vector2.Lerp(a.Uv, b.Uv, fraction),
        new Color32(
            Mix(a.Color.R, b.Color.R, fraction),
            Mix(a.Color.G, b.Color.G, fraction),
            Mix(a.Color.B, b.Color.B, fraction),
            Mix(a.Color.A, b.Color.A, fraction)));

    /// <summary>
    /// The cast cuts off decimals, so adding 0.5 rounds: 10 to 13 at 0.5 gives 12.
    /// </summary>
    private static byte Mix(byte a, byte b, float fraction) => (byte)(a + ((b - a) * fraction) + 0.5f);
}
