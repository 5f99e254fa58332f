using Game.World.Courses;
using Game.World.Lighting;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.World;

/// <summary>Stands on the root of every level and knows its ground, whatever part of it is switched on.</summary>
public sealed class LevelCourse(CourseBuilder course) : Component, IWhirlixSurface, IWayBack
{
    /// <summary>From the road's edge: from here on it leads back, and from there on fully.</summary>
    private const float LostFrom = 5;
    private const float LostFully = 15;

    /// <summary>It leads to where the road is after so long. More brings whoever comes back to it later.</summary>
    private const float WayBackSeconds = 1.5f;
    private const float LeastWayBack = 20;

    /// <summary>Heights, and where the road runs.</summary>
    public CourseGround Ground { get; } = course.Ground;

    /// <summary>What lies on the ground: asphalt, grass, sand, …</summary>
    public CourseSurfaces Surfaces { get; } = course.Surfaces;

    /// <summary>The colours of the land.</summary>
    public GroundPicture Picture { get; } = course.Picture;

    public CoursePalette Palette { get; } = course.Palette;

    /// <summary>Its sun and sky.</summary>
    public EnvironmentLightingApplier? Light { get; internal set; }

    public SteerInput? WayBack(Vector3 place, float speed)
    {
        var weight = Numbers.SmoothStep(LostFrom, LostFully, Ground.FromEdge(place.X, place.Z));
        var ahead = place.Z + MathF.Max(LeastWayBack, speed * WayBackSeconds);
        return weight > 0 ? new SteerInput((new Vector3(Ground.Line.At(ahead).X, 0, ahead) - place).Planar().NormalizedOrZero(), weight) : null;
    }

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => Surfaces.WeightsAt(place.X, place.Z);
}
