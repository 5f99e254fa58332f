/*
 * Plays runs on the levels and checks distances, wins, friction, mown grass, weather and streamed
 * tiles. Enter loads a level, keeps its stats and sets a steering function; Run picks a side of
 * the road and the upgrades, relaunches and plays to the end. Both share the fields stats and aim,
 * so Enter has to come before Run. Tests that need a certain spot move the body there instead of
 * riding to it.
 */
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Environment;
using Environment.Collectables;
using Environment.Props;
using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.Grass;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Scriptables;
using TheOrvanel;

namespace Game.Tests.World;

/// <summary>Runs on the shipped levels with the shipped balance, steered along the road.</summary>
public sealed class LevelRunTests : IDisposable
{
    /// <summary>What a new player has.</summary>
    private const int FirstUpgrade = 1;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    private WhirlixStatsSO stats = new();
    /// <summary>
    /// The steering function reads this field whenever it is called, so Run can change sides
    /// without setting the steering anew.
    /// </summary>
    private float aim;

    /// <summary>
    /// The ids come from the settings, so a level added there is tested without a change here.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels =>
        LevelSettingsSO.Load(TestCourse.Settings).WhirlixStatsByLevelId.Keys.Order().Select(level => new TheoryDataRow<int>(level));

    private LevelCourse Level => course.World.FindFirst<LevelCourse>()!;

    public void Dispose() => course.Dispose();

    [Fact]
    public void The_first_pull_carries_far_enough_to_enjoy_it_and_each_upgrade_carries_farther()
    {
        Enter(1);
        // A rail carries whoever meets its mouth, which is no matter of upgrades.
        foreach (var rail in SpinnerSplinePath.AllIn(course.World).ToList())
            rail.Enabled = false;

        var distances = Enumerable.Range(FirstUpgrade, 6).Select(TypicalDistance).ToList();

        Assert.InRange(distances[0], 60, 140);
        // Six distances give five neighbouring pairs. If one upgrade carries 100 m, the next has
        // to carry between 110 and 180 m.
        Assert.All(distances.Zip(distances.Skip(1)), pair => Assert.InRange(pair.Second, pair.First * 1.1f, pair.First * 1.8f));
        Assert.InRange(Run(FirstUpgrade).Seconds, 8, 15);
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void Whoever_has_all_upgrades_and_keeps_to_the_road_wins(int level)
    {
        Enter(level);
        Run(stats.GetMaxUpgradeLevel());

        Assert.Equal(WhirlixPhase.Win, course.Whirlix.Phase);
    }

    [Fact]
    public void The_shower_on_the_last_level_brings_its_sky_and_takes_it_along()
    {
        Enter(8);
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var sunny = Sky();
        // Taken from the level's data, so the test follows when the shower is moved.
        var start = TestCourse.Data(8).Themes.First(static theme => theme.Fx == ThemeFx.Rain).Z;

        course.Launch().Step(5);
        course.Body.Position = Level.Land.PoseAt(start - 10, 0).Position;
        course.StepUntil(() => course.Body.Position.Z > start);
        course.Step(90);
        Assert.Equal(1, ThemeAir.Of(course.World).StrengthOf(ThemeFx.Rain));
        Assert.True(Sky().Sun < 0.7f * sunny.Sun);
        // They are less orange then.
        Assert.True(Sky().Mountains.Z > 1.1f * sunny.Mountains.Z);

        // Takes the whirlix back to the origin, out of the shower. The sky must then equal the one
        // from before the launch exactly, so no rest of the blend may remain.
        course.Whirlix.ResetRun();
        course.Body.Position = Vector3.Zero;
        course.Step(90);
        Assert.Equal(sunny, Sky());

        (Color Top, Color Fog, float Sun, Vector4 Mountains) Sky()
        {
            var scene = RenderScene.Of(course.World);
            return (scene.Settings.SkyTop, scene.Settings.FogColor, scene.Settings.Sun!.Intensity, scene.Globals.GetVector("_Daylight"));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_run_is_won_at_the_gate(bool archStays)
    {
        // The flags are emptied before Enter, so the level comes up without them. With them the
        // arch stays after the win, without them it goes.
        if (!archStays)
            course.With("WhirlixSettings/RunFlags", "{}");

        Enter(2);
        course.Launch().Step(5);
        var arch = course.World.FindFirst<FinishLine>()!.Transform.Find("FinishArch")!;
        var gate = arch.Position;
        course.Body.Position = Level.Land.PoseAt(gate.Z - 30, 0).Position;
        course.StepUntil(() => !course.Whirlix.IsSpinning);

        Assert.Equal(WhirlixPhase.Win, course.Whirlix.Phase);
        // The win has to come within a metre behind the gate: with a gate at z 300, the whirlix
        // stops spinning between 300 and 301.
        Assert.InRange(course.Body.Position.Z - gate.Z, 0, 1);
        Assert.Equal(Level.Land.PoseAt(gate.Z, 0).Position, gate);

        // The curtain is open until the launcher takes back the whirlix, which comes to rest.
        var curtain = arch.Parent!.Object.GetInChildren<FlagDistanceCurtain>()!;
        course.Step(125);
        Assert.Equal((false, archStays), (curtain.Object.Require<MeshRenderer>().Enabled, arch.Object.IsActive));
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 0, 5);
        course.Whirlix.ResetRun();
        course.Step();
        Assert.Equal((true, true), (curtain.Object.Require<MeshRenderer>().Enabled, arch.Object.IsActive));
    }

    [Fact]
    public void Each_obstacle_is_hit_on_its_own_and_brakes_like_the_ground()
    {
        Enter(1);
        var obstacles = course.World.FindFirst<LevelCourse>()!.Object.GetAllInChildren<MeshCollider>()
            .Where(one => one.Object.Layer == Layers.Obstacle).ToList();

        // A check over an empty list would pass, so the count comes first.
        Assert.True(obstacles.Count > 50);
        // Limits the diagonal seen from above, so one collider for many obstacles would fail: 9 by
        // 12 m gives exactly 15 and just passes.
        Assert.All(obstacles, one => Assert.InRange(one.Bounds.Size.Planar().Length(), 0, 15));
        Assert.All(obstacles, one => Assert.Same(GroundMaterial.Of(course.World).Material, one.Material));
    }

    [Fact]
    public void Beside_the_road_another_friction_brakes()
    {
        Enter(1);
        course.Launch();
        // Surface and friction are noted on the road first, as the friction on grass is expected
        // to be the road's value times the multiplier for grass.
        course.StepUntil(() => course.Body.Position.Z > 15);
        var (road, onRoad) = (course.Whirlix.CurrentSurfaceType, course.Whirlix.Terrain.CurrentTerrainDynamicFriction);
        var aside = Level.Land.PoseAt(25, 6).Position;
        course.Body.Position = aside + new Vector3(0, 0.1f, 0);
        course.Step(25);

        Assert.Equal([WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Grass], [road, course.Whirlix.CurrentSurfaceType]);
        Assert.Equal(
            onRoad * TestCourse.Settings.Get<WhirlixSurfacePhysicsCatalogSO>().MultiplierFor(WhirlixSurfaceType.Grass),
            course.Whirlix.Terrain.CurrentTerrainDynamicFriction, 3);
    }

    [Fact]
    public void A_run_through_the_meadow_mows_it_until_the_whirlix_is_taken_back()
    {
        Enter(1);
        var meadow = course.World.FindFirst<GrassSystem>()!;
        Assert.False(GrassAreaQuery.IsOnGrass(course.Body.Position, 2.5f));
        course.Launch(140).Step();
        // On the road nothing is mown yet, so what is counted below comes from the meadow.
        Assert.Equal(0, meadow.CutInstanceCount);

        course.Body.Position = Level.Land.PoseAt(25, -8).Position + new Vector3(0, 0.1f, 0);
        course.Step(10);
        Assert.True(GrassAreaQuery.IsOnGrass(course.Body.Position, 2.5f));
        Assert.True(meadow.CutInstanceCount > 20);

        course.StepUntil(() => !course.Whirlix.IsSpinning);
        course.Step(5);
        // The mown grass has to outlast the end of the run; only ResetRun brings it back, and at
        // once, without another step.
        Assert.True(meadow.CutInstanceCount > 20);
        course.Step(160);
        // The area where grass is bent has to be centred on the resting whirlix, to within 10 cm.
        Assert.Equal(0, Vector3.Distance(course.Body.Position.Planar(), BentAt()), 0.1f);

        course.Whirlix.ResetRun();
        Assert.Equal(0, meadow.CutInstanceCount);
    }

    [Fact]
    [OwnContent]
    public void A_course_that_stands_again_knows_nothing_of_the_runs_before()
    {
        // Both rides use this one prepared course, so whatever the first leaves behind in it would
        // show as a difference in the second.
        var prepared = CourseBuilder.Prepare(TestCourse.Data(6), TestCourse.Settings, course.World.Get<ContentStore>());
        prepared.Tiles.AreKept = true;

        Assert.Equal(Ride(), Ride());

        (Vector3 End, int Mown, int Coins, int Things) Ride()
        {
            using var own = TestCourse.WithShippedBalance();
            // Has to be replaced before Enter, which would otherwise prepare a course of its own.
            LevelPreparation.Of(own.World).Compute = (_, _, _) => prepared;
            own.Enter(6);
            var coins = own.World.FindFirst<CollectableManager>()!;
            own.Launch(180, Vector3.Normalize(new Vector3(-0.1f, 0, 1))).RunToEnd();
            var mown = own.World.FindAll<GrassSystem>().Sum(static meadow => meadow.CutInstanceCount);
            // Two rides that touched nothing would be equal as well, so each must have mown grass
            // and taken coins.
            Assert.True(mown > 20 && coins.Left < coins.Count, $"{mown} {coins.Left}");
            return (own.Body.Position, mown, coins.Left, own.World.FindAll<Collider>().Count);
        }
    }

    [Fact]
    public void A_roof_with_grass_is_mown_by_who_comes_down_on_it_and_not_from_beside()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test").Launch().Step();
        var cabin = Level.Land.PoseAt(1496, -9).Position;
        var cut = new List<float>();
        // Put down before the handler is added, so tufts cut during the two steps in PutAt are not
        // counted. The second part clears the list for the same reason.
        PutAt(new Vector3(4, 0.2f, 0));
        course.World.FindFirst<GrassManager>()!.GrassCut += (tufts, _) => cut.AddRange(tufts.Select(tuft => tuft.Position.Y - cabin.Y));
        course.Step(10);
        Assert.NotEmpty(cut);
        // Heights are relative to the foot of the cabin: near 0 is the ground beside it, 2 to 5
        // the roof.
        Assert.All(cut, static height => Assert.InRange(height, -1, 1));

        PutAt(new Vector3(0.6f, 5, -1));
        cut.Clear();
        course.Step(50);
        Assert.True(cut.Count > 5);
        Assert.All(cut, static height => Assert.InRange(height, 2, 5));

        void PutAt(Vector3 place)
        {
            (course.Body.Position, course.Body.Velocity) = (cabin + place, new Vector3(0, 0, 2));
            course.Step(2);
        }
    }

    [Fact]
    public void Only_tiles_around_the_whirlix_are_awake_but_all_ground_is_known()
    {
        Enter(1);
        var tiles = course.World.FindFirst<SegmentStreamController>()!.Bundles;
        var far = Level.Land.Height(30, 900);
        Assert.Equal([true, true, true, false, false], Awake());
        // The height far ahead has to stay the same when asked again, though only the first three
        // tiles are awake.
        Assert.Equal(far, Level.Land.Height(30, 900));

        course.Whirlix.Transform.Position = Level.Land.PoseAt(800, 0).Position;
        course.Step(5);
        Assert.Equal([false, false, true, true, true], Awake());
        // Once the whirlix is near, a ray from above must meet the ground at the height that was
        // told beforehand.
        Assert.True(course.Physics.RayCast(new Vector3(30, 200, 900), -Vector3.UnitY, 400, out var hit, LayerMask.Of(Layers.Environment)));
        Assert.Equal(far, hit.Position.Y, 0.1f);

        IEnumerable<bool> Awake() => tiles.Select(tile => tile.IsActive);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1)]
    public void Beside_a_lake_one_rolls_on_the_land_that_is_seen(float fromRoad)
    {
        Enter(1);
        // Probes 80 m of the shore in steps of half a metre, 160 rays in all. Each starts beside
        // the road's edge, a metre above it, and must hit the land at the height Land.Height
        // gives, within 5 cm.
        for (var z = 260f; z < 340; z += 0.5f)
        {
            var road = Level.Land.Line.At(z);
            var above = new Vector3(road.X + road.HalfWidth + fromRoad, road.Y + 1, z);
            Assert.True(course.Physics.RayCast(above, -Vector3.UnitY, 10, out var hit, LayerMask.Of(Layers.Environment)));
            Assert.Equal(Level.Land.Height(above.X, z), hit.Position.Y, 0.05f);
        }
    }

    [Fact]
    public void Whoever_falls_through_the_land_ends_there_and_never_wins()
    {
        Enter(1);
        course.Launch(140).Step();
        // Far outside the land, where nothing holds the whirlix up.
        course.Body.Position = new Vector3(500, 0, 10);
        course.StepUntil(() => !course.Whirlix.IsSpinning);

        Assert.Equal(WhirlixPhase.Stopped, course.Whirlix.Phase);
        Assert.NotNull(LastRunResult.Current.Fail);
        // The reported end is moved to the middle of the road at the same z, so it doesn't lie 500
        // m aside.
        Assert.Equal(Level.Land.Line.At(LastRunResult.Current.EndPosition.Z).X, LastRunResult.Current.EndPosition.X, 0.01f);

        var end = course.Body.Position;
        course.Step(100);
        Assert.Equal(end, course.Body.Position);

        // The next run begins as if nothing had happened.
        Assert.InRange(Run(FirstUpgrade).Distance, 60, 160);
    }

    /// <summary>
    /// Takes the vector as two opposite corners, x and z of one and then of the other, and returns
    /// their middle: (10, 20, 30, 60) gives (20, 0, 40).
    /// </summary>
    private Vector3 BentAt()
    {
        var area = RenderScene.Of(course.World).Globals.GetVector("_TrampleArea");
        return new Vector3(area.X + area.Z, 0, area.Y + area.W) / 2;
    }

    private void Enter(int level)
    {
        stats = course.Enter(level);
        // Set after the level has been entered, because the steering looks up the line of the
        // current level.
        course.Steer(_ => course.StickAlong(Level.Land.Line, aim));
        course.Step(5);
    }

    /// <summary>Of players who keep to different sides of the road, so that no single ramp or rail decides.</summary>
    private float TypicalDistance(int upgrades)
    {
        float[] sides = [-1.4f, -0.7f, 0, 0.7f, 1.4f];
        var distances = sides.Select(side => Run(upgrades, side).Distance).Order().ToList();
        // The median, so that one lucky side counts little: 80, 90, 100, 140 and 300 m give 100,
        // where the mean would be 142.
        return distances[distances.Count / 2];
    }

    private (float Distance, float Seconds) Run(int upgrades, float side = 0)
    {
        aim = side;
        // Comes before the relaunch, whose power is worked out from the upgrades set here.
        course.Whirlix.Configure(stats, upgrades, upgrades);
        var start = course.Seconds;
        // The tuple is evaluated from left to right, so the clock is read after the run has ended.
        // It runs on from one run to the next, hence the difference.
        return (course.Relaunch(course.Whirlix.GetLaunchPowerBreakdown().Total).RunToEnd(), course.Seconds - start);
    }
}
