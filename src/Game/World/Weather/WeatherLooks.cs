using Engine.Effects;
using Engine.Graphics;

namespace Environment.Props;

internal static class WeatherLooks
{
    public static ParticleVeil Petals() => new()
    {
        Material = EffectMaterials.Solid(),
        Mesh = ParticleMeshes.Leaf,
        Facing = ParticleFacing.Tumbling,
        Count = 320,
        Size = new Vector3(26, 11, 30),
        Offset = new Vector2(0, 11),
        Velocity = new Vector3(1.1f, -1, -0.5f),
        Sway = 0.5f,
        ParticleSize = new FloatRange(0.07f, 0.12f),
        SpinDegrees = new FloatRange(-220, 220),
        Colors = ColorGradient.Fade(Color.FromHex("FF9CC6"), Color.FromHex("FFE6F1")),
    };

    /// <summary>Thin clouds that race over the ground.</summary>
    public static ParticleVeil Sand() => new()
    {
        Material = EffectMaterials.SoftDots(),
        Facing = ParticleFacing.Stretched,
        Count = 120,
        Size = new Vector3(30, 5, 34),
        Offset = new Vector2(-2.2f, 13),
        Velocity = new Vector3(9, 0.1f, -2),
        Sway = 0.3f,
        ParticleSize = new FloatRange(0.25f, 0.6f),
        Stretch = 0.12f,
        Colors = ColorGradient.Fade(Color.FromHex("FFDFA8") with { A = 0.22f }, Color.FromHex("FFF0CF") with { A = 0.22f }),
    };

    public static ParticleVeil Rain() => new()
    {
        Material = EffectMaterials.SoftDots(),
        Facing = ParticleFacing.Stretched,
        Size = new Vector3(18, 12, 22),
        Offset = new Vector2(0, 8),
        ParticleSize = new FloatRange(0.018f, 0.03f),
        Stretch = 0.035f,
        Colors = ColorGradient.Fade(Color.FromHex("CFE4FF") with { A = 0.55f }, Color.White with { A = 0.75f }),
    };
}
