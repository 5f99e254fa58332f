/*
 * Checks how the ground under the whirlix becomes its current surface and how that surface brakes
 * it. The class serves as its own friction resolver, so the expected decelerations follow from the
 * numbers in Resolve. The shared ground is ice up to Z = 50 and grass beyond, which a normal
 * launch crosses. A separate scripted ground tests how long a surface must be seen before it
 * counts.
 */
using System.Numerics;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Whirlix;

public sealed class SurfaceTests : IWhirlixTerrainDynamicFrictionResolver
{
    private readonly TestGround ground = new(static place => TestGround.Only(place.Z < 50 ? WhirlixSurfaceType.Ice : WhirlixSurfaceType.Grass));

    [Fact]
    public void Each_surface_brakes_with_its_own_friction_and_the_air_changes_nothing()
    {
        using var course = new TestCourse(services: new WhirlixServices { Surfaces = ground, Friction = this }).Flat();
        var changes = new List<WhirlixSurfaceType>();
        course.Whirlix.Surface.SurfaceChanged += (type, _) => changes.Add(type);

        course.Launch().StepUntil(() => course.Body.Position.Z > 25);
        Assert.Equal(0.2f, course.Whirlix.Terrain.CurrentTerrainDynamicFriction, 3);
        var onIce = Deceleration(course);

        // Lifted off the ground, the sample becomes Unknown at once while the current surface
        // stays Ice. The list of changes below proves that no event was raised for the flight.
        course.Body.Position += new Vector3(0, 8, 0);
        course.Step(5);
        Assert.Equal(WhirlixSurfaceType.Ice, course.Whirlix.CurrentSurfaceType);
        Assert.Equal(WhirlixSurfaceType.Unknown, course.Whirlix.CurrentSurfaceSample.Type);

        course.StepUntil(() => course.Body.Position.Z > 70);
        var onGrass = Deceleration(course);

        Assert.Equal([WhirlixSurfaceType.Ice, WhirlixSurfaceType.Grass], changes);
        Assert.Equal(0.2f * 9.81f, onIce, 1);
        Assert.Equal(0.6f * 9.81f, onGrass, 1);

        course.Whirlix.ResetRun();
        Assert.Equal(WhirlixSurfaceType.Unknown, changes[^1]);
    }

    [Fact]
    public void A_launch_carries_as_far_whatever_ground_the_last_run_ended_on()
    {
        using var course = new TestCourse(services: new WhirlixServices { Surfaces = ground, Friction = this }).Flat();
        var first = course.Launch().RunToEnd();

        // Makes sure that the first run ended on other ground than it began on. If grass friction
        // were carried over, the second run would fall short.
        Assert.Equal(WhirlixSurfaceType.Grass, course.Whirlix.CurrentSurfaceType);
        Assert.Equal(first, course.Relaunch().RunToEnd(), 0.01f);
    }

    /// <summary>Ice, grass or ground that nobody knows, as it is seen every 0.1 s.</summary>
    [Theory]
    [InlineData("III", "  I")]
    [InlineData("IUII", "   I")] // the unknown says nothing
    [InlineData("IIGIII", "     I")]
    [InlineData("IIIGGIGGG", "  IIIIIIG")]
    public void A_surface_counts_once_it_was_seen_on_end_for_long_enough(string seen, string expected)
    {
        // Counts the queries of the ground, and so picks the letter for each. The last letter
        // repeats if there are more queries than letters.
        var looks = 0;
        var flicker = new TestGround(_ => TestGround.Only(TypeOf(seen[Math.Min(looks++, seen.Length - 1)])));
        // With a look every 0.1 s and a hold of 0.2 s, a surface counts at its third look on end.
        // An unknown look adds no time but does not start the count over, whereas another surface
        // does.
        var handling = new WhirlixHandlingSO { SurfaceQueryInterval = 0.1f, SurfaceChangeHoldSeconds = 0.2f };
        using var course = new TestCourse(services: new WhirlixServices { Surfaces = flicker }, handling: handling).Flat();
        course.Launch();
        var counted = "";
        while (looks < seen.Length)
        {
            var before = looks;
            course.Step();
            // Notes a letter only for steps in which the ground was queried, so that the result
            // lines up with the letters seen.
            if (looks > before)
                counted += course.Whirlix.CurrentSurfaceType is WhirlixSurfaceType.Unknown ? ' ' : $"{course.Whirlix.CurrentSurfaceType}"[0];
        }

        Assert.Equal(expected, counted);

        static WhirlixSurfaceType TypeOf(char letter) => letter switch
        {
            'I' => WhirlixSurfaceType.Ice,
            'G' => WhirlixSurfaceType.Grass,
            _ => WhirlixSurfaceType.Unknown,
        };
    }

    /// <summary>
    /// The product of the two numbers is the friction the tests expect: 0.4 * 0.5 = 0.2 on ice and
    /// 0.4 * 1.5 = 0.6 on grass. The level plays no part.
    /// </summary>
    public TerrainFriction Resolve(int whirlixLevel, WhirlixSurfaceType type) => type switch
    {
        WhirlixSurfaceType.Ice => new(0.4f, 0.5f),
        WhirlixSurfaceType.Grass => new(0.4f, 1.5f),
        _ => new(0.4f, 1),
    };

    /// <summary>
    /// Averages over 10 steps, 0.2 s, along Z only. It therefore needs a straight run that stays on
    /// one surface meanwhile, and it moves the course on.
    /// </summary>
    private static float Deceleration(TestCourse course)
    {
        var before = course.Body.Velocity.Z;
        course.Step(10);
        return (before - course.Body.Velocity.Z) / 0.2f;
    }
}
