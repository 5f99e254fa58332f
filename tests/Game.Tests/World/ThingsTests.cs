/*
 * Checks that a crate breaks without slowing the whirlix much and is whole again in the next run,
 * and that mistakes in a level's JSON are reported with file and field. The crate test first plays
 * a run on an empty course, whose result is the measure for the run through the crate.
 */
using Engine.Content;
using Engine.Physics;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.Tests.World;

public sealed class ThingsTests
{
    [Fact]
    public void The_whirlix_smashes_a_crate_and_runs_on_and_the_next_run_finds_it_whole()
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var free = course.Launch().RunToEnd();
        var crate = course.Put(new Crate { Z = 20 });
        var breakable = crate.Require<WhirlixBreakableCrate>();
        // Counted before the hit; after the run the crate must have as many children again, with
        // no boards left over.
        var whole = crate.Transform.Children.Count;

        course.Relaunch();
        course.StepUntil(() => breakable.IsBroken);
        Assert.InRange(course.Body.Position.Z, 18, 21);
        Assert.Equal(12, crate.GetAllInChildren<RigidBody>().Count);

        Assert.Equal(free, course.RunToEnd(), 0.5f);
        Assert.False(course.Whirlix.IsDisassembled);
        Assert.Equal(whole, crate.Transform.Children.Count);

        course.Whirlix.ResetRun();
        course.Step();
        Assert.False(breakable.IsBroken);
    }

    [Theory]
    [InlineData("""{ "z": 5, "kind": "lnog" }""", "ramps[0]")]
    [InlineData("""{ "kind": "long" }""", "'z'")]
    [InlineData("""{ "z": 5, "colour": "FF0000" }""", "colour")]
    public void A_slip_in_a_thing_is_told_with_file_and_field(string thing, string field)
    {
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllText(path, $$"""{ "ramps": [ {{thing}} ] }""");

            // The fault has to name the content path given here, not the temporary file that is
            // really read.
            var fault = Assert.Throws<ContentException>(() => ContentJson.Read<CourseData>(new ContentFile("levels/Slip.json", path)));

            Assert.StartsWith("levels/Slip.json", fault.Message);
            Assert.Contains(field, fault.Message);
        }
        finally
        {
            File.Delete(path);
        }
    }
}
