using System.Numerics;
using Engine.Content;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>What leads onto a rail, and whom it takes.</summary>
public sealed class RailStartTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData("props/Rail_Start")]
    [InlineData("props/Rail_Gate")]
    [InlineData("props/Ramp_Rail")]
    public void A_model_leads_to_the_rail_wherever_its_origin_is_and_whichever_way_it_looks(string name)
    {
        var model = course.World.Get<ContentStore>().Load<Model>(name);
        var asMade = RailStartAlignmentProfile.Analyze(model).PoseAt(Vector3.Zero, Quaternion.Identity);
        Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, asMade.Rotation).Z, 0.001f);

        foreach (var yaw in new[] { 90, 180, 270 })
        {
            var (turn, moved) = (Rotations.FromEuler(0, yaw, 0), new Vector3(3, 2, -7));
            var node = new ModelNode { Name = "Other", Position = moved, Rotation = turn, Children = [model.Root] };

            var (position, rotation) = RailStartAlignmentProfile.Analyze(new Model("Other", node)).PoseAt(Vector3.Zero, Quaternion.Identity);

            Assert.Equal(0, Vector3.Distance(position + Vector3.Transform(moved, rotation), asMade.Position), 0.1f);
            Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, rotation * turn).Z, 0.001f);
        }
    }

    [Theory]
    [InlineData(0, 40, true)]
    [InlineData(0, 250, true)]
    [InlineData(1, 70, false)]
    [InlineData(1, 90, true)]
    public void A_rail_takes_those_who_are_fast_enough_for_it(int index, float speedKmh, bool getsOn)
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        var rail = ContentJson.Read<CourseData>(course.World.Get<ContentStore>().Index.Get(LevelScenes.FileName("Level_Test"))).Rails[index];
        var start = course.World.FindFirst<LevelCourse>()!.Land.PoseAt(rail.Z - 7, rail.U);
        course.Launch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (start.Position + new Vector3(0, 0.02f, 0), Vector3.Zero);
        course.Step(5);

        course.Body.Velocity = Vector3.UnitZ * Speed.ToMps(speedKmh);
        course.StepUntil(() => course.Whirlix.IsOnRail || course.Body.Position.Z > rail.Z + 5);

        Assert.Equal(getsOn, course.Whirlix.IsOnRail);
    }
}
