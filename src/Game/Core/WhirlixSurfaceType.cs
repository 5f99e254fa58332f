namespace Kestrun.Whirlix.Surface;

/// <summary>The ground under the whirlix. Levels store these numbers: never renumber, and leave 8 free.</summary>
public enum WhirlixSurfaceType
{
    Unknown = 0,
    Grass = 1,
    Sand = 2,
    Dirt = 3,
    Asphalt = 4,
    Rock = 5,
    Mud = 6,
    Snow = 7,
    Ice = 9,

    /// <summary>The planks of bridges, which carry like a road.</summary>
    Asphalt_2 = 10,
    Sand_Hard = 11,
}

public static class WhirlixSurfaceFamilies
{
    /// <summary>The length of tables that a surface type indexes.</summary>
    public const int TypeSlotCount = 12;

    public static bool IsAsphaltFamily(this WhirlixSurfaceType type) =>
        type is WhirlixSurfaceType.Asphalt or WhirlixSurfaceType.Asphalt_2;
}
