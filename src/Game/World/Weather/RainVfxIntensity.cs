namespace Environment.Props;

/// <summary>Rain around the camera, as strong as a scene wants it.</summary>
public sealed class RainVfxIntensity : Component
{
    private const float SpawnRate = 250;
    private const float VelocityZ = -5;
    private const float FallSpeed = 14;

    /// <summary>How many drops each a second are in the air at once.</summary>
    private const float SecondsInAir = 2.4f;

    /// <summary>0 is dry, 1 a shower.</summary>
    public float RainMultiplier { get; init; } = 1;

    protected override void OnCreated()
    {
        var rain = WeatherLooks.Rain();
        rain.Count = (int)(RainMultiplier * SpawnRate * SecondsInAir);
        rain.Velocity = new Vector3(0, -FallSpeed, RainMultiplier * VelocityZ);
        Object.Add(rain);
    }
}
