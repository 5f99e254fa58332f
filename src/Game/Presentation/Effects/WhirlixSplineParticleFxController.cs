using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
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

    private static ParticleSystem Sparks() => new()
    {
        Material = EffectMaterials.Glow(),
        Facing = ParticleFacing.Stretched,
        Stretch = 0.05f,
        Shape = new ParticleRing(0.12f, 0.1f, 0.45f),
        RateOverTime = 130,
        MaxParticles = 90,
        Lifetime = new FloatRange(0.2f, 0.5f),
        Speed = new FloatRange(2.5f, 6),
        InheritedVelocity = 0.7f,
        Gravity = 12,
        Size = new FloatRange(0.05f, 0.1f),
        StartColors = new ColorGradient((0, Color.FromHex("FFF3B0")), (0.5f, Color.FromHex("FFC030")), (1, Color.FromHex("FF7A1E"))),
        ColorOverLife = ColorGradient.FadeOut(Color.White, 0.5f),
    };
}
