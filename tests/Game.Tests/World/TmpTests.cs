/*
 * Records how cones scatter and what a bursting stack of crates costs, and writes both as text
 * files for someone to read. It asserts nothing, so it only fails when something throws. Each half
 * has its own course and makes that course's whirlix the current one before launching.
 */
using System.Numerics;
using Engine;
using Engine.Physics;
using Environment.Props;
using Game.Tests.Spinner;
using Game.World.Courses;
using Kestrun.Whirlix;
namespace Game.Tests.World;
/// <summary>
/// CurrentWhirlix.Instance is shared by the whole process; xUnit runs tests of one collection one
/// after another.
/// </summary>
[Collection("Static game state")]
public sealed class TmpTests
{
    [Fact]
    public void Look()
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Launch(10); course.Step(2);
        course.Body.Velocity = new Vector3(0, 0, 22);
        var ground = new CourseGround(new CourseData());
        var cones = new ConeLine { Z = 6, U = -0.8f, ToU = 0.8f, Count = 5, Step = 0.8f }.Things(ground).Select(course.Put).ToList();
        var text = new System.Text.StringBuilder();
        for (var i = 0; i < 60; i++)
        {
            course.Step(3);
            // A speed of -1 marks a cone without a rigid body.
            text.AppendLine($"{course.Seconds:0.00} w {course.Body.Position:0.0} " + string.Join(" | ", cones.Select(c => $"{c.Transform.Position:0.0} v{c.Get<RigidBody>()?.Velocity.Length() ?? -1:0}")));
        }
        // WriteAllText creates no folders, so /tmp/props has to exist.
        System.IO.File.WriteAllText("/tmp/props/cones.txt", text.ToString());

        // Cost of a pile that bursts.
        using var second = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = second.Whirlix;
        second.Launch(10); second.Step(2);
        var log = new System.Text.StringBuilder();
        for (var round = 0; round < 1; round++)
        {
            second.Body.Position = new Vector3(0, 0.05f, 0);
            second.Body.Velocity = new Vector3(0, 0, 22);
            var z = 6f;
            var crates = new CrateStack { Z = z }.Things(ground).Select(second.Put).ToList();
            var worst = 0.0; var sum = 0.0; var late = 0.0;
            for (var i = 0; i < 215; i++)
            {
                var t = System.Diagnostics.Stopwatch.GetTimestamp();
                var b = GC.GetAllocatedBytesForCurrentThread();
                second.Step();
                var ms = System.Diagnostics.Stopwatch.GetElapsedTime(t).TotalMilliseconds;
                // The worst and the sum include the first steps, in which the runtime may still be
                // compiling code.
                worst = Math.Max(worst, ms); sum += ms; if (i == 60) late = ms;
                if (i < 30 || i % 30 == 0) log.AppendLine($"  {i} {ms:0.00} ms {GC.GetAllocatedBytesForCurrentThread() - b} B");
            }
            log.AppendLine($"round {round}: worst {worst:0.00} ms, at 60 {late:0.00}, all {sum:0.0}");
            // Clears the stack and relaunches, so that a further round would start on an empty
            // road.
            foreach (var c in crates) c.Destroy();
            second.Whirlix.ResetRun(); second.Launch(10); second.Step(2);
        }
        System.IO.File.WriteAllText("/tmp/props/crates.txt", log.ToString());
    }
}
