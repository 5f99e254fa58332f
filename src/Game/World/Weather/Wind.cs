using Engine.Graphics;

namespace Environment.Props;

/// <summary>How the air of a level moves what grows. Gusts run over the meadows as waves.</summary>
public sealed record Wind
{
    private static readonly ShaderProperty Property = "_Wind";

    /// <summary>What bending.glsl makes of the wind's strength when a gust is at its height.</summary>
    private const float InGust = 1.4f;

    /// <summary>Where it blows to: 0 is along the course, 90 to its right.</summary>
    public float Degrees { get; init; } = 115;

    /// <summary>How far a gust bends blades, as a part of their length; 0 is a calm.</summary>
    public float Bend { get; init; } = 0.6f;

    /// <summary>From one gust to the next.</summary>
    public float GustMetres { get; init; } = 22;

    /// <summary>The same, for those who stand still.</summary>
    public float GustSeconds { get; init; } = 4.8f;

    public void Blow(GameWorld world)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Degrees));
        var strength = Bend / InGust;
        RenderScene.Of(world).Globals.Set(Property, new Vector4(
            sin * strength, cos * strength, MathF.Tau / MathF.Max(GustSeconds, 0.1f), MathF.Tau / MathF.Max(GustMetres * strength, 0.01f)));
    }
}
