using System.Numerics;
using Engine.Content;
using Engine.Motion;
using Engine.Physics;
using Engine.Platform;
using Environment.Props;
using Game.Core;
using Game.Templates;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.Tests.Whirlix;

/// <summary>A whirlix on ground of one's choice, without a window. Runs go as in the game: pushed by a force, then launched.</summary>
public sealed class TestCourse : IDisposable
{
    private const int TileSize = 256;

    private readonly Scene scene;
    private TestFolder? ownSettings;
    private ContentIndex? ownIndex;

    public TestCourse(
        WhirlixStatsSO? stats = null,
        WhirlixServices? services = null,
        WhirlixHandlingSO? handling = null,
        WhirlixOnboardCameraHandlingSO? cameraHandling = null,
        SettingsStore? settings = null)
    {
        World.OnComponentFailed = static (_, exception) => throw exception;
        World.AddModule(new Tweens(World));
        Physics = World.AddModule(new PhysicsWorld(World));
        scene = World.Scenes.Create("Course");
        World.AddModule(SharedContent.Open());
        World.AddModule(settings ?? Settings);
        var whirlix = new SceneObject("Whirlix", scene, active: false);
        new WhirlixTemplate().Build(whirlix);
        Whirlix = whirlix.Require<WhirlixController>();
        Whirlix.Services = services ?? new WhirlixServices();
        Whirlix.Handling = handling ?? new WhirlixHandlingSO();
        if (cameraHandling is not null)
            whirlix.GetInChildren<WhirlixOnboardCamera>(includeInactive: true)!.Handling = cameraHandling;

        whirlix.IsActiveSelf = true;
        Body = whirlix.Require<RigidBody>();
        Whirlix.Configure(stats, 0, 0);
    }

    /// <summary>The settings as they are shipped.</summary>
    public static SettingsStore Settings { get; } = new(SharedContent.Shipped);

    public GameWorld World { get; } = new();

    public PhysicsWorld Physics { get; }

    public WhirlixController Whirlix { get; }

    public RigidBody Body { get; }

    /// <inheritdoc cref="TestGame.Errors"/>
    public LoggedErrors Errors { get; } = new();

    /// <summary>The course stands within a game, which goes on after it.</summary>
    public bool IsInGame { get; init; }

    /// <summary>Of the body, in degrees from upright.</summary>
    public float Tilt => Vectors.AngleBetween(Vector3.Transform(Vector3.UnitY, Body.Rotation), Vector3.UnitY);

    public float Seconds => World.Clock.StepCount * Clock.FixedDelta;

    public void Dispose()
    {
        World.Dispose();
        Errors.Dispose();
        ownSettings?.Dispose();
        // The next test would otherwise find the result of this run.
        if (!IsInGame)
            StaticState.Reset();
    }

    /// <summary>Lets a settings file say something else. Whatever was there before the first call goes on with the shipped files.</summary>
    public TestCourse With(string settings, string text)
    {
        if (ownSettings is null)
        {
            (ownSettings, ownIndex) = (new TestFolder(), new ContentIndex(ContentIndex.FindFolder()));
            World.EndModule<SettingsStore>();
            World.AddModule(new SettingsStore(ownIndex));
        }

        var name = SettingsStore.FileName(settings);
        if (ownIndex!.Find(name) is { } shipped)
            ownIndex.LeaveOut(shipped);

        ownIndex.Add(ownSettings.Write(name, text));
        World.Run(() => World.Get<SettingsStore>().ReadAnew(typeof(CourseData).Assembly));
        return this;
    }

    /// <summary>Terrain tiles along the course, with the given height at each place.</summary>
    public TestCourse Terrain(Func<float, float, float> height, int tiles = 4)
    {
        for (var tile = 0; tile < tiles; tile++)
        {
            var origin = new Vector3(-TileSize / 2, 0, (tile * TileSize) - 20);
            var heights = new float[(TileSize + 1) * (TileSize + 1)];
            for (var i = 0; i < heights.Length; i++)
                heights[i] = height(origin.X + (i % (TileSize + 1)), origin.Z + (i / (TileSize + 1)));

            var ground = NewObject($"terrain_{tile}", Layers.Environment, origin);
            var field = new HeightField(heights, TileSize + 1, new Vector2(TileSize));
            ground.Add(new HeightFieldCollider { Field = field, Material = GroundMaterial.Of(World).Material });
        }

        return this;
    }

    /// <summary>With the friction, power and handling of the shipped game.</summary>
    public static TestCourse WithShippedBalance(IPlayerBoostProvider? boosts = null) => new(
        services: new WhirlixServices
        {
            Boosts = boosts,
            LaunchPower = new LaunchPowerEvaluator(LevelSettingsSO.Load(Settings)),
            Surfaces = new WhirlixSurfaceSamplerFactory(Settings.Get<GameSetttingsSO>()),
            Friction = new WhirlixTerrainDynamicFrictionResolver(
                Settings.Get<FrictionSettingsSO>(), Settings.Get<WhirlixSurfacePhysicsCatalogSO>()),
            StoppedFriction = new WhirlixStoppedFrictionCalculator(),
        },
        handling: Settings.Get<WhirlixHandlingSO>());

    /// <summary>A shipped level as its file has it.</summary>
    public static CourseData Data(int level) => LevelScenes.Read(SharedContent.Shipped.Get(LevelScenes.FileName($"Level_{level}")));

    /// <summary>A shipped level with its stats, which are returned.</summary>
    public WhirlixStatsSO Enter(int level)
    {
        CurrentWhirlix.Instance.Controller = Whirlix;
        Level($"Level_{level}");
        var stats = Settings.Get<WhirlixStatsSO>($"Levels/Level_{level}");
        Whirlix.Configure(stats, 0, 0);
        return stats;
    }

    /// <summary>A level of the game.</summary>
    public TestCourse Level(string name)
    {
        if (World.Get<SettingsStore>() == Settings)
            SharedContent.GiveLevelsTo(World);

        var build = Task.CompletedTask;
        World.Run(() => build = LevelScenes.Build(name, NewObject("Level scene"), default));
        while (!build.IsCompleted)
            World.Frame(0);

        build.GetAwaiter().GetResult();
        return this;
    }

    public TestCourse Flat() => Terrain(static (_, _) => 0);

    public TestCourse Hills() => Terrain(static (x, z) => (3 * MathF.Sin(z / 40)) + (0.4f * MathF.Sin((z / 7) + (x / 9))));

    public Collider Box(Vector3 center, Vector3 size, int layer = Layers.Obstacle) =>
        NewObject("box", layer, center).Add(new BoxCollider { Size = size });

    /// <summary>Anything that levels can have on their road. Without a level the road runs straight ahead at height 0.</summary>
    public SceneObject Put(CourseThing thing)
    {
        thing.Prepare(World.Get<ContentStore>());
        return thing.PutOn(NewObject("things").Transform, World.FindFirst<LevelCourse>()?.Land ?? new CourseLand(new CourseData()));
    }

    /// <summary>Fails a run that falls off the ground.</summary>
    public TestCourse CatchFalls()
    {
        NewObject("fall check").Add(new FallCheck(Whirlix));
        return this;
    }

    /// <summary>A wedge that rises along the course and ends in the air.</summary>
    public Collider Ramp(float z, float length, float height)
    {
        Vector3[] corners =
        [
            new(-4, 0, 0), new(4, 0, 0), new(-4, height, length), new(4, height, length), new(-4, 0, length), new(4, 0, length),
        ];
        int[] triangles = [0, 2, 1, 1, 2, 3, 2, 4, 3, 3, 4, 5, 0, 4, 2, 1, 3, 5];
        var ramp = NewObject("ramp", Layers.Ramp, new Vector3(0, 0, z));
        ramp.Add(new WhirlixSpeedRampZone(new RampJumpEffects(ramp, 12)) { AllowsFlip = true });
        return ramp.Add(new MeshCollider { Mesh = new CollisionMesh(corners, triangles), Material = GroundMaterial.Of(World).Material });
    }

    public TestCourse Launch(float power = 100, Vector3? direction = null)
    {
        var along = direction ?? Vector3.UnitZ;
        Whirlix.ReturnToAttached();
        Body.Velocity = Vector3.Zero;
        Body.Accelerate(along * (power * 16));
        Whirlix.Launch(along);
        return this;
    }

    /// <summary>Takes the whirlix back to the start, as the launcher does, and launches it again.</summary>
    public TestCourse Relaunch(float power = 100, Vector3? direction = null)
    {
        Whirlix.ResetRun();
        Body.Position = Vector3.Zero;
        Body.Rotation = Quaternion.Identity;
        return Launch(power, direction);
    }

    /// <summary>Replays a stick, given for each second since now.</summary>
    public void Steer(Func<float, Vector2> stick)
    {
        var start = Seconds;
        NewObject("stick").Add(new ReplayedStick(() => stick(Seconds - start)));
    }

    /// <summary>The stick of somebody who follows the road, and lets rails lead him.</summary>
    /// <param name="road">Its line.</param>
    /// <param name="u">Metres to the right of it where he wants to be.</param>
    public Vector2 StickAlong(CourseLine road, float u = 0)
    {
        if (Whirlix.IsOnRail)
            return Vector2.Zero;

        var (at, velocity) = (Body.Position, Body.Velocity);
        var reach = MathF.Max(8, velocity.Z * 0.4f);
        var travel = MathF.Atan2(velocity.X, MathF.Max(velocity.Z, 0.1f));
        var wanted = MathF.Atan2(road.At(at.Z + reach).X + u - at.X, reach);
        // The whirlix turns slowly, so the stick points further than the way does.
        var (sin, cos) = MathF.SinCos(travel + Math.Clamp(3 * (wanted - travel), -1, 1));
        return new Vector2(sin, cos);
    }

    public void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
            World.Frame(Clock.FixedDelta);
    }

    public void StepUntil(Func<bool> isReached)
    {
        for (var i = 0; !isReached(); i++)
        {
            Assert.True(i < 2000, $"Not reached after {i} steps at {Body.Position}.");
            Step();
        }
    }

    /// <summary>Drives on for a way and returns how far the whirlix rose above the ground.</summary>
    public float HighestAbove(Func<float, float> ground, float metres)
    {
        var (highest, end) = (0f, Body.Position.Z + metres);
        while (Whirlix.IsSpinning && Body.Position.Z < end)
        {
            Step();
            highest = MathF.Max(highest, Body.Position.Y - ground(Body.Position.Z));
        }

        return highest;
    }

    /// <summary>Fits a part of the shop to the whirlix.</summary>
    public SceneObject AddPart(string name)
    {
        var slot = Whirlix.Transform.FindDeep("Slot_Base") ?? throw new InvalidOperationException("The shell has no slot.");
        var part = World.Get<ContentStore>().Load<Model>($"whirlix/Spinner_Wooden_{name}").Instantiate(slot);
        Whirlix.RebuildColliderRig();
        return part;
    }

    /// <summary>Steps until the run ends and returns its distance.</summary>
    public float RunToEnd(float longestSeconds = 120)
    {
        var end = Seconds + longestSeconds;
        while (Whirlix.IsSpinning && Seconds < end)
            Step();

        Assert.False(Whirlix.IsSpinning, $"The run goes on after {longestSeconds} s at {Whirlix.GetPlanarSpeedKmh()} km/h, {Body.Position}.");
        return LastRunResult.Current.Distance;
    }

    public SceneObject NewObject(string name, int layer = Layers.Default, Vector3 position = default)
    {
        var created = new SceneObject(name, scene) { Layer = layer };
        created.Transform.Position = position;
        return created;
    }

    private sealed class FallCheck(WhirlixController whirlix) : Component, IPhysicsStep
    {
        public void PhysicsStep()
        {
            var at = whirlix.Transform.Position;
            if (at.Y < -20)
                whirlix.FailInZone(at, Vector3.UnitZ, new RunFail(null, CoastThrough: false, CoastDragBonus: 0));
        }
    }

    private sealed class ReplayedStick(Func<Vector2> read) : Component, ISteeringStick
    {
        public Vector2 Value => read();
    }
}
