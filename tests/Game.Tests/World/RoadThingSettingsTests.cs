/*
 * Overrides the shared settings of crates, cones and bushes with short pieces of JSON and checks
 * what a whirlix at 80 km/h does to them on a flat course. Tests write settings with Set, begin a
 * run with Run, and then step the course or fire a bush's trigger by hand. Settings and things
 * share one TestCourse, which xUnit creates anew for each case.
 */
using System.Numerics;
using Engine.Physics;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>What designers may set of things on the road, where our own file leaves it off.</summary>
public sealed class RoadThingSettingsTests : IDisposable
{
    private readonly TestCourse course = new TestCourse().Flat();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData("""{ "ignoreWhirlixCollisionOnScatter": false, "scatterColliderArmDelay": 0.5 }""", true)]
    [InlineData("""{ "ignoreSiblingCollisionOnScatter": false }""", true)]
    [InlineData("""{ "ignoreWhirlixCollisionOnScatter": false, "scatterColliderArmDelay": 0 }""", false)]
    public void Boards_come_to_rest_on_the_ground_and_hold_up_a_whirlix_only_if_they_shall(string crate, bool runsAsIfThereWereNone)
    {
        Set($$"""{ "crate": {{crate}} }""");
        Run();
        course.Step(100);
        // The yardstick is a run without a crate, from the same start and over the same 100 steps.
        // It is compared with ==, so even a light touch by a board counts.
        var free = course.Body.Position;
        Run();
        var thing = course.Put(new Crate { Z = 3 });
        course.Step(100);

        var boards = thing.GetAllInChildren<RigidBody>().ToList();
        Assert.Equal(12, boards.Count);
        Assert.All(boards, static board => Assert.InRange(board.Position.Y, -0.1f, 1.5f));
        Assert.Equal(runsAsIfThereWereNone, course.Body.Position == free);
    }

    [Fact]
    public void Smooth_boards_slide_farther_than_rough_ones()
    {
        Assert.True(Farthest(0) > Farthest(2) + 1);

        float Farthest(int friction)
        {
            Set($$"""{ "crate": { "piecePhysicsMaterial": { "dynamicFriction": {{friction}} } } }""");
            Run();
            var thing = course.Put(new Crate { Z = 3 });
            course.Step(150);
            return thing.GetAllInChildren<RigidBody>().Max(static board => board.Position.Z);
        }
    }

    [Theory]
    [InlineData("""{ "positionThreshold": 0, "rotationThresholdDeg": 0 }""", false)]
    [InlineData("""{ "positionThreshold": 500, "rotationThresholdDeg": 0 }""", false)]
    [InlineData("""{ "positionThreshold": 0 }""", true)]
    public void A_cone_is_knocked_over_only_by_what_counts(string cone, bool isKnockedOver)
    {
        // A threshold of 0 takes its measure out: with no limit for turning, a cone would have to
        // move 500 m, and with both at 0 nothing counts. The last case leaves turning at its
        // default, and the cone falls.
        Set($$"""{ "cone": {{cone}} }""");
        var thing = course.Put(new Cone { Z = 3 }).Require<WhirlixTrafficCone>();
        Run();
        course.Step(100);

        Assert.Equal(isKnockedOver, thing.IsKnockedOver);
    }

    [Theory]
    [InlineData("{}", 2, 4)]
    [InlineData("""{ "oneShotPerRun": true }""", 1, 2)]
    [InlineData("""{ "minSpeedKmh": 300 }""", 0, 0)]
    public void A_bush_swings_as_often_as_it_may(string bush, int inOneRun, int inTwo)
    {
        Set($$"""{ "bush": {{bush}} }""");
        // Far beyond the few steps taken here, so only the passes made by hand can swing it.
        var thing = course.Put(new Bush { Z = 500 });
        Run();
        var swings = SwingsInTwoPasses(thing);
        Assert.Equal(inOneRun, swings);

        // A new run gives a one-shot bush its swing back: 1 after the first run, 2 after both.
        Run();
        Assert.Equal(inTwo, swings + SwingsInTwoPasses(thing));
    }

    [Theory]
    [InlineData(null, 0, 1)]
    [InlineData(true, 0, 1)]
    [InlineData(false, 0, 2)]
    [InlineData(false, 300, 0)]
    public void A_bush_may_differ_from_the_others(bool? oneShot, float minSpeedKmh, int swings)
    {
        // With one-shot set for all bushes, null and true give 1 swing. False overrides it and
        // gives 2, unless the bush asks for 300 km/h.
        Set("""{ "bush": { "oneShotPerRun": true } }""");
        Run();
        Assert.Equal(swings, SwingsInTwoPasses(course.Put(new Bush { Z = 500, OneShotPerRun = oneShot, MinSpeedKmh = minSpeedKmh })));
    }

    [Fact]
    public void A_cone_may_differ_from_the_others()
    {
        var line = new ConeLine { Z = 3, PositionThreshold = 0, RotationThresholdDeg = 0 };
        var cone = course.Put(Assert.Single(line.Things(new CourseLand(new CourseData())))).Require<WhirlixTrafficCone>();
        Run();
        course.Step(100);

        Assert.False(cone.IsKnockedOver);
        // It lies more than a metre from Z 3, so it was moved and still doesn't count as knocked
        // over.
        Assert.NotEqual(3, cone.Transform.Position.Z, 1f);
    }

    private int SwingsInTwoPasses(SceneObject bush)
    {
        var trigger = bush.GetInChildren<WhirlixBushPassThroughVfx>()!;
        var whirlix = course.Whirlix.Object.GetInChildren<Collider>()!;
        var leaves = PropEffects.Of(course.World).Leaves;
        var swings = 0;
        for (var i = 0; i < 2; i++)
        {
            // Emptied before each pass, or leaves of the last one would pass for a new swing.
            // However many fly, a pass counts once.
            leaves.Clear();
            trigger.TriggerEntered(whirlix, whirlix);
            swings += leaves.Count > 0 ? 1 : 0;
            course.Step(20);
        }

        return swings;
    }

    private void Set(string text) => course.With("WhirlixSettings/RoadThings", text);

    private void Run()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        // The launch value of 10 only gets the run going; after two steps the velocity is
        // replaced.
        course.Relaunch(10).Step(2);
        course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(80));
    }
}
