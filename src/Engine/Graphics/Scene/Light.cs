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
    public bool UseColorTemperature { get; set; }

    /// <summary>In kelvin; 6570 is white.</summary>
    public float ColorTemperature { get; set; } = 6570;

    protected override void OnEnabled() => RenderScene.Of(World).Add(this);

    protected override void OnDisabled() => RenderScene.Of(World).Remove(this);
}
