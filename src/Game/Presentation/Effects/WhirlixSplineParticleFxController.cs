namespace Kestrun.Whirlix.Fx;

/// <summary>Lets sparks fly from the pin while the whirlix rides a rail, the more the faster it is.</summary>
/// <param name="root">Has their particle systems.</param>
public sealed class WhirlixSplineParticleFxController(SceneObject root) : WhirlixFx
{
    private ParticleEffect sparks = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        sparks = new ParticleEffect(root);
    }

    protected override void Show(float delta) => sparks.Intensity = IsUnderWay && Whirlix.IsOnRail && !Whirlix.Boost.IsBoostActive
        ? Settings.GetSurfaceFxIntensity(Whirlix.GetPlanarSpeedKmh())
        : 0;

    protected override void Clear() => sparks.Clear();
}
