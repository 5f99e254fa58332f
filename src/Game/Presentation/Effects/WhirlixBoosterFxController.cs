using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>Lets flames shoot out behind the whirlix, and its trail glow, while a boost pushes it.</summary>
public sealed class WhirlixBoosterFxController : WhirlixFx
{
    public required BoosterFlame Flame { get; init; }

    public required ParticleSystem Embers { get; init; }

    public required TrailRenderer[] Trails { get; init; }

    protected override void Show(float delta)
    {
        var burns = IsUnderWay && Whirlix.Boost.IsBoostActive && Whirlix.GetPlanarSpeedKmh() >= Settings.GetSurfaceFxMinSpeedKmh();
        // The body spins and has no back of its own.
        if (burns)
            Transform.Rotation = Rotations.Look(-Whirlix.GetTravelDirection());

        Set(burns);
    }

    protected override void Clear()
    {
        Set(false);
        Flame.Clear();
        Embers.Clear();
        foreach (var trail in Trails)
            trail.Clear();
    }

    private void Set(bool burns)
    {
        Flame.IsBurning = burns;
        Embers.IsEmitting = burns;
        foreach (var trail in Trails)
            trail.IsEmitting = burns;
    }
}
