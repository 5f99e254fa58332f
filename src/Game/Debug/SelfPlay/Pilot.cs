using Engine.Platform.Unattended;

namespace Game.Debug;

/// <summary>How well somebody plays whom the program plays, and what they care for. Nobody is a machine: all see late and aim a bit wrong.</summary>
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
        OpensChests = true,
        ClaimsQuests = true,
    };

    /// <summary>Knows the game, watches a film where that pays, and keeps diamonds for the best boost.</summary>
    public static Pilot Good { get; } = new()
    {
        ThinksSeconds = 0.6,
        LeastPull = 1,
        SeesLateSeconds = 0.12f,
        SeeksTreats = true,
        OpensChests = true,
        ClaimsQuests = true,
        MostDiamonds = 0,
        SavesFor = "profitX5_5m",
        BuysBoosters = true,
        WatchesFilms = true,
    };

    /// <summary>Before each thing that is pressed. Who doesn't know the game by heart reads and compares.</summary>
    public double ThinksSeconds { get; init; } = 1.5;

    /// <summary>Of the whole way that the launcher can be pulled.</summary>
    public float LeastPull { get; init; }

    /// <summary>How crooked the pull may be, sideways for each pixel back.</summary>
    public float AimError { get; init; }

    public float SeesLateSeconds { get; init; }

    /// <summary>So far the whirlix may turn off its way before somebody steers.</summary>
    public float DriftDegrees { get; init; }

    /// <summary>Steers for coins and rails.</summary>
    public bool SeeksTreats { get; init; }

    /// <summary>Lets rails lead the whirlix. Who doesn't trust them steers along with their bends, as most people do at first.</summary>
    public bool TrustsRails { get; init; } = true;

    /// <summary>Opens the free chest as soon as its button says so.</summary>
    public bool OpensChests { get; init; }

    /// <summary>Claims quests and the gift of the day as soon as their buttons say so.</summary>
    public bool ClaimsQuests { get; init; }

    /// <summary>Pays so many for an upgrade at most. Each one before the next run is dearer.</summary>
    public int MostDiamonds { get; init; } = 3;

    /// <summary>What the diamonds are kept for that upgrades leave over: the name of something in the shop.</summary>
    public string? SavesFor { get; init; }

    public bool BuysBoosters { get; init; }

    public bool WatchesFilms { get; init; }

    /// <param name="name">Of one of the above, as the command line gives it. "good-chests" is the good one who opens no chests, "good+coins"
    /// the good one who spends diamonds on nothing but the coins in the shop. Null is a normal player.</param>
    public static Pilot Named(string? name)
    {
        if (name?.Split('+') is [var player, var dream])
            return Named(player) with { MostDiamonds = 0, BuysBoosters = false, SavesFor = dream };

        var words = (name ?? "normal").Split('-');
        var pilot = words[0] switch
        {
            "careless" => Careless,
            "normal" => Normal,
            "good" => Good,
            _ => throw new UsageException($"There is no pilot '{words[0]}', but: careless, normal, good."),
        };
        return words.Skip(1).Aggregate(pilot, static (player, part) => player.Without(part));
    }

    /// <summary>The same player, who lives without a part of the game. So one sees what that is worth.</summary>
    /// <param name="part">"chests", "quests", "diamonds", "boosters", "films", or "trust" in rails.</param>
    private Pilot Without(string part) => part switch
    {
        "chests" => this with { OpensChests = false },
        "quests" => this with { ClaimsQuests = false },
        "diamonds" => this with { MostDiamonds = 0, BuysBoosters = false, SavesFor = null },
        "boosters" => this with { BuysBoosters = false },
        "films" => this with { WatchesFilms = false },
        "trust" => this with { TrustsRails = false },
        _ => throw new UsageException($"Nobody plays without '{part}', but: chests, quests, diamonds, boosters, films, trust."),
    };
}
