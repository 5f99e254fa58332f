/*
 * Checks what the camera shows when runs end off the road, in chasms, at cliffs or at trees.
 * Launch sets up a level, the whirlix and its camera; RunFrom, EndAt and HitAnObstacle then move
 * the body to where the run shall end. After that the tests step the course and look at places in
 * the viewport. Two measures tell whether something is in the way: IsHidden casts a ray against
 * solid things, and MetresOfLeaves adds up the way through plants.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Physics;
using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Scenery;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Presentation;

/// <summary>The last picture of fast runs that leave the road, on shipped levels.</summary>
public sealed class EndingTests : IDisposable
{
    private const int MaxUpgrade = 10;

    private readonly TestCourse course = TestCourse.WithShippedBalance();
    /// <summary>
    /// Read through the callback given to Steer, so a test can change it after the launch. Zero
    /// steers to neither side.
    /// </summary>
    private Vector2 stick;

    private Camera Camera => RenderScene.Of(course.World).MainCamera!;

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(4, -1, true)] // among rocks
    [InlineData(7, 1, true)] // among trees
    [InlineData(8, 1, true)] // up on a slope, which pieces could roll down
    [InlineData(2, 1, false)] // at the bluffs
    [InlineData(8, -1, false)] // there too
    [InlineData(6, 1, false)] // among cacti and rocks
    public void What_is_left_of_the_whirlix_lies_in_the_middle_of_the_last_picture(int level, int side, bool hitsAnObstacle)
    {
        Launch(level, MaxUpgrade);
        course.Step(75);
        stick = new Vector2(side, 0);
        if (hitsAnObstacle)
        {
            // Gives it time to leave the road first, so that the nearest obstacle ahead is one
            // that stands beside it.
            course.Step(25);
            HitAnObstacle();
        }

        course.RunToEnd();
        // Looks after every step, since the camera could dip into the ground or shoot up on its
        // way and still end well.
        for (var i = 0; i < 250; i++)
        {
            course.Step();
            Assert.InRange(HeightAboveGround(Camera.Transform.Position), 0.9f, 12);
        }

        AssertSeen(course.Whirlix.Center);
        if (course.Whirlix.IsDisassembled)
        {
            Assert.All(Pieces(), piece => Assert.InRange(Camera.WorldToViewport(piece.Center).X, 0.06f, 0.94f));
            Assert.False(IsHidden(LargestPiece().Center));
        }

        var rest = Camera.Transform.Position;
        // The camera may move by up to 0.1 metres during these steps and still counts as resting.
        course.Step(25);
        // Down a hillside it may go along slowly.
        Assert.Equal(0, Vector3.Distance(rest, Camera.Transform.Position), 0.1f);
    }

    [Theory]
    [InlineData(3, 190, 90)]
    [InlineData(6, 716, 60)]
    [InlineData(8, 1118, 40)]
    [InlineData(8, 1118, 120)]
    public void Who_falls_into_a_chasm_is_seen_until_the_result_comes(int level, float edge, float speedKmh)
    {
        Launch(level, MaxUpgrade);
        // Starts 12 metres before the edge: at 90 km/h, which is 25 m/s, it gets there in about
        // half a second.
        RunFrom(edge - 12, u: 14, new Vector3(0, 0, Speed.ToMps(speedKmh)));
        course.StepUntil(() => !course.Whirlix.IsSpinning);
        Assert.True(LastRunResult.Current.Fail is { IsIntoChasm: true });

        // Taken when the spinning has just ended; the fall below is measured from here.
        var edgeHeight = course.Body.Position.Y;
        for (var i = 0; i < 100; i++)
        {
            course.Step();
            var place = Camera.WorldToViewport(course.Whirlix.Center);
            Assert.InRange(place.X, 0.3f, 0.7f);
            Assert.InRange(place.Y, 0.2f, 0.6f);
        }

        Assert.InRange(edgeHeight - course.Body.Position.Y, 8, 25);
        Assert.False(IsHidden(course.Whirlix.Center));
    }

    /// <summary>Up there it would see the whirlix from above, and small.</summary>
    [Theory]
    [InlineData(2, 482, -1)]
    [InlineData(4, 248, 1)]
    public void The_camera_does_not_climb_the_cliff_that_stops_the_whirlix(int level, float z, int side)
    {
        Launch(level, MaxUpgrade);
        // Starts far out on the given side and moves on outwards at 20 m/s, towards the cliff.
        RunFrom(z, side * 112, new Vector3(side * 20, 0, 0));
        course.Step(25);
        while (course.Whirlix.IsSpinning)
        {
            course.Step();
            Assert.InRange(Vector3.Distance(Camera.Transform.Position, course.Whirlix.Center), 4, 8.5f);
        }
    }

    [Fact]
    public void The_camera_walks_around_a_tree_that_stands_before_the_whirlix()
    {
        Launch(1, upgrade: 1);
        course.Step(50);
        // Three metres behind the tree, seen along the run, so that the tree stands between it and
        // the camera.
        EndAt(Trees().First() + (3 * Vector3.UnitZ));
        // Makes sure of the bad start: with no leaves in the way, the camera would have nothing to
        // walk around.
        Assert.InRange(MetresOfLeavesBefore(course.Whirlix.Center), 1, 10);

        for (var i = 0; i < 250; i++)
        {
            course.Step();
            var seen = Camera.WorldToViewport(course.Whirlix.Center);
            // Z above 0 means in front of the camera; a place behind it could otherwise pass for
            // seen.
            Assert.True(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"Lost from the picture after {i} steps");
        }

        AssertSeen(course.Whirlix.Center);
        Assert.InRange(MetresOfLeavesBefore(course.Whirlix.Center), 0, 0.3f);
    }

    [Fact]
    public void A_crash_scatters_the_pieces()
    {
        Launch(1, MaxUpgrade);
        course.Step(50);
        HitAnObstacle();
        course.Step(75);

        var pieces = Pieces().Select(piece => piece.Center).ToList();
        // The greatest distance between any two pieces: less than 2 metres would be a heap, more
        // than 6 would not fit the picture.
        Assert.InRange(pieces.Max(one => pieces.Max(other => Vector3.Distance(one, other))), 2, 6);
    }

    [Fact]
    public void A_tree_that_ends_a_run_does_not_hide_its_flag()
    {
        Launch(1, upgrade: 1);
        // Among others, one of them might be in the way wherever the flag stands.
        EndAt(Trees().MinBy(MetresOfLeavesAround) - (1.5f * Vector3.UnitZ));
        course.Step(250);

        // Aims at the cloth, not at the foot of the pole, which is the place that was planted.
        var cloth = course.World.FindFirst<WhirlixRunDistanceFlagSpawner>()!.LastPlanted!.Value + new Vector3(0, DistanceFlag.ClothHeight, 0);
        Assert.InRange(Camera.WorldToViewport(cloth).X, 0.1f, 0.9f);
        Assert.InRange(Camera.WorldToViewport(cloth).Y, 0.1f, 1);
        Assert.InRange(MetresOfLeavesBefore(cloth), 0, 0.3f);
    }

    /// <summary>
    /// Takes z along the course and u across it, and puts the body on the ground there. The
    /// velocity is in world axes and does not turn with the road.
    /// </summary>
    private void RunFrom(float z, float u, Vector3 velocity)
    {
        course.Step(25);
        course.Body.Position = Grounded(course.World.FindFirst<LevelCourse>()!.Land.PoseAt(z, u).Position);
        course.Body.Velocity = velocity;
    }

    /// <summary>
    /// Of the tall obstacles, the ones narrower than 1.2 metres count as trees.
    /// </summary>
    private IEnumerable<Vector3> Trees() => TallObstacles().Where(static bounds => bounds.Size.X < 1.2f).Select(static bounds => bounds.Center);

    /// <summary>
    /// With just 1 m/s left, the run ends close to the given place.
    /// </summary>
    private void EndAt(Vector3 place)
    {
        course.Body.Position = Grounded(place);
        course.Body.Velocity = new Vector3(0, 0, 1);
        course.RunToEnd();
    }

    private float MetresOfLeavesBefore(Vector3 place) => MetresOfLeaves(Camera.Transform.Position, place);

    /// <summary>
    /// Looks 10 metres far in twelve directions, 30 degrees apart, and adds up the leaves. A tree
    /// that stands alone gets the smallest sum.
    /// </summary>
    private float MetresOfLeavesAround(Vector3 place) => Enumerable.Range(0, 12)
        .Sum(hour => MetresOfLeaves(place, place + Vector3.Transform(10 * Vector3.UnitZ, Rotations.AngleAxis(30 * hour, Vector3.UnitY))));

    private float MetresOfLeaves(Vector3 from, Vector3 to) =>
        course.World.FindFirst<LevelCourse>()!.Object.GetAllInChildren<SceneryRenderer>().Sum(plants => plants.MetresInside(from, to));

    /// <summary>Whatever stands nearest ahead, at full speed.</summary>
    private void HitAnObstacle()
    {
        var at = course.Body.Position;
        // Nearer ones are left out, so that the body is moved forward and not back.
        var obstacle = TallObstacles().Select(bounds => bounds.Center).Where(place => place.Z > at.Z + 10)
            .MinBy(place => Vector3.Distance(place, at));
        // Height is taken out, so that it drives along the ground. At 45 m/s the remaining 5
        // metres take about a ninth of a second.
        var direction = (obstacle - at).Planar().NormalizedOrZero();
        course.Body.Position = Grounded(obstacle - (direction * 5));
        course.Body.Velocity = direction * 45;
        course.Step(25);
        Assert.True(course.Whirlix.IsDisassembled);
    }

    private IEnumerable<Bounds> TallObstacles() => course.World.FindFirst<LevelCourse>()!.Object.GetAllInChildren<MeshCollider>()
        .Where(one => one.Object.Layer == Layers.Obstacle && one.Bounds.Size.Y > 1.5f).Select(one => one.Bounds);

    private void AssertSeen(Vector3 whirlix)
    {
        var place = Camera.WorldToViewport(whirlix);
        Assert.InRange(place.X, 0.25f, 0.75f);
        Assert.InRange(place.Y, 0.25f, 0.6f);
        // Z is the distance from the camera: neither too close to see the whole nor too far to
        // make it out.
        Assert.InRange(place.Z, 3, 9.5f);
        Assert.False(IsHidden(whirlix));
    }

    /// <summary>
    /// The order matters: the level comes first, then the parts and the stats, because the launch
    /// power is worked out from what was configured. The camera is activated last, from a place
    /// above and behind the whirlix.
    /// </summary>
    private void Launch(int level, int upgrade)
    {
        var stats = course.Enter(level);
        var parts = TestCourse.Settings.Get<UpgradeablePartsProfileSO>("WhirlixSettings/Spinner3_UpgradeableParts");
        UpgradeableShellVisuals.Find(course.World, UpgradeableDeviceKind.Spinner)!.Apply(parts, upgrade);
        course.Whirlix.Configure(stats, upgrade, upgrade);
        course.Steer(_ => stick);
        course.Launch(course.Whirlix.GetLaunchPowerBreakdown().Total);
        course.Whirlix.Object.GetInChildren<WhirlixOnboardCamera>()!
            .Activate(new Vector3(0, 4.6f, -8.4f), Rotations.FromEuler(22, 0, 0), 55);
    }

    private Bounds LargestPiece() => Pieces().MaxBy(bounds => bounds.Size.Length());

    /// <summary>
    /// Loose bodies with the name of a spinner part, without the whirlix's own body. They are
    /// looked up anew at each call, so the bounds are those of the moment.
    /// </summary>
    private IEnumerable<Bounds> Pieces() => course.World.FindAll<RigidBody>()
        .Where(body => body != course.Body && body.Object.Name.StartsWith("Spinner_", StringComparison.Ordinal))
        .Select(body => body.Object.GetInChildren<MeshRenderer>()!.Bounds);

    private bool IsHidden(Vector3 place)
    {
        var way = place - Camera.Transform.Position;
        // The ray ends 1.5 metres before the place, so that what it lies on or leans against does
        // not count as hiding it. From 8 metres away, the first 6.5 are checked.
        return course.Physics.RayCast(
            Camera.Transform.Position, way, way.Length() - 1.5f, out _, LayerMask.Of(Layers.Environment, Layers.Obstacle, Layers.Ramp));
    }

    private float HeightAboveGround(Vector3 place) => place.Y - Grounded(place).Y;

    /// <summary>
    /// Keeps X and Z and takes the height from the land, so obstacles standing there do not raise
    /// it.
    /// </summary>
    private Vector3 Grounded(Vector3 place) =>
        place with { Y = course.World.FindFirst<LevelCourse>()!.Land.Height(place.X, place.Z) };
}
