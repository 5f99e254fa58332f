using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Environment.Props;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Things;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Environment;

/// <summary>
/// Something that a level has only for its looks: a model with snow on it or one that turns, or an effect on all of the picture. One line may
/// have several of them.
/// </summary>
public sealed record CourseLook : CourseThing
{
    /// <summary>A file in content/models. Whirlixes run into it, as into props. Effects need none.</summary>
    public string? Model { get; init; }

    [From(0.05, to: 50)]
    public float Scale { get; init; } = 1;

    public SnowOverlay? SnowOverlayMesh { get; init; }

    /// <summary>Degrees a second by which the model turns about itself.</summary>
    public float RotSpeed { get; init; }

    /// <summary>Whether the model stands by the launcher, also where that was moved for a test. Z and U then count from there.</summary>
    public bool SpawnAtPoint { get; init; }

    /// <summary>Up to here, from Z on, there are the effects below; left out, they are on the whole level.</summary>
    public float? ToZ { get; init; }

    /// <summary>A file in content/materials, through which one sees the picture: "film", "map". It costs time, above all on weak machines.</summary>
    public string? MaterialImageEffect { get; init; }

    /// <summary>Films the whirlix from above, for materials that can use that.</summary>
    public EffectCameraSettings? EffectCameraFollower { get; init; }

    /// <summary>Films what the player sees from above.</summary>
    public AdditionalEffectCameraSettings? AdditionalEffectCameraFollower { get; init; }

    /// <summary>Settings path of another <see cref="EnvironmentLighting"/>: sun, sky and haze change at once.</summary>
    public string? SceneLightingSwitch { get; init; }

    /// <summary>Rain without a road that gets wet. 1 is a shower, 0.3 a drizzle.</summary>
    [From(0, to: 4)]
    public float RainMultiplier { get; init; }

    internal bool HasEffects => RainMultiplier > 0
        || (MaterialImageEffect, EffectCameraFollower, AdditionalEffectCameraFollower, SceneLightingSwitch) is not (null, null, null, null);

    /// <summary>Whether it says something about a model.</summary>
    internal bool NeedsModel => SnowOverlayMesh is not null || RotSpeed != 0 || SpawnAtPoint;

    public override void Prepare(ContentStore content)
    {
        if (Model is not null)
        {
            foreach (var shape in Hold(content.Load<Model>(Model)).Nodes.Select(static node => node.Collision).OfType<CollisionMesh>())
                shape.PrepareHull();
        }

        if (SnowOverlayMesh is not null)
            Hold(content.Load<Material>(SnowOverlayMesh.SnowMaterial));

        if (MaterialImageEffect is not null)
            Hold(content.Load<Material>(MaterialImageEffect));
    }

    public override void Build(SceneObject target, CourseLand land)
    {
        if (Model is not null && !SpawnAtPoint)
            AddModel(target);
    }

    /// <summary>Makes what doesn't belong to a single tile.</summary>
    /// <param name="level">Still asleep.</param>
    internal void AddTo(SceneObject level, CourseLand land)
    {
        if (Model is not null && SpawnAtPoint)
        {
            var model = new SceneObject(Model, level.Transform);
            AddModel(model);
            model.Add(new SpawnAtPoint(model.Transform, () => PlaceByLauncher(level.World, land)));
        }

        if (!HasEffects)
            return;

        var effects = new SceneObject("Effects", level.Transform);
        if (MaterialImageEffect is not null)
            effects.Add(new MaterialImageEffect(level.World.Get<ContentStore>().Load<Material>(MaterialImageEffect)));

        if (EffectCameraFollower is not null)
            new SceneObject("Effect Camera", effects.Transform).Add(new EffectCameraFollower(EffectCameraFollower));

        if (AdditionalEffectCameraFollower is not null)
            new SceneObject("Additional Effect Camera", effects.Transform).Add(new AdditionalEffectCameraFollower(AdditionalEffectCameraFollower));

        if (SceneLightingSwitch is not null)
            AddLight(new SceneObject("Light", effects.Transform), level.World.Get<SettingsStore>().Get<EnvironmentLighting>(SceneLightingSwitch));

        if (RainMultiplier > 0)
            new SceneObject("Rain", effects.Transform).Add(new RainVfxIntensity { RainMultiplier = RainMultiplier });

        if (ToZ is { } end)
            level.Add(new LookStretch(effects, Z, end));
    }

    private static void AddLight(SceneObject target, EnvironmentLighting lighting) =>
        target.Add(new LevelViewDistanceQualityBinder(target.Add(new EnvironmentLightingApplier(lighting)).Air, lighting));

    private void AddModel(SceneObject target)
    {
        target.World.Get<ContentStore>().Load<Model>(Model!).AddTo(target);
        target.Transform.LocalScale = new Vector3(Scale);
        foreach (var shape in target.GetAllInChildren<MeshCollider>(includeInactive: true))
        {
            shape.Object.Layer = Layers.Obstacle;
            (shape.IsConvex, shape.Material) = (true, GroundMaterial.Of(target.World).Material);
        }

        if (SnowOverlayMesh is not null)
            Environment.SnowOverlayMesh.Cover(target, SnowOverlayMesh);

        if (RotSpeed != 0)
            target.Add(new ConstantYawRotator { DegreesPerSecond = RotSpeed });
    }

    private Vector3? PlaceByLauncher(GameWorld world, CourseLand land)
    {
        if (world.FindFirst<WhirlixLauncherController>(includeInactive: true) is not { } launcher)
            return null;

        var place = launcher.Transform.TransformPoint(new Vector3(U, 0, Z));
        return place with { Y = land.Surface(place.X, place.Z) + Lift };
    }
}
