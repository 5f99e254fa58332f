using Engine.Content;
using Engine.Graphics;
using Game.World.Courses;

namespace Game.World.Grass;

/// <summary>A plant that grows on patches of a course and can be mown. The defaults are common grass.</summary>
[SettingsFile("Plants/*")]
public sealed record PlantKind : GrassKind
{
    /// <summary>Of the longest stalks, in metres.</summary>
    [From(0.02, to: 5)]
    public float Height { get; init; } = 0.42f;

    /// <summary>0 for plants that all grow to the same height, as on a field.</summary>
    [From(0, to: 1)]
    public float Unevenness { get; init; } = 1;

    /// <summary>Tufts beside the road. There are fewer up the hills.</summary>
    [From(0, to: 30)]
    public float PerSquareMetre { get; init; } = 12;

    /// <summary>How the ground looks below it. The plant takes its colours from there, and so does what is left when it is cut.</summary>
    public GroundLook? Ground { get; init; }

    /// <summary>The stalks' own colour, for what looks different from its ground.</summary>
    public Color? Stalk { get; init; }

    /// <summary>How much of the common grass grows between, 0 to 1.</summary>
    [From(0, to: 1)]
    public float Grass { get; init; }

    /// <summary>The deepest water in which it stands.</summary>
    [From(0)]
    public float Wades { get; init; }
}
