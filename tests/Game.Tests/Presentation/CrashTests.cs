/*
 * Breaks a whirlix on a wall or a tree and checks where the pieces fly, how the clock slows down
 * and recovers, and which leaves fall. Parts are added before the launch, so that there is
 * something to scatter. HitAWall leads through the whole run up to the crash, and the tests then
 * step on from there.
 */
using System.Numerics;
using Engine.Effects;
using Engine.Physics;
using Game.Core;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;

namespace Game.Tests.Presentation;

/// <summary>What is seen when a whirlix breaks on an obstacle.</summary>
public sealed class CrashTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Fact]
    public void The_pieces_fly_back_from_a_wall_and_to_the_sides_where_there_is_room()
    {
        string[] models = ["Hull", "Dome", "Hull", "Dome", "Hull"];
        var parts = models.Select(course.AddPart).ToList();
        HitAWall();
        var wall = course.Whirlix.Crash!.Value.Place;

        course.Step(75);

        // The run goes towards greater Z, so a positive difference means that a piece lies on the
        // near side of the wall.
        Assert.All(parts, part => Assert.InRange(wall.Z - part.Transform.Position.Z, 0, 6));
        Assert.InRange(parts.Max(part => part.Transform.Position.X) - parts.Min(part => part.Transform.Position.X), 1, 6);
    }

    [Fact]
    public void Time_slows_down_for_a_moment_unless_somebody_else_stops_it()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.NewObject("slow motion").Add<EndSlowMotion>();
        course.AddPart("Hull");
        HitAWall();
        Assert.InRange(course.World.Clock.TimeScale, 0.01f, 0.2f);

        course.Step(50);
        Assert.Equal(1, course.World.Clock.TimeScale);

        course.Relaunch();
        course.RunToEnd();
        // Somebody else stops the clock during the slow motion; its end must not set it running
        // again.
        course.World.Clock.TimeScale = 0;
        course.Step(50);
        Assert.Equal(0, course.World.Clock.TimeScale);
    }

    [Fact]
    public void Whoever_starts_again_at_once_is_not_slowed_down()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.NewObject("slow motion").Add<EndSlowMotion>();
        course.AddPart("Hull");
        HitAWall();

        // No step follows, so the new launch itself has to bring back the normal speed.
        course.Relaunch();

        Assert.Equal(1, course.World.Clock.TimeScale);
    }

    [Fact]
    public void A_tree_drops_leaves_of_its_own_colours()
    {
        course.Enter(1);
        course.AddPart("Hull");
        course.Launch().Step(50);
        // Trees are told from other obstacles by their shape, narrow and tall; the nearest one is
        // taken.
        var tree = course.World.FindAll<MeshCollider>()
            .Where(one => one.Object.Layer == Layers.Obstacle && one.Bounds.Size is { X: < 1.2f, Y: > 1.5f })
            .MinBy(one => Vector3.Distance(one.Transform.Position, course.Body.Position))!;
        // From 4 metres at 40 m/s it hits the tree after about a tenth of a second, before it
        // could drift aside.
        course.Body.Position = tree.Transform.Position - (4 * Vector3.UnitZ);
        course.Body.Velocity = new Vector3(0, 0, 40);
        course.RunToEnd();
        course.Step();

        Assert.True(course.Whirlix.IsDisassembled);
        Assert.InRange(
            course.World.FindAll<ParticleSystem>().Single(system => system.Object is { Name: "Leaves", Transform.Parent.Object.Name: "Crash" }).Count,
            40, 70);
    }

    /// <summary>
    /// Makes sure that the whirlix did break, which callers need when they read the crash.
    /// </summary>
    private void HitAWall()
    {
        course.Flat();
        course.Box(new Vector3(0, 1, 30), new Vector3(20, 6, 1));
        course.Launch().RunToEnd();
        Assert.True(course.Whirlix.IsDisassembled);
    }
}
