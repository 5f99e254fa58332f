using Engine.Effects;
using Engine.Motion;
using Kestrun.AForce;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Presentation;

/// <summary>What the pin of a whirlix throws up on each ground, and the track that it leaves.</summary>
internal static class GroundEffects
{
    /// <summary>Faster, the pin strikes sparks from hard ground.</summary>
    private const float SparksFromKmh = 75;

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
            Bindings =
            [
                new(GroundParticles.Clippings(root), [WhirlixSurfaceType.Grass]),
                new(GroundParticles.Sand(root), Sand),
                new(GroundParticles.Earth(root), Earth),
                new(GroundParticles.Powder(root), Snow),
                new(GroundParticles.Splinters(root), Ice),
                new(GroundParticles.Dust(root), Asphalt),
                new(GroundParticles.Sparks(root, "Road Sparks"), Asphalt, SparksFromKmh, HasOwnColors: true),
            ],
        });
        root.Add<AForceStampEmitter>();
        root.Add(new WhirlixSplineParticleFxController(GroundParticles.Sparks(root, "Rail Sparks")));
        root.Add(new WhirlixSurfaceSkidmarkController
        {
            // Grass keeps the track itself: it is mown.
            Bindings =
            [
                new(Track(root, "Sand Groove", 0.7f, 0.8f), Sand, new Color(0.93f, 0.85f, 0.8f)),
                new(Track(root, "Earth Groove", 0.5f, 0.7f), Earth, new Color(0.78f, 0.76f, 0.75f)),
                new(Track(root, "Snow Groove", 0.7f, 0.8f), Snow, new Color(0.7f, 0.82f, 1)),
                new(Track(root, "Scratch", 0.1f, 0.8f), Ice, new Color(1.5f, 1.3f, 1.1f)),
                new(Track(root, "Skid Mark", 0.24f, 0.65f), Asphalt, new Color(0.6f, 0.6f, 0.66f)),
            ],
        });
        root.Add(new LandingDust(GroundParticles.LandingRing(root)));
    }

    private static TrailRenderer Track(SceneObject parent, string name, float width, float strength) =>
        new SceneObject(name, parent.Transform).Add(new TrailRenderer
        {
            IsEmitting = false,
            Facing = TrailFacing.Up,
            Width = width,
            Lifetime = 2.5f,
            Spacing = 0.3f,
            SoftPoints = 4,
            // The pin is narrower than what the body leaves behind.
            WidthOverLife = Curve.Linear(0, 0.2f, 0.03f, 1),
            ColorOverLife = ColorGradient.FadeOut(Color.White with { A = strength }, 0.7f),
        });
}
