using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Scriptables;

namespace Kestrun.Whirlix.Fx;

/// <summary>Lets sparks fly from the pin while the whirlix rides a rail, the more the faster it is.</summary>
public sealed class WhirlixSplineParticleFxController : Component, IFrameUpdate
{
    private WhirlixController whirlix = null!;
    private GameSetttingsSO settings = null!;
    private ParticleEffect sparks = null!;

    public void FrameUpdate() => sparks.Intensity = whirlix.IsOnRail && !whirlix.Boost.IsBoostActive && !whirlix.IsDisassembled
        ? settings.GetSurfaceFxIntensity(whirlix.GetPlanarSpeedKmh())
        : 0;

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Get<SettingsStore>().Get<GameSetttingsSO>();
        Object.Add(Sparks());
        sparks = new ParticleEffect(Object);
    }

    protected override void OnEnabled() => whirlix.RunReset += sparks.Clear;

    protected override void OnDisabled()
    {
        whirlix.RunReset -= sparks.Clear;
        sparks.Clear();
    }

    /// <summary>Solid colours, because light added to a bright day is only white.</summary>
    private static ParticleSystem Sparks() => new()
    {
        Material = EffectMaterials.SoftDots(),
        Facing = ParticleFacing.Stretched,
        Stretch = 0.045f,
        Shape = new ParticleRing(0.15f, 0.1f, 0.4f),
        RateOverTime = 170,
        MaxParticles = 90,
        Lifetime = new FloatRange(0.2f, 0.45f),
        Speed = new FloatRange(3, 7),
        InheritedVelocity = 0.75f,
        Gravity = 14,
        Size = new FloatRange(0.07f, 0.13f),
        SizeOverLife = Curve.Linear(0, 1, 1, 0.3f),
        StartColors = new ColorGradient((0, Color.FromHex("FFF6C0")), (0.4f, Color.FromHex("FFD030")), (1, Color.FromHex("FF8A1E"))),
    };
}
