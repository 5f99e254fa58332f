using Engine.Graphics;
using Engine.Physics;
using Game.World.Grass;

namespace Game.World.Courses;

/// <summary>
/// A part of a course, from its borders to the last blade, that wakes and sleeps as one. Each level that stands makes a <see cref="StandingTile"/>
/// of it.
/// </summary>
internal sealed record CourseTile
{
    public const float Length = 256;

    public required int Index { get; init; }

    /// <summary>What can be driven on.</summary>
    public required HeightField Field { get; init; }

    /// <summary>Each makes one, for one level that stands.</summary>
    public required IReadOnlyList<Func<Renderer>> Renderers { get; init; }

    public required TileGrass Grass { get; init; }

    /// <summary>From near to far.</summary>
    public required IReadOnlyList<TilePart> Parts { get; init; }
}
