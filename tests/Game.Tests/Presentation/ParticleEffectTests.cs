/*
 * Checks how ParticleEffect scales a particle system by its intensity and tint, and how the
 * quality tier opens or closes the gate for particles. Expected values are worked out from what
 * the system held when the effect was made around it.
 */
using Engine.Effects;
using Game.Tests.Quality;
using Kestrun.Whirlix.Fx;

namespace Game.Tests.Presentation;

public sealed class ParticleEffectTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Counts are rounded and not cut off: 7 x 0.2 = 1.4 gives 1, 13 x 0.2 = 2.6 gives 3 and 5 x
    /// 0.5 = 2.5 gives 2. An intensity of 1.7 counts as 1 and leaves all 5.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 7, 1)]
    [InlineData(0.2f, 13, 3)]
    [InlineData(0.5f, 5, 2)]
    [InlineData(1.7f, 5, 5)]
    public void A_weaker_effect_has_fewer_and_paler_particles(float intensity, int most, int expected)
    {
        var system = Add(new ParticleSystem { MaxParticles = most, RateOverTime = 10, StartColor = Color.White with { A = 0.5f } });
        var effect = new ParticleEffect(system.Object) { Intensity = intensity };

        var strength = MathF.Min(1, intensity);
        Assert.Equal((expected, 10 * strength), (system.MaxParticles, system.RateOverTime));
        Assert.Equal(0.5f * strength, system.StartColor.A, 1e-5f);

        effect.Intensity = 0;
        Assert.False(system.IsEmitting);
    }

    [Fact]
    public void A_tint_changes_the_colour_but_not_how_pale_it_is()
    {
        var system = Add(new ParticleSystem { StartColor = new Color(1, 0.5f, 1, 0.6f) });
        var effect = new ParticleEffect(system.Object) { Intensity = 0.5f };

        effect.Shape(new Color(0.5f, 0.5f, 0.2f), force: 1);
        effect.Shape(new Color(0.5f, 1, 0.2f), force: 1);

        // The second tint replaces the first: red is 1 x 0.5, while tints that pile up would give
        // 0.25. Alpha is 0.6 x 0.5 from the intensity alone.
        Assert.Equal(new Color(0.5f, 0.5f, 0.2f, 0.3f), system.StartColor);
    }

    [Fact]
    public void The_cheapest_band_has_no_particles_and_a_higher_tier_brings_them_at_once()
    {
        var quality = TestQuality.AddTo(world);
        var gate = SpinnerParticleFxGate.Of(world);

        Assert.False(gate.IsAllowed);
        // The gate was fetched before the change and is asked again, so it has to follow the tier
        // by itself.
        quality.SetUserTierOverride(quality.AllowedTiers[1]);
        Assert.True(gate.IsAllowed);
    }

    private ParticleSystem Add(ParticleSystem system) => new SceneObject("Effect", world.Scenes.Create("Test")).Add(system);
}
