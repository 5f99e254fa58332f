using Engine.Content;
using Engine.Effects;

namespace Environment.Props;

/// <summary>Rain around the camera, as strong as a level or a scene wants it. Showers on a stretch of the road are a <see cref="Theme"/>.</summary>
public sealed class RainVfxIntensity : Component, IFrameUpdate
{
    private AmbientFxGate gate = null!;
    private ParticleVeil[] veils = [];

    /// <summary>0 is dry, 1 a shower. More rain is also blown more.</summary>
    public float RainMultiplier { get; init; } = 1;

    public void FrameUpdate()
    {
        foreach (var veil in veils)
            veil.Enabled = gate.IsAllowed;
    }

    protected override void OnCreated()
    {
        gate = new AmbientFxGate(World);
        var shower = World.Get<SettingsStore>().Get<AirLook>("Air/ThemeRain");
        veils = (shower with { Layers = [.. shower.Layers.Select(Intensify)] }).AddTo(Object);
    }

    private AirLayer Intensify(AirLayer drops) => drops with
    {
        Count = (int)(drops.Count * RainMultiplier),
        Velocity = drops.Velocity * new Vector3(1, 1, RainMultiplier),
    };
}
