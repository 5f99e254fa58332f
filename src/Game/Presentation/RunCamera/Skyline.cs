using Game.World;
using Game.World.LandShape;

namespace Kestrun.Whirlix;

/// <summary>How high the land stands before the sky. Where it fills the picture, nobody sees any more where he is.</summary>
internal sealed class Skyline(GameWorld world)
{
    private const float NearestMetres = 5;
    private const float FarthestMetres = 200;

    /// <summary>From one place that is looked at to the next, as a share of the way to there.</summary>
    private const float Step = 0.12f;

    private CourseLand? land;

    /// <summary>To be called when a run begins: by then its level is there.</summary>
    public void FindLand() => land = world.FindFirst<LevelCourse>()?.Land;

    /// <summary>Where the middle of the road lies, seen from a place beside it: 1 is to the right, -1 to the left.</summary>
    public float SideOfRoad(Vector3 place) => land?.Line.At(place.Z).X > place.X ? 1 : -1;

    /// <summary>In degrees above the level of the eye: the upper edge of all land or, if it is seen from there, of the nearest road.</summary>
    public float DegreesAbove(Vector3 eye, float yaw, bool orRoad = false)
    {
        // Without a level there is nothing but sky.
        if (land is null)
            return -90;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        var steepest = float.NegativeInfinity;
        for (var away = NearestMetres; away < FarthestMetres; away += away * Step)
        {
            var (x, road) = (eye.X + (sin * away), land.Line.At(eye.Z + (cos * away)));
            var steepness = (land.Height(x, road) - eye.Y) / away;
            if (orRoad && steepness > steepest && MathF.Abs(x - road.X) < road.HalfWidth)
                return Degrees(steepness);

            steepest = MathF.Max(steepest, steepness);
        }

        return Degrees(steepest);
    }

    /// <summary>How steeply the land rises from a place to another one.</summary>
    public float DegreesTo(Vector3 place, float yaw, float metres)
    {
        if (land is null)
            return 0;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return Degrees((land.Height(place.X + (sin * metres), place.Z + (cos * metres)) - place.Y) / metres);
    }

    private static float Degrees(float steepness) => float.RadiansToDegrees(MathF.Atan(steepness));
}
