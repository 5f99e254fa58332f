using Engine.Physics;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>Finds the place for a flag at the end of a run: beside the whirlix, off the road, on free ground and in sight.</summary>
internal sealed class FlagPlacementProbes(GameWorld world, CourseGround ground)
{
    /// <summary>Ahead of the whirlix is best, where the camera looks. Behind it the ground is surely free, since it came from there.</summary>
    private const float Ahead = 2.2f;
    private const float Behind = -6;
    private const float Step = 0.85f;

    /// <summary>From the road's edge to the middle of a flag's foot.</summary>
    public const float FromRoad = 0.85f;

    /// <summary>The same from the whirlix, which falls over when it stops.</summary>
    private const float FromWhirlix = 1.4f;

    // Against the ground where the run ended.
    private const float HighestRaise = 0.75f;
    private const float DeepestDrop = 1.5f;

    /// <summary>What can be passed through is a thing, such as a crate, up to this size. Larger it is a zone.</summary>
    private const float LargestThing = 3;

    private const float FootRadius = 0.42f;
    private const float Height = 3.9f;

    private static readonly float[] Sides = [1.2f, -1.2f, 2.4f, -2.4f];
    private static readonly int InTheWay = ~LayerMask.Of(Layers.Environment, Layers.Walkable, Layers.Water);

    private readonly PhysicsWorld physics = world.Get<PhysicsWorld>();
    private readonly List<SceneryRenderer> scenery = [];

    public Vector3 Find(RunResult run)
    {
        scenery.Clear();
        world.FindFirst<LevelCourse>()?.Object.CollectInChildren(scenery);
        var end = OnSurface(run.EndPosition);
        // A flag stands dry if it can. Far out on a lake it swims.
        return Search(end, maySwim: false) ?? Search(end, maySwim: true) ?? end;
    }

    private Vector3? Search(Vector3 end, bool maySwim)
    {
        var along = ground.Line.DirectionAt(end.Z).Planar().NormalizedOrZero();
        // To the nearer edge of the road first.
        var aside = new Vector3(along.Z, 0, -along.X) * (end.X < ground.Line.At(end.Z).X ? -1 : 1);
        for (var ahead = Ahead; ahead > Behind; ahead -= Step)
        {
            foreach (var side in Sides)
            {
                var place = OnSurface(OffRoad(end + (along * ahead) + (aside * side)));
                if ((maySwim || place.Y <= ground.Height(place.X, place.Z)) && IsFree(place, end))
                    return place;
            }
        }

        return null;
    }

    /// <summary>Nobody should have to run into a flag.</summary>
    private Vector3 OffRoad(Vector3 place)
    {
        var road = ground.Line.At(place.Z);
        var fromMiddle = road.HalfWidth + FromRoad;
        return MathF.Abs(place.X - road.X) > fromMiddle ? place : place with { X = road.X + (place.X < road.X ? -fromMiddle : fromMiddle) };
    }

    private Vector3 OnSurface(Vector3 place) => place with { Y = ground.Surface(place.X, place.Z) };

    private bool IsFree(Vector3 place, Vector3 end)
    {
        var (top, middle) = (new Vector3(0, Height, 0), new Vector3(0, Height / 2, 0));
        return place.Y - end.Y is > -DeepestDrop and < HighestRaise
            && Vector3.Distance(place, end) >= FromWhirlix
            && !physics.RayCast(end + middle, place - end, Vector3.Distance(place, end), out _, LayerMask.Of(Layers.Obstacle))
            && !IsTaken(place + middle)
            && !scenery.Exists(plants => plants.MetresInside(place, place + top) > 0);
    }

    /// <summary>Also by a crate that lies in pieces: it comes back. What moves counts for nothing, as the whirlix and its parts do.</summary>
    private bool IsTaken(Vector3 middle)
    {
        var found = new Collider[16];
        var count = physics.OverlapBox(middle, new Vector3(FootRadius, Height / 2, FootRadius), Quaternion.Identity, found, InTheWay);
        return found.Take(count).Any(static one => one.Body is null && (!one.IsTrigger || one.Bounds.Size.Largest() < LargestThing));
    }
}
