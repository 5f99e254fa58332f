/*
 * Wraps one particle object so that it can be started at any point and stopped again. MakeAll
 * builds the whole set below one parent, turning single bursts into loops on the way. The
 * constructor then gathers the particle systems of each object and keeps them still until PlayAt
 * moves, colours and starts them. Stop ends what PlayAt began.
 */
using Engine.Effects;
using Environment.Props;
using Game.Presentation;
using Game.World;
using Game.World.Ground;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Debug.Tools.Showcase;

/// <summary>Particles that can be had anywhere. What bursts once in the game does so again and again.</summary>
internal sealed class ShownEffect
{
    private const float SecondsBetweenBursts = 0.8f;

    /// <summary>
    /// Unknown means that PlayAt tints with white instead of asking the colours of the ground.
    /// </summary>
    private readonly WhirlixSurfaceType surface;
    private readonly ParticleEffect look;
    private readonly ParticleSystem[] systems;

    /// <param name="surface">Whose colours it has, if not its own.</param>
    private ShownEffect(SceneObject root, WhirlixSurfaceType surface = WhirlixSurfaceType.Unknown)
    {
        (Root, this.surface, look) = (root, surface, new ParticleEffect(root) { Intensity = 1 });
        // Holds the systems of the children too, which is why Play and Stop below go through the
        // list with withChildren off: each system is addressed once.
        systems = [.. root.GetAllInChildren<ParticleSystem>()];
        foreach (var system in systems)
            system.PlaysOnActivation = false;

        // Clearing PlaysOnActivation does not halt a system that already runs.
        Stop();
    }

    public SceneObject Root { get; }

    public static ShownEffect[] MakeAll(SceneObject parent)
    {
        var props = PropEffects.Of(parent.World);
        return
        [
            new(GroundParticles.Clippings(parent), WhirlixSurfaceType.Grass),
            new(GroundParticles.Sand(parent), WhirlixSurfaceType.Sand),
            new(GroundParticles.Earth(parent), WhirlixSurfaceType.Dirt),
            new(GroundParticles.Powder(parent), WhirlixSurfaceType.Snow),
            new(GroundParticles.Splinters(parent), WhirlixSurfaceType.Ice),
            new(GroundParticles.Dust(parent), WhirlixSurfaceType.Asphalt),
            new(GroundParticles.Sparks(parent, "Sparks", rate: 170)),
            new(Repeat(GroundParticles.LandingRing(parent), 24), WhirlixSurfaceType.Asphalt),
            new(Repeat(props.Dust, 6)),
            new(Repeat(props.Flash, 1)),
            new(Repeat(props.Leaves, 30), WhirlixSurfaceType.Grass),
            new(FlagEffects.AddCoins(parent.Transform).Object),
            new(Repeat(FlagEffects.AddStars(parent.Transform), 20)),
            new(FlagEffects.AddConfetti(parent.Transform, Vector3.Zero, 0).Object),
        ];
    }

    /// <summary>
    /// The colour is looked up at the same place that the effect moves to, so one effect can look
    /// different from spot to spot. Position and look are set before the systems start.
    /// </summary>
    public void PlayAt(Vector3 place, GroundColors colors)
    {
        Root.Transform.Position = place;
        look.Shape(surface == WhirlixSurfaceType.Unknown ? Color.White : colors.At(place, surface), force: 1);
        foreach (var system in systems)
            system.Play(withChildren: false);
    }

    public void Stop()
    {
        foreach (var system in systems)
            system.Stop(withChildren: false);
    }

    /// <summary>
    /// With a rate of 0 nothing flows between bursts. The burst at time 0 comes again with each
    /// loop: 24 particles every 0.8 s are 30 a second on average. Only this system is changed, not
    /// those of its children.
    /// </summary>
    private static SceneObject Repeat(ParticleSystem burst, int count)
    {
        (burst.RateOverTime, burst.Duration, burst.IsLooping) = (0, SecondsBetweenBursts, true);
        burst.Bursts = [new ParticleBurst(0, count)];
        return burst.Object;
    }
}
