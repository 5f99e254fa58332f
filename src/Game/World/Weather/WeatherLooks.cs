/*
 * Builds particle veils with looks fixed in code rather than read from settings. Each call returns
 * a new veil, so a caller can change or add its own without touching another. Sand owes its
 * streaks to speed and stretch together: about 10 m/s drawn out over 0.28 seconds is nearly 3 m.
 */
using Engine.Effects;

namespace Environment.Props;

internal static class WeatherLooks
{
    /// <summary>
    /// The spin range spans zero, so petals turn either way. Sinking 1 m/s, one takes 8 seconds
    /// through the height of the box.
    /// </summary>
    public static ParticleVeil Petals() => new()
    {
        Material = EffectMaterials.Solid(),
        Mesh = ParticleMeshes.Leaf,
        Facing = ParticleFacing.Tumbling,
        Count = 650,
        Size = new Vector3(16, 8, 18),
        Offset = new Vector2(-0.5f, 8),
        Velocity = new Vector3(1.1f, -1, -0.5f),
        Sway = 0.5f,
        ParticleSize = new FloatRange(0.13f, 0.19f),
        SpinDegrees = new FloatRange(-220, 220),
        Colors = ColorGradient.Fade(Color.FromHex("FF9CC6"), Color.FromHex("FFE6F1")),
    };

    /// <summary>Thin veils that race over the ground.</summary>
    public static ParticleVeil Sand() => new()
    {
        Material = EffectMaterials.SoftDots(),
        Facing = ParticleFacing.Stretched,
        Count = 240,
        Size = new Vector3(22, 4, 22),
        Offset = new Vector2(-2.4f, 9),
        Velocity = new Vector3(10, 0.1f, -2),
        Sway = 0.3f,
        ParticleSize = new FloatRange(0.2f, 0.5f),
        Stretch = 0.28f,
        Colors = ColorGradient.Fade(Color.FromHex("FFE6BE") with { A = 0.22f }, Color.FromHex("FFF9EA") with { A = 0.22f }),
    };

    /// <summary>
    /// Count and Velocity aren't set here, unlike in the other two, so the veil's own defaults hold
    /// until a caller sets them.
    /// </summary>
    public static ParticleVeil Rain() => new()
    {
        Material = EffectMaterials.SoftDots(),
        Facing = ParticleFacing.Stretched,
        Size = new Vector3(14, 9, 16),
        Offset = new Vector2(0, 7),
        ParticleSize = new FloatRange(0.025f, 0.045f),
        Stretch = 0.05f,
        Colors = ColorGradient.Fade(Color.FromHex("CFE4FF") with { A = 0.55f }, Color.White with { A = 0.75f }),
    };
}
