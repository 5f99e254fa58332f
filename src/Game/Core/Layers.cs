namespace Game.Core;

/// <summary>What the layers of objects mean. Settings files hold masks made of these numbers, so a number never changes its meaning.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Water and other surfaces that things pass through.</summary>
    public const int Water = 4;

    public const int Walkable = 6;

    /// <summary>All ground and roads.</summary>
    public const int Environment = 8;

    public const int Obstacle = 9;

    // 10 stays free: older settings may hold masks with it.

    /// <summary>Light things that are knocked about, such as cones and splinters. No run feels them.</summary>
    public const int Loose = 11;

    /// <summary>Ramps count as ground too.</summary>
    public const int Ramp = 14;

    /// <summary>The place where chests are opened. Whoever looks at it sees nothing else.</summary>
    public const int ChestArea = 20;

    /// <summary>The stage of short films, which are seen alone, too.</summary>
    public const int Film = 21;

    /// <summary>Mask of the land and of the road.</summary>
    public static readonly int GroundMask = LayerMask.Of(Environment, Walkable);

    /// <summary>Mask of all that stops a body, and hides what is behind it.</summary>
    public static readonly int SolidMask = GroundMask | LayerMask.Of(Obstacle, Ramp);
}
