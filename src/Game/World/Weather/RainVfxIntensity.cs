using Engine.Content;

namespace Environment.Props;

/// <summary>
/// Rain around the camera, as strong as a scene wants it. The rain of levels is made otherwise; see this one with <c>./play --scene rain</c>.
/// </summary>
public sealed class RainVfxIntensity : Component
{
    /// <summary>0 is dry, 1 a shower. More rain is also blown more.</summary>
    public float RainMultiplier { get; init; } = 1;

    protected override void OnCreated()
    {
        foreach (var rain in World.Get<SettingsStore>().Get<AirLook>("Air/ThemeRain").AddTo(Object))
        {
            rain.Strength = RainMultiplier;
            rain.Velocity *= new Vector3(1, 1, RainMultiplier);
        }
    }
}
