using Engine.Graphics;
using Engine.Physics;
using Game.World.LandShape;
using Game.World.Scenery;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>Finds the place for a flag at the end of a run: beside the whirlix, off the road, on free ground and in sight.</summary>
internal sealed class FlagPlacementProbes(GameWorld world, CourseLand land, RunFlagSettings settings)
{
    /// <summary>From the road's edge to the middle of a flag's foot.</summary>
    public const float FromRoad = 0.85f;

    /// <summary>Nearer to the camera, the cloth is cut off by the edge of the picture.</summary>
    public const float SeenFrom = 3.5f;

    // The camera comes nearer to a whirlix that has stopped.
    private const float EyeDistance = 4.7f;
    private const float EyeDistanceFromPieces = 6;
    private const float EyeHeight = 3;

    /// <summary>Further aside from the whirlix it is cut off as well.</summary>
    private const float SeenDegrees = 13;

    /// <summary>The whirlix is that wide for a camera that is near it.</summary>
    private const float CoveredDegrees = 8;

    // What each fault of a place is worth, against a metre of leaves before the flag.
    private const float CostOfWater = 100;
    private const float CostOfSideRoad = 8;
    private const float CostOfWall = 4;
    private const float CostOfCutCloth = 4;
    private const float CostOfDegreeAside = 0.1f;
    private const float CostOfMetreNear = 1;
    private const float CostOfMetreAmongPieces = 1;

    /// <summary>The pieces of a broken whirlix come down around a place so far off the obstacle.</summary>
    private const float PiecesFly = 1.5f;
    private const float PiecesSpread = 3.5f;

    /// <summary>A whirlix that fell into water sinks so far on, and the camera goes along.</summary>
    private const float CoastMetres = 3;

    /// <summary>From the whirlix, which falls over when it stops.</summary>
    private const float FromWhirlix = 1.4f;

    /// <summary>What can be passed through is a thing, such as a crate, up to this size. Larger it is a zone.</summary>
    private const float LargestThing = 3;

    /// <summary>Further away it stands beside the picture.</summary>
    private const float InSight = 8;

    private const float FootRadius = 0.42f;
    private const float Height = 3.9f;

    /// <summary>
    /// Metres from the first place that is tried, away from the camera. Before the whirlix the ground is surely free, since it came from there.
    /// </summary>
    private static readonly float[] Ahead = [0, -1, 1.2f, 2.4f, 3.6f, -1.9f, -2.8f, -3.7f, -4.6f, -5.5f, -6.4f, -7.3f];

    /// <summary>The same, away from the whirlix. Each is tried on both sides.</summary>
    private static readonly float[] Outwards = [0, 0.6f, 1.2f, 1.9f];
    private static readonly int[] Sides = [1, -1];

    private static readonly int InTheWay = ~(Layers.GroundMask | LayerMask.Of(Layers.Water));

    private readonly PhysicsWorld physics = world.Get<PhysicsWorld>();
    private readonly List<SceneryRenderer> scenery = [];

    private static bool IsBroken => CurrentWhirlix.Instance.Controller?.IsDisassembled == true;

    private static Vector3 WayOfPieces => PiecesFly * (CurrentWhirlix.Instance.Controller?.Crash?.Away ?? Vector3.Zero);

    /// <summary>Whether a flag stands between the camera and the whirlix.</summary>
    public static bool IsBefore(Vector3 whirlix, Vector3 eye, Vector3 flag)
    {
        var (way, other) = ((whirlix - eye).Planar(), (flag - eye).Planar());
        return other.LengthSquared() < way.LengthSquared() && Vectors.AngleBetween(way, other) < CoveredDegrees;
    }

    public Vector3 Find(RunResult run)
    {
        scenery.Clear();
        world.FindFirst<LevelCourse>()?.Object.CollectInChildren(scenery);
        var isInWater = run.Fail is { CoastThrough: true, SurfaceHeight: not null };
        var end = OnSurface(run.EndPosition + (isInWater ? CoastMetres * run.EndDirection : Vector3.Zero));
        var eye = EyeAtRest(end);
        return Best(PlacesAround(end, eye, OffRoad)) ?? Best(PlacesAround(end, eye, static place => place)) ?? end;

        Vector3? Best(IEnumerable<Vector3> places) =>
            places.OrderBy(place => Cost(place, end, eye)).Cast<Vector3?>().FirstOrDefault(place => IsFree(place!.Value, end));
    }

    private Vector3 EyeAtRest(Vector3 end)
    {
        var way = RenderScene.Of(world).MainCamera is { } camera ? end - camera.Transform.Position : land.Line.DirectionAt(end.Z);
        return end - (way.Planar().NormalizedOrZero() * (IsBroken ? EyeDistanceFromPieces : EyeDistance)) + new Vector3(0, EyeHeight, 0);
    }

    /// <summary>The best first.</summary>
    /// <param name="move">Where a place must lie. On ridges, bridges and very wide roads there is none beside the road.</param>
    private IEnumerable<Vector3> PlacesAround(Vector3 end, Vector3 eye, Func<Vector3, Vector3> move)
    {
        var along = (end - eye).Planar().NormalizedOrZero();
        // To the nearer edge of the road first.
        var aside = new Vector3(along.Z, 0, -along.X) * (end.X < land.Line.At(end.Z).X ? -1 : 1);
        return from ahead in Ahead
               from outwards in Outwards
               from side in Sides
               let way = (along * (settings.ForwardOffsetMeters + ahead)) + (aside * (side * (settings.RightOffsetMeters + outwards)))
               select OnSurface(move(end + way));
    }

    /// <summary>A flag stands dry if it can; far out on a lake it swims. And it should be seen.</summary>
    private float Cost(Vector3 place, Vector3 end, Vector3 eye)
    {
        var cloth = place + new Vector3(0, DistanceFlag.ClothHeight, 0);
        var way = (cloth - eye).Planar();
        var degrees = Vectors.AngleBetween((end - eye).Planar(), way);
        var missing = SeenFrom - way.Length();
        return (place.Y > land.Height(place.X, place.Z) ? CostOfWater : 0)
            + (CostOfDegreeAside * MathF.Max(degrees - SeenDegrees, 0))
            + (missing > 0 ? CostOfCutCloth + (CostOfMetreNear * missing) : 0)
            + (IsBroken ? CostOfMetreAmongPieces * MetresAmongPieces(place, end, eye) : 0)
            + (IsBefore(end, eye, place) ? CostOfWall : 0)
            + (land.FromSideRoad(place.X, place.Z) < FootRadius ? CostOfSideRoad : 0)
            + scenery.Sum(plants => plants.MetresInside(eye, cloth))
            + (physics.RayCast(eye, cloth - eye, Vector3.Distance(eye, cloth), out _, Layers.SolidMask) ? CostOfWall : 0);
    }

    /// <summary>Before them it is worst: the camera walks around them, and the cloth would pass through the picture.</summary>
    private static float MetresAmongPieces(Vector3 place, Vector3 end, Vector3 eye)
    {
        var before = Vector3.Dot(end - place, (end - eye).Planar().NormalizedOrZero());
        return MathF.Max(PiecesSpread - Vector3.Distance(place, end + WayOfPieces), 0) + (2 * MathF.Max(before, 0));
    }

    /// <summary>Nobody should have to run into a flag.</summary>
    private Vector3 OffRoad(Vector3 place)
    {
        var road = land.Line.At(place.Z);
        var fromMiddle = road.HalfWidth + FromRoad;
        return MathF.Abs(place.X - road.X) > fromMiddle ? place : place with { X = road.X + (place.X < road.X ? -fromMiddle : fromMiddle) };
    }

    private Vector3 OnSurface(Vector3 place) => place with { Y = land.Surface(place.X, place.Z) };

    private bool IsFree(Vector3 place, Vector3 end)
    {
        var (top, middle) = (new Vector3(0, Height, 0), new Vector3(0, Height / 2, 0));
        var raise = place.Y - end.Y;
        return raise > -settings.PlacementMaxDropBelowCarGroundMeters && raise < settings.PlacementMaxRaiseAboveCarGroundMeters
            && Vector3.Distance(place, end) is >= FromWhirlix and < InSight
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
