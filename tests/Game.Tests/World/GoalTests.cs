/*
 * Sets the whirlix down at thirteen offsets across the road, 110 m before the winning distance,
 * and sends it off at 160 km/h with the stick held ahead. Whoever wins farther from the road line
 * than ArchHalfWidth is noted, and the notes must stay empty.
 */
using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>Levels whose land leads everybody through the arch.</summary>
public sealed class GoalTests : IDisposable
{
    private const float FastKmh = 160;
    private const float ArchHalfWidth = 4.2f;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Nobody_wins_past_the_arch(int level)
    {
        course.Enter(level);
        // Somebody who holds the stick straight ahead, also where the road leads back.
        course.Steer(_ => Vector2.UnitY);
        course.Step(5);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var goal = course.Whirlix.WinDistanceMeters;
        var past = new List<string>();
        foreach (var u in (ReadOnlySpan<float>)[-85, -60, -40, -25, -15, -9, 0, 9, 15, 25, 40, 60, 85])
        {
            course.Relaunch();
            course.Step();
            course.Body.Position = land.PoseAt(goal - 110, u).Position + new Vector3(0, 0.1f, 0);
            // Standing still for five steps lets it settle on the ground before the push.
            course.Body.Velocity = Vector3.Zero;
            course.Step(5);
            course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(FastKmh));
            course.RunToEnd(60);
            var aside = course.Body.Position.X - land.Line.At(goal).X;
            var hasWon = course.Whirlix.Phase == WhirlixPhase.Win;
            // The start on the road has to win; otherwise the test would also pass if nobody
            // reached the arch.
            Assert.True(u != 0 || hasWon);
            if (hasWon && MathF.Abs(aside) > ArchHalfWidth)
                past.Add($"from {u} m beside the road {aside:0} m beside the arch");
        }

        Assert.Empty(past);
    }
}
