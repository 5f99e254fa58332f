using System.Numerics;
using Engine;
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>What players feel most: a fast top slides over ground, roads and ramps without a hop that isn't in the course.</summary>
public sealed class SlidingTests
{
    public static TheoryData<float, bool> Tops => new()
    {
        { 30, true }, { 30, false }, { 60, true }, { 60, false }, { 90, true }, { 90, false },
    };

    [Theory, MemberData(nameof(Tops))]
    public void A_fast_top_stays_on_gentle_hills_over_five_tiles(float speed, bool isBall)
    {
        using var scene = new PhysicsScene();
        for (var i = 0; i < 5; i++)
            scene.Ground(Hills, z: i * 256);

        var run = Slide(scene, Hills, speed, isBall, steps: (int)(1200 / speed / Clock.FixedDelta));

        Assert.InRange(run.HighestHop, -0.02f, 0.003f);
        Assert.InRange(run.Deepest, -0.02f, 0.003f);
        Assert.Equal(0, run.StepsWithoutContact);
    }

    private static float Hills(float x, float z) =>
        (4 * MathF.Sin(z * MathF.Tau / 420)) + (0.5f * MathF.Sin(x * MathF.Tau / 90));

    private static SlideResult Slide(PhysicsScene scene, Func<float, float, float> ground, float speed, bool isBall, int steps)
    {
        var foot = isBall ? PhysicsScene.BallFoot : PhysicsScene.TipFoot;
        var start = new Vector3(0, ground(0, 5) + foot + 0.002f, 5);
        var top = scene.Top(start, isBall, PhysicsScene.Frictionless);
        var contacts = top.Object.Add(new ContactCounter());
        top.Velocity = Vector3.Normalize(new Vector3(0, ground(0, 5.5f) - ground(0, 4.5f), 1)) * speed;

        var result = new SlideResult(float.MinValue, float.MaxValue, 0);
        for (var i = 0; i < steps; i++)
        {
            contacts.Touched = false;
            scene.Step();
            var place = top.Position;
            var slope = (ground(place.X, place.Z + 0.5f) - ground(place.X, place.Z - 0.5f));
            var upright = 1 / MathF.Sqrt(1 + (slope * slope));
            var gap = isBall
                ? ((place.Y - ground(place.X, place.Z)) * upright) - foot
                : (place.Y - foot - ground(place.X, place.Z)) * upright;
            result = new SlideResult(
                MathF.Max(result.HighestHop, gap), MathF.Min(result.Deepest, gap), result.StepsWithoutContact + (contacts.Touched ? 0 : 1));
        }

        return result;
    }

    private readonly record struct SlideResult(float HighestHop, float Deepest, int StepsWithoutContact);
}

internal sealed class ContactCounter : Component, IContactListener
{
    public bool Touched { get; set; }

    public int Begins { get; private set; }

    public void ContactBegan(in Contact contact)
    {
        Begins++;
        Touched = true;
    }

    public void ContactStayed(in Contact contact) => Touched = true;
}
