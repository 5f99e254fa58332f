using Engine.Content;
using Game.World.Courses;
using Game.World.Things;

namespace Kestrun.LevelDesign;

/// <summary>A second road, which lies on the land and follows it up and down. It needn't touch the course's road.</summary>
public sealed record TerrainRoadPath : CourseEntry
{
    /// <summary>Where it ends, at most 256 m further.</summary>
    public required float ToZ { get; init; }

    [OnLand]
    public float ToU { get; init; }

    /// <summary>What it passes on its way, in order of Z. It bends smoothly from one to the next.</summary>
    public IReadOnlyList<RoadWaypoint> Waypoints { get; init; } = [];

    [From(1, to: 40)]
    public float RoadWidthMeters { get; init; } = 8;

    /// <summary>Parts in which it follows the land.</summary>
    [From(2, to: 1000)]
    public int PathSubdivisions { get; init; } = 32;

    /// <summary>The same from its left to its right.</summary>
    [From(1, to: 32)]
    public int WidthSubdivisions { get; init; } = 1;

    /// <summary>Metres of road after which its picture begins anew.</summary>
    [From(0.05)]
    public float UvWorldScaleMeters { get; init; } = 1;

    /// <summary>How much higher than the land its middle lies.</summary>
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

    /// <summary>A file of content/materials; left out, it looks like the course's road.</summary>
    public string? RoadMaterial { get; init; }

    /// <summary>Whether it drives and sounds like asphalt. Otherwise it is what lies below it.</summary>
    public bool AddAsphaltSurfaceProvider { get; init; }

    /// <summary>Otherwise it is only seen, and a whirlix drives on the land below.</summary>
    public bool GenerateMeshCollider { get; init; } = true;

    public override IEnumerable<CourseThing> Things(CourseGround ground) => [];
}

/// <summary>A place beside the course's road: U from its centre line, positive to the right.</summary>
/// <param name="RollDegrees">How far the road leans to the right there, beside what the land does.</param>
public readonly record struct RoadWaypoint(float Z, [property: OnLand] float U, [property: From(-60, to: 60)] float RollDegrees = 0);
