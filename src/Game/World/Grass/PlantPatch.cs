using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

public enum MaskChannel
{
    Red,
    Green,
    Blue,
    Alpha,

    /// <summary>How bright it is.</summary>
    Luma,
}

public enum PlantLayout
{
    /// <summary>Everywhere.</summary>
    Even,

    /// <summary>In lines along the road.</summary>
    Rows,

    /// <summary>In lines along the road and across it.</summary>
    Grid,

    /// <summary>In circles around the middle.</summary>
    Rings,

    /// <summary>In groups with gaps between them.</summary>
    Clumps,
}

/// <summary>
/// Where plants of a kind grow, or where there is more or less of the common grass. It is a band that bends with the road, from
/// FromZ to ToZ and from FromU to ToU; with a <see cref="Radius"/> it is a disc around Z and U. Road and rock stay free.
/// </summary>
public sealed record PlantPatch
{
    /// <summary>Times as many as usual. Far more would fill the memory.</summary>
    public const float MostPlants = 4;

    /// <summary>Settings path of a <see cref="PlantKind"/>. Without one the patch only changes the common grass.</summary>
    public string? Plant { get; init; }

    /// <summary>More plants that share the patch, such as other colours of a flower bed.</summary>
    public IReadOnlyList<string> Others { get; init; } = [];

    /// <summary>How many rows, or rings, there are of each plant in turn. With 0 they stand mixed.</summary>
    [From(0)]
    public int RowsEach { get; init; }

    public float FromZ { get; init; }

    public float ToZ { get; init; }

    public float FromU { get; init; }

    public float ToU { get; init; }

    public float Z { get; init; }

    public float U { get; init; }

    [From(0)]
    public float Radius { get; init; }

    public PlantLayout Layout { get; init; }

    /// <summary>Metres between rows or rings, or the size of clumps.</summary>
    [From(0.1)]
    public float Spacing { get; init; } = 1;

    /// <summary>The same along the road, for a grid that isn't square.</summary>
    [From(0.1)]
    public float? SpacingZ { get; init; }

    /// <summary>Plants stand at so many places of the first ring; left out, they stand all around.</summary>
    [From(1, to: 1000)]
    public int? PointsPerInnerRing { get; init; }

    /// <summary>The second ring has twice as many such places, the third three times, and so on. Off, all have as many.</summary>
    public bool ScaleCountByRing { get; init; } = true;

    /// <summary>Plants also stand in the middle of all rings.</summary>
    public bool PlaceCenter { get; init; } = true;

    /// <summary>Another number, such as 1, puts each plant elsewhere in the same layout.</summary>
    public int Seed { get; init; }

    /// <summary>It is another number each time the level is made.</summary>
    public bool RandomSeedEachPlace { get; init; }

    /// <summary>1 is as dense as the plant usually grows.</summary>
    [From(0, to: MostPlants)]
    public float Density { get; init; } = 1;

    /// <summary>How much common grass grows here, 1 is as usual; left out, the plant decides.</summary>
    [From(0, to: MostPlants)]
    public float? Grass { get; init; }

    /// <summary>The ground it needs; unknown means what lies everywhere in the level.</summary>
    public WhirlixSurfaceType On { get; init; }

    /// <summary>A texture that lies over the patch, seen from the launcher: plants grow where it is white, few where it is grey.</summary>
    public string? Mask { get; init; }

    /// <summary>Which of its colours counts.</summary>
    public MaskChannel MaskChannel { get; init; }

    /// <summary>Plants grow where it is black.</summary>
    public bool InvertMask { get; init; }

    /// <summary>Below it nothing grows; 0.1 keeps the borders clean.</summary>
    [From(0, to: 1)]
    public float MaskThreshold { get; init; }

    /// <summary>
    /// In place of an area: where somebody has painted it in the game. Each line is a row across the road, "1480.2: 3.4 to 5.2" its z and from
    /// which u to which.
    /// </summary>
    public IReadOnlyList<string>? Painted { get; init; }

    /// <summary>The name of <see cref="Mask"/> in the content index.</summary>
    internal string? MaskFile => Mask is null ? null : $"textures/{Mask}.png";
}
