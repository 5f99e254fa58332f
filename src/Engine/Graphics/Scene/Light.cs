namespace Engine.Graphics;

public enum LightShadows
{
    None,
    Hard,
    Soft,
}

/// <summary>A sun: parallel light along the object's forward direction.</summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.FromHex("FFEFC9");

    public float Intensity { get; set; } = 1.12f;

    public LightShadows Shadows { get; set; } = LightShadows.Soft;

    /// <summary>How much of the light its shadows take away, 0 to 1.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>Tints the colour by <see cref="ColorTemperature"/>.</summary>
    public bool UsesColorTemperature { get; set; }

    /// <summary>In kelvin; 6570 is white.</summary>
    public float ColorTemperature { get; set; } = 6570;

    internal Vector4 LinearColor
    {
        get
        {
            var light = Color.ToLinear() * Intensity;
            return UsesColorTemperature ? light * Temperature(ColorTemperature) : light;
        }
    }

    protected override void OnEnabled() => RenderScene.Of(World).Add(this);

    protected override void OnDisabled() => RenderScene.Of(World).Remove(this);

    /// <summary>The tint of a glowing body relative to one of 6570 K, after a common fit of measured colours.</summary>
    private static Vector4 Temperature(float kelvin)
    {
        var t = Math.Clamp(kelvin, 1000, 20000) / 100;
        var red = t <= 66 ? 255 : 329.7f * MathF.Pow(t - 60, -0.1332f);
        var green = t <= 66 ? (99.47f * MathF.Log(t)) - 161.1f : 288.1f * MathF.Pow(t - 60, -0.0755f);
        var blue = t >= 66 ? 255 : t <= 19 ? 0 : (138.5f * MathF.Log(t - 10)) - 305;
        return new Color(red / 255, green / 255, blue / 255).ToLinear();
    }
}
