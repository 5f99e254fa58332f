using Game.World.Courses;
using Game.World.Grass;
using Game.World.Lighting;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.World;

/// <summary>Stands on the root of every level and knows its ground, whatever part of it is switched on.</summary>
public sealed class LevelCourse(CourseBuilder course) : Component, IWhirlixSurface, IWayBack
{
    /// <summary>Heights, and where the road runs.</summary>
    public CourseGround Ground { get; } = course.Ground;

    /// <summary>How low a run may fall.</summary>
    public FallRules Fall { get; } = course.Fall;

    /// <summary>What lies on the ground: asphalt, grass, sand, …</summary>
    public CourseSurfaces Surfaces { get; } = course.Surfaces;

    /// <summary>The colours of the land.</summary>
    public GroundPicture Picture { get; } = course.Picture;

    public CoursePalette Palette { get; } = course.Palette;

    public GrassBrush Brush { get; } = course.Brush;

    /// <summary>Its sun and sky.</summary>
    public EnvironmentLightingApplier? Light { get; internal set; }

    /// <summary>Whoever drives on a bridge, on a second road or on the low way below a ridge is not lost.</summary>
    public float FromRoad(Vector3 place) => MathF.Min(
        MathF.Min(Ground.FromEdge(place.X, place.Z), Ground.FromSideRoad(place.X, place.Z)),
        MathF.Abs(place.X - WayHome(place.X, place.Z)));

    public Vector3 ToRoad(Vector3 place, float metresAhead)
    {
        var ahead = place.Z + metresAhead;
        var road = Ground.Roads.Ahead(place, ahead) ?? new Vector3(WayHome(place.X, ahead), 0, ahead);
        return (road - place).Planar().NormalizedOrZero();
    }

    /// <summary>Where somebody beside the road should be further on: on it, or below the ridge that it runs on.</summary>
    private float WayHome(float x, float z)
    {
        var (road, low) = (Ground.Line.At(z), Ground.Ridges.LowWayAt(z));
        return low == 0 ? road.X : road.X + (MathF.Sign(x - road.X) * (road.HalfWidth + low));
    }

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => Surfaces.WeightsAt(place.X, place.Z);
}
