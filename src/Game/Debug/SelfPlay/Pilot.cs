using Engine.Platform.Unattended;

namespace Game.Debug;

/// <summary>How well somebody plays whom the program plays, and what they care for. Nobody is a machine: all see late and aim a little wrong.</summary>
public sealed record Pilot
{
    /// <summary>Pulls as it comes, lets the whirlix drift, and forgets what else there is.</summary>
    public static Pilot Careless { get; } = new()
    {
        LeastPull = 0.7f,
        AimError = 0.15f,
        SeesLateSeconds = 0.3f,
        DriftDegrees = 9,
    };

    /// <summary>Keeps to the road, takes the coins on it, and presses what calls for it.</summary>
    public static Pilot Normal { get; } = new()
    {
        LeastPull = 0.9f,
        AimError = 0.08f,
        SeesLateSeconds = 0.2f,
        DriftDegrees = 3,
        SeeksTreats = true,
        FollowsCalls = true,
    };

    /// <summary>Knows the game, and watches a film where that pays.</summary>
    public static Pilot Good { get; } = new()
    {
        LeastPull = 1,
        SeesLateSeconds = 0.12f,
        SeeksTreats = true,
        FollowsCalls = true,
        BuysBoosters = true,
        WatchesFilms = true,
    };

    /// <summary>Of the whole way that the launcher can be pulled.</summary>
    public float LeastPull { get; init; }

    /// <summary>How crooked the pull may be, sideways for each pixel back.</summary>
    public float AimError { get; init; }

    public float SeesLateSeconds { get; init; }

    /// <summary>So far the whirlix may turn off its way before somebody steers.</summary>
    public float DriftDegrees { get; init; }

    /// <summary>Steers for coins and rails.</summary>
    public bool SeeksTreats { get; init; }

    /// <summary>Opens the free chest and claims quests as soon as their buttons say so.</summary>
    public bool FollowsCalls { get; init; }

    public bool BuysBoosters { get; init; }

    public bool WatchesFilms { get; init; }

    /// <param name="name">Of one of the above, as the command line gives it. Null for a normal player.</param>
    public static Pilot Named(string? name) => name?.ToUpperInvariant() switch
    {
        null or "NORMAL" => Normal,
        "CARELESS" => Careless,
        "GOOD" => Good,
        _ => throw new UsageException($"There is no pilot '{name}', but: careless, normal, good."),
    };
}
