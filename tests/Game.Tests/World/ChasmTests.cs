using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.World;

public sealed class ChasmTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(20)]
    [InlineData(40)]
    [InlineData(60)]
    [InlineData(100)]
    [InlineData(160)]
    [InlineData(250)]
    public void Look(float kmh)
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        course.World.FindFirst<SegmentStreamController>()!.Subject = course.Whirlix.Transform;
        course.Launch().Step(5);
        course.Body.Position = new Vector3(0, 0.3f, 850);
        course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(kmh));
        for (var i = 0; i < 300 && course.Body.Position.Z < 910; i++)
        {
            course.Step();
            if (i % 5 == 0 && course.Body.Position.Z > 874)
                Console.Error.WriteLine($"{kmh} {i} {course.Body.Position} v {course.Body.Velocity} {course.Whirlix.Phase} {course.Whirlix.IsCoasting}");
        }
        Console.Error.WriteLine($"{LastRunResult.Current}");
    }
}
