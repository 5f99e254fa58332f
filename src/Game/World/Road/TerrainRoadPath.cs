using Engine.Content;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Kestrun.LevelDesign;

/// <summary>
/// A second road, which lies on the land and follows it up and down. It needn't touch the course's road; where it does, nobody feels it.
/// </summary>
public sealed record TerrainRoadPath : CourseEntry
{
    /// <summary>From the course's road; beyond, the land has too few heights to follow another one.</summary>
    internal const float Farthest = 45;

    /// <summary>Where it ends.</summary>
    public required float ToZ { get; init; }

    [OnLand]
    public float ToU { get; init; }

    /// <summary>What it passes on its way, in order of Z. It bends smoothly from one to the next.</summary>
    public IReadOnlyList<RoadWaypoint> Waypoints { get; init; } = [];

    [From(1, to: 40)]
    public float RoadWidthMeters { get; init; } = 8;

    /// <summary>Parts in which it follows the land. With fewer it is smoother, and cuts through more hills.</summary>
    [From(2, to: 1000)]
    public int PathSubdivisions { get; init; } = 32;

    /// <summary>The same from its left to its right.</summary>
    [From(1, to: 32)]
    public int WidthSubdivisions { get; init; } = 1;

    /// <summary>Metres of road after which the picture of its material begins anew.</summary>
    [From(0.05)]
    public float UvWorldScaleMeters { get; init; } = 1;

    /// <summary>How much higher than the land its middle lies, on a bank; below 0 it is sunk in.</summary>
    [From(-20, to: 50)]
    public float HeightOffsetMeters { get; init; }

    /// <summary>Added to that where it begins; it fades until its middle.</summary>
    [From(-20, to: 50)]
    public float StartHeightOffsetMeters { get; init; }

    /// <summary>The same where it ends.</summary>
    [From(-20, to: 50)]
    public float EndHeightOffsetMeters { get; init; }

    /// <summary>Otherwise it is level from left to right.</summary>
    public bool AlignToTerrainNormal { get; init; } = true;

    /// <summary>A file of content/materials. Left out, asphalt looks like the course's road, and anything else like a beaten track.</summary>
    public string? RoadMaterial { get; init; }

    /// <summary>The colour of its asphalt; left out, that of the course's road.</summary>
    public Color? Tone { get; init; }

    /// <summary>Whether it drives and sounds like asphalt. Otherwise it is bare earth.</summary>
    public bool AddAsphaltSurfaceProvider { get; init; }

    /// <summary>What it is made of in place of asphalt or earth, such as ice for a frozen brook.</summary>
    public WhirlixSurfaceType? SurfaceType { get; init; }

    /// <summary>Otherwise it is only seen, and a whirlix drives on the land below.</summary>
    public bool GenerateMeshCollider { get; init; } = true;

    internal WhirlixSurfaceType Ground => SurfaceType ?? (AddAsphaltSurfaceProvider ? WhirlixSurfaceType.Asphalt : WhirlixSurfaceType.Dirt);

    /// <summary>A beaten track is only a colour of the land.</summary>
    internal bool HasMesh => AddAsphaltSurfaceProvider || RoadMaterial is not null;

    /// <summary>All points that it passes, with its ends.</summary>
    internal IEnumerable<RoadWaypoint> Way => [new(Z, U), .. Waypoints, new(ToZ, ToU)];

    /// <summary>It belongs to the land, not to what stands there.</summary>
    public override IEnumerable<CourseThing> Things(CourseLand land) => [];

    /// <param name="t">0 at its start, 1 at its end.</param>
    public float HeightOffsetAt(float t) => HeightOffsetMeters
        + (StartHeightOffsetMeters * Numbers.Clamp01(1 - (2 * t))) + (EndHeightOffsetMeters * Numbers.Clamp01((2 * t) - 1));

    /// <summary>Its middle, as seen from above. The height is that by which its right edge lies below its middle, for each metre.</summary>
    internal CourseLine Line(CourseLine road)
    {
        RoadPoint[] way = [.. Way.Select(point => new RoadPoint(
            point.Z, road.At(point.Z).X + point.U, MathF.Tan(float.DegreesToRadians(point.RollDegrees))))];
        // Beyond its ends it goes straight on.
        return new CourseLine([Beyond(way[0], way[1]), .. way, Beyond(way[^1], way[^2])]);
    }

    private static RoadPoint Beyond(RoadPoint end, RoadPoint before) => end with { Z = (2 * end.Z) - before.Z, X = (2 * end.X) - before.X };
}

/// <summary>A place beside the course's road: U from its centre line, positive to the right.</summary>
/// <param name="RollDegrees">How far the road leans to the right there, beside what the land does.</param>
public readonly record struct RoadWaypoint(float Z, [property: OnLand] float U, [property: From(-60, to: 60)] float RollDegrees = 0);
