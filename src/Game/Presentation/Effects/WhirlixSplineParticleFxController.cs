namespace Kestrun.Whirlix.Fx;

/// <summary>Lets sparks fly from the pin on a rail, the more the faster the whirlix is. Before it falls off they fly red and far.</summary>
/// <param name="root">Has their particle systems.</param>
/// <param name="warning">Has those that come on top before a fall.</param>
public sealed class WhirlixSplineParticleFxController(SceneObject root, SceneObject warning) : WhirlixFx
{
    private ParticleEffect sparks = null!;
    private ParticleEffect warningSparks = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        sparks = new ParticleEffect(root);
        warningSparks = new ParticleEffect(warning);
        warningSparks.Shape(Color.FromHex("FF6A3A"), 1.6f);
    }

    protected override void Show(float delta)
    {
        sparks.Intensity = IsUnderWay && Whirlix.IsOnRail && !Whirlix.Boost.IsBoostActive
            ? Settings.GetSurfaceFxIntensity(Whirlix.GetPlanarSpeedKmh())
            : 0;
        warningSparks.Intensity = IsUnderWay ? MathF.Sqrt(Whirlix.Rail.Danger) : 0;
    }

    protected override void Clear()
    {
        sparks.Clear();
        warningSparks.Clear();
    }
}
