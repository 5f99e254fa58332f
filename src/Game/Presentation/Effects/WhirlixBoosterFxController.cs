using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>A boost begins with a burst. While it pushes the whirlix, flames shoot out behind it and its trail glows.</summary>
public sealed class WhirlixBoosterFxController : WhirlixFx
{
    private const int RingSparks = 30;

    public required BoosterFlame Flame { get; init; }

    public required ParticleSystem Embers { get; init; }

    /// <summary>One flash, for the burst.</summary>
    public required ParticleSystem Flash { get; init; }

    /// <summary>Sparks that leave to all sides, for the burst.</summary>
    public required ParticleSystem Ring { get; init; }

    public required TrailRenderer[] Trails { get; init; }

    protected override void Show(float delta)
    {
        var burns = IsUnderWay && Whirlix.Boost.IsBoostActive && Whirlix.GetPlanarSpeedKmh() >= Settings.GetSurfaceFxMinSpeedKmh();
        // The body spins and has no back of its own.
        if (burns)
            Transform.Rotation = Rotations.Look(-Whirlix.GetTravelDirection());

        if (burns && !Flame.IsBurning)
            Burst();

        Set(burns);
    }

    protected override void Clear()
    {
        Set(false);
        Flame.Clear();
        Embers.Clear();
        Flash.Clear();
        Ring.Clear();
        foreach (var trail in Trails)
            trail.Clear();
    }

    /// <summary>It flies along, or it would be behind the camera before anybody saw it.</summary>
    private void Burst()
    {
        Flame.Flare();
        Flash.EmitAt(Transform.Position, 1, Whirlix.Velocity);
        Ring.EmitAt(Transform.Position, RingSparks, Whirlix.Velocity);
    }

    private void Set(bool burns)
    {
        Flame.IsBurning = burns;
        Embers.IsEmitting = burns;
        foreach (var trail in Trails)
            trail.IsEmitting = burns;
    }
}
