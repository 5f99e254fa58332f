using Game.World.Courses;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Road;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.World;

/// <summary>Stands on the root of every level and knows its ground, whatever part of it is switched on.</summary>
public sealed class LevelCourse : Component, IWhirlixSurface, IWayBack, IFirmGround
{
    internal LevelCourse(PreparedCourse course, GrassBrush brush) =>
        (Land, Fall, Surfaces, Picture, Palette, Brush) = (course.Land, course.Fall, course.Surfaces, course.Picture, course.Palette, brush);

    /// <summary>Heights, and where the road runs.</summary>
    public CourseLand Land { get; }

    /// <summary>How low a run may fall.</summary>
    public FallRules Fall { get; }

    /// <summary>What lies on the ground: asphalt, grass, sand, …</summary>
    public CourseSurfaces Surfaces { get; }

    /// <summary>The colours of the land.</summary>
    public GroundPicture Picture { get; }

    public CoursePalette Palette { get; }

    public GrassBrush Brush { get; }

    /// <summary>Its sun and sky.</summary>
    public EnvironmentLightingApplier? Light { get; internal set; }

    /// <summary>Whoever drives on a bridge, on a second road or on the way below a ridge is not lost.</summary>
    public float FromRoad(Vector3 place)
    {
        var fromRoad = MathF.Min(Land.FromEdge(place.X, place.Z), Land.FromSideRoad(place.X, place.Z));
        return IsBelowRidge(place) ? MathF.Min(fromRoad, MathF.Abs(place.X - WayHome(place, place.Z))) : fromRoad;
    }

    public Vector3 ToRoad(Vector3 place, float metresAhead)
    {
        var ahead = place.Z + metresAhead;
        var road = Land.Roads.Ahead(place, ahead) ?? new Vector3(WayHome(place, ahead), 0, ahead);
        return (road - place).Planar().NormalizedOrZero();
    }

    public bool HasGroundBelow(Vector3 place) => !Land.Chasms.Contains(place.X, place.Z) || Land.Bridges.Carry(place);

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => Surfaces.WeightsAt(place.X, place.Z);

    private bool IsBelowRidge(Vector3 place) =>
        Land.Ridges.LowWayAt(place.Z) is > 0 and var low && Land.FromEdge(place.X, place.Z) > low / 2;

    /// <summary>Where somebody should be further on: on the road, or below the ridge that it runs on. Nobody comes back up its slope.</summary>
    private float WayHome(Vector3 place, float z)
    {
        var (road, low) = (Land.Line.At(z), IsBelowRidge(place) ? Land.Ridges.LowWayAt(z) : 0);
        return low == 0 ? road.X : road.X + (MathF.Sign(place.X - road.X) * (road.HalfWidth + low));
    }
}
