using Engine.Content;
using Game.Presentation;
using Game.World.Ground;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>Particle systems that show a ground, or several.</summary>
/// <param name="Root">Has them on it and below it.</param>
/// <param name="FromKmh">Slower, nothing comes.</param>
/// <param name="HasOwnColors">Else they take those of the ground, and their own are factors on them.</param>
public sealed record WhirlixSurfaceParticleFxBinding(
    SceneObject Root, WhirlixSurfaceType[] Surfaces, float FromKmh = 0, bool HasOwnColors = false);

/// <summary>Throws up what the whirlix runs on: clippings, grains, powder.</summary>
public sealed class WhirlixSurfaceParticleFxController : WhirlixFx
{
    /// <summary>What only comes at high speed is all there when the whirlix is so much faster still.</summary>
    private const float FastRangeKmh = 50;

    private readonly float[] weights = new float[WhirlixSurfaceFamilies.TypeSlotCount];
    private WhirlixSurfaceParticleFxCatalogSO catalog = null!;
    private GrassCuttingGate mowing = null!;
    private GroundColors colors = null!;
    private ParticleEffect[] effects = [];
    private RunLog log = null!;
    private bool wasPlaying;

    public required WhirlixSurfaceParticleFxBinding[] Bindings { get; init; }

    /// <summary>Not of the disc, which mows.</summary>
    public bool IsOfPin { get; init; }

    /// <summary>For developers: what flies up now, and how much of it.</summary>
    public IEnumerable<(string Name, float Intensity)> Playing =>
        Bindings.Zip(effects, static (binding, effect) => (binding.Root.Name, effect.Intensity)).Where(static each => each.Intensity > 0);

    private bool GivesWayToMowing => IsOfPin && !catalog.PinParticlesWhileMowing && mowing.Evaluate();

    protected override void OnCreated()
    {
        base.OnCreated();
        mowing = new GrassCuttingGate(Whirlix);
        catalog = World.Settings<WhirlixSurfaceParticleFxCatalogSO>();
        colors = new GroundColors(World);
        effects = [.. Bindings.Select(static binding => new ParticleEffect(binding.Root))];
        log = new RunLog(
            IsOfPin ? "WhirlixSurfaceFx" : "WhirlixPartFx", World,
            static logs => logs.Run.LogSurfaceFxDiagnostics || logs.Surfaces.LogSurfaceFxQaInRelease);
    }

    protected override void Show(float delta)
    {
        var isShown = IsUnderWay && Whirlix.DrawsTrack && !Whirlix.Boost.IsBoostActive && !Whirlix.IsOnRail && !GivesWayToMowing;
        var step = delta / MathF.Max(catalog.FxBlendSeconds, 1e-4f);
        var sample = Whirlix.CurrentSurfaceSample;
        for (var type = 0; type < weights.Length; type++)
        {
            var target = isShown ? Numbers.Clamp01(sample.Weights.WeightOf((WhirlixSurfaceType)type)) : 0;
            weights[type] = Numbers.MoveTowards(weights[type], target, step);
        }

        for (var i = 0; i < effects.Length; i++)
            Show(Bindings[i], effects[i]);

        if (log.IsOn)
            Log();
    }

    protected override void Clear()
    {
        Array.Clear(weights);
        foreach (var effect in effects)
            effect.Clear();
    }

    private void Show(WhirlixSurfaceParticleFxBinding binding, ParticleEffect effect)
    {
        var speed = Whirlix.GetPlanarSpeedKmh();
        var (surface, intensity) = StrongestOf(binding.Surfaces, speed);
        if (binding.FromKmh > 0)
            intensity *= Numbers.InverseLerp(binding.FromKmh, binding.FromKmh + FastRangeKmh, speed);

        effect.Intensity = intensity;
        if (intensity > 0)
            effect.Shape(binding.HasOwnColors ? Color.White : colors.At(Transform.Position, surface), ForceAt(speed));
    }

    /// <summary>Grounds that share their particles show the strongest of them.</summary>
    private (WhirlixSurfaceType Surface, float Intensity) StrongestOf(WhirlixSurfaceType[] surfaces, float speed)
    {
        var strongest = (Surface: surfaces[0], Intensity: 0f);
        foreach (var surface in surfaces)
        {
            var weight = weights[(int)surface];
            var intensity = weight > 0 ? weight * catalog.GetIntensityMultiplier(surface) * Settings.GetSurfaceFxIntensity(speed, surface) : 0;
            if (intensity > strongest.Intensity)
                strongest = (surface, intensity);
        }

        return strongest;
    }

    private void Log()
    {
        var isPlaying = Array.Exists(effects, static effect => effect.Intensity > 0);
        if (isPlaying && !wasPlaying)
            log.Write($"started {string.Join(", ", Playing.Select(static each => each.Name))}");
        else if (!isPlaying && log.IsReasonDue)
            log.WriteBlocked(DescribeBlockReason());

        wasPlaying = isPlaying;
    }

    private string DescribeBlockReason() =>
        !IsUnderWay ? $"phase={Whirlix.Phase}"
        : Whirlix.Boost.IsBoostActive ? "boostActive"
        : Whirlix.IsOnRail ? "onRail"
        : !Whirlix.DrawsTrack ? "groundedForSurface=false"
        : GivesWayToMowing ? "mowing"
        : $"surface={Whirlix.CurrentSurfaceType} speed={Whirlix.GetPlanarSpeedKmh():0.#}";

    /// <summary>A slow pin only stirs the ground, a fast one throws it high and wide.</summary>
    private static float ForceAt(float speedKmh) => float.Lerp(0.5f, 1.4f, Numbers.Clamp01(speedKmh / 130));
}
