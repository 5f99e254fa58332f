using Game.World.LandShape;
using Game.World.Road;

namespace Game.World.Things;

/// <summary>A line in a level's file that puts one or more things on the course. Each kind has its own list there.</summary>
public abstract record CourseEntry
{
    /// <summary>Along the course, from the launcher.</summary>
    public required float Z { get; init; }

    /// <summary>From the road's centre line, positive to the right.</summary>
    [OnLand]
    public float U { get; init; }

    /// <summary>All that it puts there, always in the same order: what the player has taken is remembered by its number.</summary>
    public abstract IEnumerable<CourseThing> Things(CourseLand land);

    /// <summary>Where plants would be in the way.</summary>
    public virtual IEnumerable<Clearing> Clearings(CourseLine road) => [];
}

/// <summary>A strip along the road on which nothing grows.</summary>
public readonly record struct Clearing(float FromZ, float ToZ, float FromU, float ToU)
{
    public bool Contains(float z, float u) => z >= FromZ && z <= ToZ && u >= FromU && u <= ToU;
}
