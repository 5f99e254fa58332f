using System.Collections.ObjectModel;
using Engine.Content;
using Engine.Graphics;
using Game.World.Ground;
using Utilities;

namespace Game.World.Grass;

/// <summary>A plant that can be mown. Plants/Grass is the common grass, the others grow on patches of a course.</summary>
[SettingsFile("Plants/*")]
public sealed record PlantKind : GrassKind
{
    /// <summary>In metres.</summary>
    [From(0.02, to: 5)]
    public float Height { get; init; } = 0.42f;

    /// <summary>Of the lowest and the highest clumps, as parts of that.</summary>
    public FloatRange HeightRange { get; init; } = new(0.8f, 1.2f);

    /// <summary>0 for plants that all grow to the same height, as on a field; 1 for the whole range.</summary>
    [From(0, to: 1)]
    public float Unevenness { get; init; } = 1;

    /// <summary>Tufts beside the road. There are fewer up the hills.</summary>
    [From(0, to: 30)]
    public float PerSquareMetre { get; init; } = 12;

    /// <summary>Otherwise all tufts lie the same way.</summary>
    public bool RandomYRotation { get; init; } = true;

    /// <summary>In degrees.</summary>
    public FloatRange YawRange { get; init; } = new(0, 360);

    /// <summary>Otherwise they stand exactly in their rows and rings.</summary>
    public bool RandomizePosition { get; init; }

    /// <summary>How far beside them, as a part of what lies between two of these.</summary>
    [From(0, to: 1)]
    public float PositionJitter { get; init; } = 0.15f;

    /// <summary>It grows where so much of the ground is what it needs, 0 to 1.</summary>
    [From(0.01, to: 1)]
    public float GrassTerrainLayerThreshold { get; init; } = 0.5f;

    /// <summary>How the ground looks below it. The plant takes its colours from there, and so does what is left when it is cut.</summary>
    public GroundLook? Ground { get; init; }

    /// <summary>The stalks' own colour, for what looks different from its ground.</summary>
    public Color? Stalk { get; init; }

    /// <summary>How much of the common grass grows between, 0 to 1.</summary>
    [From(0, to: 1)]
    public float Grass { get; init; }

    /// <summary>
    /// A model that stands in place of its blades, such as "plants/Sunflower": as high as the plant, at most 1.2 m wide, and of one material.
    /// </summary>
    public string? CustomMesh { get; init; }

    /// <summary>A file of content/materials for the model; left out, it has its own.</summary>
    public string? Material { get; init; }

    /// <summary>Other models and materials for the bands "low", "mid" and "high" of quality.</summary>
    public IReadOnlyDictionary<QualityBand, PlantLook> Bands { get; init; } = ReadOnlyDictionary<QualityBand, PlantLook>.Empty;

    /// <summary>The deepest water in which it stands.</summary>
    [From(0)]
    public float Wades { get; init; }

    /// <summary>What is drawn in place of its blades, once a course has loaded it.</summary>
    internal PlantModels? Models { get; init; }
}
