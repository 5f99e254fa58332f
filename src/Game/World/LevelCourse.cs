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

    /// <summary>Whoever drives on a bridge or a second road is not lost.</summary>
    public float FromRoad(Vector3 place) => MathF.Min(Ground.FromEdge(place.X, place.Z), Ground.FromSideRoad(place.X, place.Z));

    public Vector3 ToRoad(Vector3 place, float metresAhead)
    {
        var ahead = place.Z + metresAhead;
        return (new Vector3(Ground.Line.At(ahead).X, 0, ahead) - place).Planar().NormalizedOrZero();
    }

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => Surfaces.WeightsAt(place.X, place.Z);
}
