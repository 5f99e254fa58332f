/*
 * Sends a spinner over flat ground that is grass before 30 and sand from there on, with the
 * listener attached after the first ten steps. The log must then hold two lines about the new
 * ground and two samples, and no more.
 */
using Game.Debug.Overlays;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Debug.Overlays;

public sealed class WhirlixSurfaceDebugListenerTests
{
    [Fact]
    public void A_new_ground_is_logged_with_its_friction_and_all_that_lies_there_once_a_second()
    {
        using var course = new TestCourse(services: new WhirlixServices
        {
            Surfaces = new TestGround(static at => TestGround.Only(at.Z < 30 ? WhirlixSurfaceType.Grass : WhirlixSurfaceType.Sand)),
        }).Flat();
        course.Launch();
        course.Step(10);
        course.Whirlix.Object.Add<WhirlixSurfaceDebugListener>();
        using var log = new LogLines("[WhirlixSurface] ");

        course.Step(100);

        // Only the first two words after the tag are compared, in sorted order. Numbers and the
        // sequence of lines may change without breaking this, while a line more or less does break
        // it.
        Assert.Equal(["Sand dyn", "Sand hitCollider=none", "sample type=Sand", "sample type=Sand"],
            log.All.Select(static line => string.Join(' ', line["[WhirlixSurface] ".Length..].Split(' ')[..2])).Order());
        Assert.Contains(log.All, static line => line.EndsWith(
            "shouldShowSkid=True minSkidSpeed=3 asphaltFxOn=True minAsphaltFxSpeed=3 boost=False", StringComparison.Ordinal));
    }
}
