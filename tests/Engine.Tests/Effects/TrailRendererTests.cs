/*
 * Moves a trail through a GameWorld in steps of 1 unit per 0.1 s and reads its extent from its
 * bounds, without drawing. The last test feeds TrailPoints directly.
 */
using Engine.Effects;

namespace Engine.Tests.Effects;

public sealed class TrailRendererTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly TrailRenderer trail;

    public TrailRendererTests()
    {
        // With no width the bounds are those of the path itself, so they can be compared exactly.
        trail = new SceneObject("trail", world.Scenes.Create("Test")).Add(new TrailRenderer { Lifetime = 1, Width = 0 });
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_trail_ages_away_after_it_stops_emitting()
    {
        Move(10);
        trail.IsEmitting = false;
        Move(5);
        // The object is at 15, but the newest point lies at 10 and is 0.5 s old, half its
        // lifetime.
        Assert.Equal(10, trail.Bounds.Max.X, 3);

        Move(10);
        Assert.True(trail.Bounds.IsEmpty);
    }

    [Fact]
    public void A_trail_that_stands_still_shrinks_to_its_object_and_goes_on_from_there()
    {
        Move(3);
        for (var i = 0; i < 30; i++)
            world.Frame(0.1);

        Move(3);

        // The pause of 3 s outlasts the lifetime three times, yet the trail must pick up its
        // object again.
        Assert.Equal(6, trail.Bounds.Max.X, 3);
    }

    [Fact]
    public void A_piece_has_an_end_where_it_was_left_but_not_where_it_leads_on()
    {
        var points = new TrailPoints();
        Lead(0, 5);
        points.Leave();
        Lead(10, 15);

        // The first piece was left, so it counts from both ends: 0 1 2 2 1 0. The second still
        // grows, so it counts from its start alone, up to the limit of 3.
        Assert.Equal([0, 1, 2, 2, 1, 0, 0, 1, 2, 3, 3, 3], Enumerable.Range(0, points.Count).Select(i => points.StepsToEnd(i, 3)));

        void Lead(int from, int to)
        {
            for (var x = from; x <= to; x++)
                points.Lead(new Vector3(x, 0, 0), Vector3.UnitY, Color.White, 1);
        }
    }

    private void Move(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            trail.Transform.Position += Vector3.UnitX;
            world.Frame(0.1);
        }
    }
}
