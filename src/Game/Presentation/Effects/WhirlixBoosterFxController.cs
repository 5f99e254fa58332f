using Engine.Effects;
using Game.World.Ground;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// A boost begins with a burst. While it pushes the whirlix, flames shoot out behind it and its trail glows. When it is used up, the
/// flames cough and smoke.
/// </summary>
public sealed class WhirlixBoosterFxController : WhirlixFx
{
    /// <summary>That the weakest booster adds. With twice as much its fire covers twice the area.</summary>
    private const float WeakestBonusKmh = 20;

    private const int RingSparks = 30;
    private const int DustPuffs = 16;
    private const int SmokePuffs = 3;

    /// <summary>Seconds after the fire went out, in time with the puffs of its sound, and how large it is once more.</summary>
    private static readonly (float Seconds, float Size)[] Coughs = [(0.15f, 1), (0.27f, 0.8f), (0.44f, 0.55f)];

    private GroundColors colors = null!;
    private float sinceEnd;
    private int coughs = Coughs.Length;

    public required BoosterFlame Flame { get; init; }

    public required ParticleSystem Embers { get; init; }

    /// <summary>One flash, for the burst.</summary>
    public required ParticleSystem Flash { get; init; }

    /// <summary>Sparks that leave to all sides, for the burst.</summary>
    public required ParticleSystem Ring { get; init; }

    /// <summary>What the burst blows off the ground.</summary>
    public required ParticleSystem Dust { get; init; }

    /// <summary>Of a fire that goes out.</summary>
    public required ParticleSystem Smoke { get; init; }

    public required TrailRenderer[] Trails { get; init; }

    protected override void OnCreated()
    {
        base.OnCreated();
        colors = new GroundColors(World);
    }

    protected override void Show(float delta)
    {
        var burns = IsUnderWay && Whirlix.Boost.IsBoostActive && Whirlix.GetPlanarSpeedKmh() >= Settings.GetSurfaceFxMinSpeedKmh();
        // The body spins and has no back of its own.
        if (burns)
            Transform.Rotation = Rotations.Look(-Whirlix.GetTravelDirection());

        if (burns && !Flame.IsBurning)
            Burst();
        else if (!burns && Flame.IsBurning)
            (sinceEnd, coughs) = (0, 0);

        Set(burns);
        if (!burns && IsUnderWay)
            Cough(delta);
    }

    protected override void Clear()
    {
        Set(false);
        coughs = Coughs.Length;
        Flame.Clear();
        Dust.Clear();
        Smoke.Clear();
        Embers.Clear();
        Flash.Clear();
        Ring.Clear();
        foreach (var trail in Trails)
            trail.Clear();
    }

    /// <summary>It flies along, or it would be behind the camera before anybody saw it.</summary>
    private void Burst()
    {
        Flame.Size = MathF.Sqrt(Whirlix.Boost.SpeedBonusKmh / WeakestBonusKmh);
        Flame.Flare();
        Flash.EmitAt(Transform.Position, 1, Whirlix.Velocity);
        Ring.EmitAt(Transform.Position, RingSparks, Whirlix.Velocity);
        if (Whirlix.IsAirborne)
            return;

        Dust.StartColor = Color.Lerp(colors.At(Whirlix.Transform.Position, Whirlix.CurrentSurfaceType), Color.White, 0.3f);
        Dust.EmitAt(Whirlix.Transform.Position + new Vector3(0, 0.3f, 0), DustPuffs, Whirlix.Velocity * 0.5f);
    }

    private void Cough(float delta)
    {
        sinceEnd += delta;
        if (coughs == Coughs.Length || sinceEnd < Coughs[coughs].Seconds)
            return;

        Flame.Cough(Coughs[coughs++].Size);
        Smoke.EmitAt(Transform.Position + (Transform.Forward * 0.9f), SmokePuffs, Whirlix.Velocity * 0.8f);
    }

    private void Set(bool burns)
    {
        Flame.IsBurning = burns;
        Embers.IsEmitting = burns;
        foreach (var trail in Trails)
            trail.IsEmitting = burns;
    }
}
