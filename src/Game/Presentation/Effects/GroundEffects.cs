/*
 * Hangs one object beneath a whirlix that carries its ground effects. AddTo is the way in: it has
 * GroundParticles build the particle systems and Track the trails, and hands them to components
 * together with the surface types that they belong to. Which of them runs at a given moment isn't
 * decided here but in those components. Each call builds a whole new set, so it belongs once to
 * each whirlix.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Kestrun.AForce;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Presentation;

/// <summary>What the pin of a whirlix throws up on each ground, and the track that it leaves.</summary>
internal static class GroundEffects
{
    /// <summary>Faster, the pin strikes sparks from hard ground.</summary>
    private const float SparksFromKmh = 100;

    private static readonly Material Stain = EffectMaterials.Stain();
    private static readonly Material Pale = EffectMaterials.Ribbon();

    /// <summary>
    /// These groups serve both the particles and the tracks below, so a surface type moved from one
    /// to another changes both. Grass is in none of them, as it has particles but no track.
    /// </summary>
    private static readonly WhirlixSurfaceType[] Asphalt = [WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Asphalt_2];
    private static readonly WhirlixSurfaceType[] Sand = [WhirlixSurfaceType.Sand, WhirlixSurfaceType.Sand_Hard];
    private static readonly WhirlixSurfaceType[] Earth = [WhirlixSurfaceType.Dirt, WhirlixSurfaceType.Rock, WhirlixSurfaceType.Mud];
    private static readonly WhirlixSurfaceType[] Snow = [WhirlixSurfaceType.Snow];
    private static readonly WhirlixSurfaceType[] Ice = [WhirlixSurfaceType.Ice];

    public static void AddTo(SceneObject whirlix)
    {
        var root = new SceneObject("Ground Effects", whirlix.Transform);
        root.Add(new WhirlixSurfaceParticleFxController
        {
            IsOfPin = true,
            Bindings =
            [
                new(GroundParticles.Clippings(root), [WhirlixSurfaceType.Grass]),
                new(GroundParticles.Sand(root), Sand),
                new(GroundParticles.Earth(root), Earth),
                new(GroundParticles.Powder(root), Snow),
                new(GroundParticles.Splinters(root), Ice),
                new(GroundParticles.Dust(root), Asphalt),
                new(GroundParticles.Sparks(root, "Road Sparks", rate: 90), Asphalt, SparksFromKmh, HasOwnColors: true),
            ],
        });
        root.Add<AForceStampEmitter>();
        // Sparks takes its capacity from the rate and its size from the factor: the rail gets 95
        // particles of 0.063 to 0.126, the fall 130 of 0.135 to 0.27.
        root.Add(new WhirlixSplineParticleFxController(
            GroundParticles.Sparks(root, "Rail Sparks", rate: 190, size: 1.4f), GroundParticles.Sparks(root, "Fall Sparks", rate: 260, size: 3)));
        root.Add(new WhirlixSurfaceSkidmarkController
        {
            // Grass keeps the track itself: it is mown.
            Bindings =
            [
                (Track(root, "Sand Groove", Stain, "EAD2C4", 0.7f), Sand),
                (Track(root, "Earth Groove", Stain, "D0CAC6", 0.5f), Earth),
                (Track(root, "Snow Groove", Stain, "BAD4FF", 0.7f), Snow),
                (Track(root, "Scratch", Pale, "FFFFFFC0", 0.1f), Ice),
                (Track(root, "Skid Mark", Stain, "DADAE2", 0.2f), Asphalt),
            ],
        });
        root.Add(new LandingDust(GroundParticles.LandingRing(root)));
    }

    /// <summary>
    /// The trail starts switched off and lays nothing until its user sets IsEmitting. Its width
    /// grows from a fifth to the whole in the first 3% of its life, which is 0.075 of 2.5 seconds:
    /// a groove of 0.7 begins at 0.14.
    /// </summary>
    private static TrailRenderer Track(SceneObject parent, string name, Material material, string color, float width) =>
        new SceneObject(name, parent.Transform).Add(new TrailRenderer
        {
            Material = material,
            IsEmitting = false,
            Facing = TrailFacing.Up,
            Width = width,
            Lifetime = 2.5f,
            Spacing = 0.3f,
            SoftPoints = 4,
            // The pin is narrower than what the body leaves behind.
            WidthOverLife = Curve.Linear(0, 0.2f, 0.03f, 1),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex(color), 0.7f),
        });
}
