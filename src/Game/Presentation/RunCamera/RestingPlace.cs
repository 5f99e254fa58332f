using Engine.Content;
using Engine.Physics;
using Game.World;
using Game.World.Scenery;

namespace Kestrun.Whirlix;

/// <summary>
/// Looks around an ended run for the side from which it is seen best: nothing stands before it, open land lies behind it, and
/// the camera needn't go far.
/// </summary>
internal sealed class RestingPlace(GameWorld world, PhysicsWorld physics, GroundClearance clearance, Skyline skyline)
{
    private const float StepDegrees = 20;

    /// <summary>The whirlix lies that close to what it hit, which belongs to the picture.</summary>
    private const float Room = 1.5f;

    /// <summary>To both sides of the whirlix the view should be free as well.</summary>
    private const float HalfWidth = 1.2f;

    /// <summary>From the whirlix up to the upper end of the picture. Land that reaches higher leaves no sky.</summary>
    private const float DegreesAboveWhirlix = 37;

    /// <summary>So much sky is enough.</summary>
    private const float OpenDegrees = 5;

    /// <summary>Where so much is missing, only land is seen.</summary>
    private const float HillsideDegrees = 35;

    /// <summary>The whirlix then lies in the lower third of the picture.</summary>
    private const float MostDegreesUp = 8;

    // What each fault of a place is worth, against a metre of leaves before the whirlix.
    private const float CostOfWall = 4;
    private const float CostOfClosedView = 4;
    private const float CostOfHalfTurn = 1.2f;
    private const float CostOfAnyTurn = 0.35f;
    private const float CostOfLostFlag = 2.5f;
    private const float CostOfLostArch = 6;
    private const float CostOfFlagBefore = 5;

    /// <summary>A metre that the ground raises the camera.</summary>
    private const float CostOfLift = 0.4f;

    /// <summary>To both sides of the whirlix there is room for the flag that marks the end of the run.</summary>
    private const float FlagDegrees = 20;

    /// <summary>The arch of a finish that was missed by little is seen up to so far beside the whirlix, not from twice as far on.</summary>
    private const float ArchDegrees = 12;

    private const float RoomBeforeArch = 8;

    /// <summary>How far the camera turns towards the flag; the whirlix still lies near the middle.</summary>
    private const float FlagShare = 0.4f;

    /// <summary>Nearer than the whirlix, its cloth covers so much to both sides.</summary>
    private const float ClothDegrees = 40;

    private readonly List<SceneryRenderer> scenery = [];

    /// <summary>The top of the arch, if the run nearly came there.</summary>
    private Vector3? arch;

    private Vector3? Flag => world.FindFirst<WhirlixRunDistanceFlagSpawner>()?.LastPlanted;

    /// <param name="yaw">Where the camera looks.</param>
    public static Vector3 At(Vector3 subject, float yaw, float distance, float height) =>
        subject + Vector3.Transform(new Vector3(0, height, -distance), Rotations.AngleAxis(yaw, Vector3.UnitY));

    /// <summary>To be called when a run has ended.</summary>
    /// <returns>How much farther from the subject the camera has to stand, so that an arch just before it fits into the picture.</returns>
    public float LookForArch(Vector3 subject)
    {
        var isNear = world.Settings<RunFlagSettings>().Finish.MetresShort(LastRunResult.Current) is not null;
        arch = isNear ? world.FindFirst<FinishLine>()?.Top : null;
        return arch is { } top ? MathF.Max(RoomBeforeArch - (top - subject).Planar().Length(), 0) : 0;
    }

    /// <summary>The direction to look in from the best place.</summary>
    /// <param name="yaw">The present one, which is kept unless another is clearly better.</param>
    public float FindYaw(Vector3 subject, float yaw, float distance, float height)
    {
        scenery.Clear();
        world.FindFirst<LevelCourse>()?.Object.CollectInChildren(scenery);
        var flag = Flag;
        var (best, least) = (yaw, Cost(yaw, Lift(yaw)));
        if (arch is { } top)
        {
            var toArch = ViewAngles.YawOf(top - subject);
            Try(toArch, MathF.Abs(Numbers.DeltaAngle(yaw, toArch)), Lift(toArch));
        }

        // Whoever walks there over a cliff loses sight of the whirlix meanwhile.
        var (liftRight, liftLeft) = (0f, 0f);
        for (var turn = StepDegrees; turn <= 180; turn += StepDegrees)
        {
            Try(yaw + turn, turn, liftRight = MathF.Max(liftRight, Lift(yaw + turn)));
            Try(yaw - turn, turn, liftLeft = MathF.Max(liftLeft, Lift(yaw - turn)));
        }

        return best;

        void Try(float other, float turn, float lift)
        {
            var cost = Cost(other, lift) + CostOfAnyTurn + (CostOfHalfTurn * turn / 180);
            if (cost < least)
                (best, least) = (other, cost);
        }

        float Lift(float looking)
        {
            var place = At(subject, looking, distance, height);
            return clearance.Raise(place).Y - place.Y;
        }

        float Cost(float looking, float lift)
        {
            var eye = clearance.Raise(At(subject, looking, distance, height));
            return CostOf(eye, subject, looking) + (CostOfLift * lift) + (flag is { } foot ? CostOfFlag(eye, subject, foot) : 0)
                + (arch is { } goal ? CostOfLostArch * Numbers.Clamp01((DegreesBeside(eye, subject, goal) / ArchDegrees) - 1) : 0);
        }
    }

    /// <summary>How far beside the subject the camera has to look from there, so that the flag is in the picture too.</summary>
    public float DegreesAside(Vector3 subject, float yaw, float distance, float height)
    {
        if (Flag is not { } flag)
            return 0;

        var eye = At(subject, yaw, distance, height);
        var (way, other) = (subject - eye, flag - eye);
        var degrees = float.RadiansToDegrees(MathF.Atan2(other.X, other.Z) - MathF.Atan2(way.X, way.Z));
        var turn = Numbers.DeltaAngle(0, degrees);
        return MathF.Abs(turn) < FlagDegrees ? turn * FlagShare : 0;
    }

    /// <summary>How far above the whirlix the camera has to look, so that the picture shows the road or some sky.</summary>
    public float DegreesUp(Vector3 subject, float yaw, float distance, float height) =>
        Math.Clamp(DegreesMissing(clearance.Raise(At(subject, yaw, distance, height)), subject, yaw), 0, MostDegreesUp);

    private static float DegreesBeside(Vector3 eye, Vector3 subject, Vector3 other) =>
        Vectors.AngleBetween((subject - eye).Planar(), (other - eye).Planar());

    /// <summary>By how much the picture ends too low for that.</summary>
    private float DegreesMissing(Vector3 eye, Vector3 subject, float yaw)
    {
        var way = subject - eye;
        var top = DegreesAboveWhirlix + float.RadiansToDegrees(MathF.Atan2(way.Y, way.Planar().Length()));
        if (arch is { } goal && DegreesBeside(eye, subject, goal) < ArchDegrees)
            return float.RadiansToDegrees(MathF.Atan2(goal.Y - eye.Y, (goal - eye).Planar().Length())) - top;

        return skyline.DegreesAbove(eye, yaw, orRoad: true) + OpenDegrees - top;
    }

    /// <summary>0 when the whole cloth is seen, and hides nothing.</summary>
    private float CostOfFlag(Vector3 eye, Vector3 subject, Vector3 flag)
    {
        var (way, other) = ((subject - eye).Planar(), (flag - eye).Planar());
        var degrees = Vectors.AngleBetween(way, other);
        if (other.Length() > FlagPlacementProbes.SeenFrom && degrees < FlagDegrees && !FlagPlacementProbes.IsBefore(subject, eye, flag))
            return CostOfLostFlag * MathF.Min(Hidden(eye, flag + new Vector3(0, DistanceFlag.ClothHeight, 0)), 1);

        return other.LengthSquared() < way.LengthSquared() && degrees < ClothDegrees ? CostOfFlagBefore : CostOfLostFlag;
    }

    private float CostOf(Vector3 eye, Vector3 subject, float yaw)
    {
        var ahead = (subject - eye).Planar().NormalizedOrZero();
        var aside = new Vector3(ahead.Z, 0, -ahead.X) * HalfWidth;
        var hidden = (Hidden(eye, subject) + Hidden(eye, subject + aside) + Hidden(eye, subject - aside)) / 3;
        var missing = DegreesMissing(eye, subject, yaw) - MostDegreesUp;
        // On a hillside no view is open, but some are less closed than others.
        return hidden + (CostOfClosedView * (Numbers.Clamp01(missing / OpenDegrees) + Numbers.Clamp01(missing / HillsideDegrees)));
    }

    private float Hidden(Vector3 eye, Vector3 subject)
    {
        var way = subject - eye;
        var length = MathF.Max(way.Length() - Room, 0);
        var end = eye + (way.NormalizedOrZero() * length);
        var cost = physics.RayCast(eye, way, length, out _, Layers.SolidMask) ? CostOfWall : 0;
        foreach (var stretch in scenery)
            cost += stretch.MetresInside(eye, end);

        return cost;
    }
}
