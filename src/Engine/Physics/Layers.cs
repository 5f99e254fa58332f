namespace Engine.Physics;

/// <summary>
/// The layer table: numbers 0 to 31 that sort objects for collisions, queries and cameras. Settings files hold
/// masks made of these numbers, so a number never changes its meaning.
/// </summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Water and other surfaces that things pass through.</summary>
    public const int Water = 4;

    public const int Walkable = 6;

    /// <summary>All ground and roads.</summary>
    public const int Environment = 8;

    public const int Obstacle = 9;

    public const int PlayerCar = 10;

    /// <summary>Ramps count as ground too.</summary>
    public const int Ramp = 14;

    /// <summary>The mask of all layers.</summary>
    public const int All = -1;

    private static readonly (int Number, string Name)[] Names =
    [
        (Default, "Default"),
        (Water, "MWater"),
        (Walkable, "Walkable"),
        (Environment, "Environment"),
        (Obstacle, "Obstacle"),
        (PlayerCar, "PlayerCar"),
        (Ramp, "Ramp"),
    ];

    /// <summary>-1 when no layer has the name.</summary>
    public static int Find(string name)
    {
        foreach (var layer in Names)
        {
            if (layer.Name == name)
                return layer.Number;
        }

        return -1;
    }

    /// <summary>A mask that holds the given layers.</summary>
    public static int Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers)
            mask |= 1 << layer;

        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask >> layer & 1) != 0;
}
