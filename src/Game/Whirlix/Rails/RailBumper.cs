using Engine.Content;
using Environment;

namespace Kestrun.Whirlix;

/// <summary>
/// Turns those aside who run into a rail's side or one of its posts. They lose no speed and never break: a rail may end no run of somebody who
/// doesn't ride it.
/// </summary>
public sealed class RailBumper(WhirlixMotion motion, GameWorld world) : RunPart
{
    /// <summary>Of a whirlix, and half of a rail or a post.</summary>
    private const float Radius = 0.75f;
    private const float HalfRail = 0.5f;
    private const float HalfPost = 0.15f;

    /// <summary>Lower rails are rolled over, higher ones leave room below.</summary>
    private const float LowestSide = 0.3f;
    private const float HighestSide = 1.7f;

    /// <summary>A post is avoided from so far on, plus the way of so many seconds.</summary>
    private const float PostAhead = 2;
    private const float PostAheadSeconds = 0.05f;

    /// <summary>Off a side it goes so fast.</summary>
    private const float PushMps = 1;

    private const int StepsBetweenKnocks = 20;

    private readonly SplineHandlingSO handling = world.Settings<SplineHandlingSO>();
    private readonly IReadOnlyList<SpinnerSplinePath> paths = SpinnerSplinePath.AllIn(world);
    private long knockedStep;

    /// <summary>The whirlix has met a rail, and not just now already.</summary>
    public event Action? Knocked;

    public void Apply()
    {
        if (!handling.TurnsOthersAside)
            return;

        var place = motion.Position;
        for (var i = 0; i < paths.Count; i++)
        {
            if (!paths[i].Surroundings.Contains(place) || motion.SpeedKmh < 1)
                continue;

            KeepOffSide(paths[i], place);
            for (var post = 0; post < paths[i].Posts.Count; post++)
                KeepOffPost(paths[i].Posts[post], place);
        }
    }

    private void KeepOffSide(SpinnerSplinePath path, Vector3 place)
    {
        var distance = path.Spline.NearestDistance(place);
        var rail = path.Spline.PositionAt(distance);
        var away = (place - rail).Planar();
        if (distance <= path.RailStart || distance >= path.Spline.Length
            || rail.Y - place.Y is < LowestSide or > HighestSide || away.Length() > HalfRail + Radius)
            return;

        var outwards = away.NormalizedOrZero();
        var planar = motion.PlanarVelocity;
        if (Vector3.Dot(planar, outwards) >= PushMps)
            return;

        var along = path.Spline.TangentAt(distance).Planar().NormalizedOrZero();
        along *= Vector3.Dot(along, planar) < 0 ? -1 : 1;
        Turn(((along * planar.Length()) + (outwards * PushMps)).NormalizedOrZero());
    }

    private void KeepOffPost(Vector3 top, Vector3 place)
    {
        var planar = motion.PlanarVelocity;
        var (speed, way) = (planar.Length(), planar.NormalizedOrZero());
        var post = (top - place).Planar();
        var ahead = Vector3.Dot(post, way);
        if (top.Y < place.Y + LowestSide || ahead <= 0 || ahead > PostAhead + (speed * PostAheadSeconds))
            return;

        var right = new Vector3(way.Z, 0, -way.X);
        var aside = Vector3.Dot(post, right);
        var missing = HalfPost + Radius - MathF.Abs(aside);
        if (missing > 0)
            Turn(((way * ahead) - (right * MathF.CopySign(missing, aside))).NormalizedOrZero());
    }

    private void Turn(Vector3 way)
    {
        motion.PlanarVelocity = way * motion.PlanarVelocity.Length();
        if (motion.Step - knockedStep > StepsBetweenKnocks)
            Knocked?.Invoke();

        knockedStep = motion.Step;
    }
}
