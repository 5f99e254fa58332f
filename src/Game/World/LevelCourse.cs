using Game.World.Courses;
using Game.World.Lighting;
using Kestrun.Whirlix.Surface;

namespace Game.World;

/// <summary>Stands on the root of every level and knows its ground, whatever part of it is switched on.</summary>
public sealed class LevelCourse(CourseBuilder course) : Component, IWhirlixSurface
{
    /// <summary>Heights, and where the road runs.</summary>
    public CourseGround Ground { get; } = course.Ground;

    /// <summary>What lies on the ground: asphalt, grass, sand, …</summary>
    public CourseSurfaces Surfaces { get; } = course.Surfaces;

    /// <summary>The colours of the land.</summary>
    public GroundPicture Picture { get; } = course.Picture;

    public CoursePalette Palette { get; } = course.Palette;

    /// <summary>Its sun and sky.</summary>
    public EnvironmentLightingApplier? Light { get; internal set; }

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => Surfaces.WeightsAt(place.X, place.Z);
}
