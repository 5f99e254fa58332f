using Engine.Content;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Kestrun.Whirlix.Fx;

/// <summary>Throws up what the whirlix runs on: clippings, grains, powder.</summary>
public sealed class WhirlixSurfaceParticleFxController : Component, IFrameUpdate
{
    /// <summary>Until the particles of a new ground have taken over.</summary>
    private const float BlendSeconds = 0.12f;

    private readonly float[] weights = new float[WhirlixSurfaceFamilies.TypeSlotCount];
    private WhirlixController whirlix = null!;
    private GameSetttingsSO settings = null!;
    private (ParticleEffect Effect, WhirlixSurfaceType[] Surfaces)[] effects = [];

    /// <summary>Objects with particle systems, and the grounds that they show.</summary>
    public required (SceneObject Root, WhirlixSurfaceType[] Surfaces)[] Bindings { get; init; }

    public void FrameUpdate()
    {
        var isShown = whirlix.HasLaunched && !whirlix.IsCoasting && !whirlix.IsDisassembled && !whirlix.Boost.IsBoostActive && !whirlix.IsOnRail;
        var sample = whirlix.CurrentSurfaceSample;
        for (var type = 0; type < weights.Length; type++)
        {
            var target = isShown ? Numbers.Clamp01(sample.Weights.WeightOf((WhirlixSurfaceType)type)) : 0;
            weights[type] = Numbers.MoveTowards(weights[type], target, World.Clock.Delta / BlendSeconds);
        }

        foreach (var (effect, surfaces) in effects)
            effect.Intensity = IntensityOn(surfaces);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Get<SettingsStore>().Get<GameSetttingsSO>();
        effects = [.. Bindings.Select(binding => (new ParticleEffect(binding.Root), binding.Surfaces))];
    }

    protected override void OnEnabled() => whirlix.RunReset += Clear;

    protected override void OnDisabled()
    {
        whirlix.RunReset -= Clear;
        Clear();
    }

    /// <summary>Grounds that share their particles show the strongest of them.</summary>
    private float IntensityOn(WhirlixSurfaceType[] surfaces)
    {
        var strongest = 0f;
        foreach (var surface in surfaces)
            strongest = MathF.Max(strongest, weights[(int)surface] * settings.GetSurfaceFxIntensity(whirlix.GetPlanarSpeedKmh(), surface));

        return strongest;
    }

    private void Clear()
    {
        Array.Clear(weights);
        foreach (var (effect, _) in effects)
            effect.Clear();
    }
}
