using Engine.Content;

namespace Game.Levels;

/// <summary>What comes after the last level: the known courses again, in another light, for more coins and with a faster start.</summary>
[SettingsFile("Rounds", IsOptional = true)]
public sealed record RoundSettings
{
    /// <summary>
    /// The rounds after the first, in their order. Behind the last of them the first comes again. Without any the levels begin again as they were.
    /// </summary>
    public IReadOnlyList<LevelRound> Rounds { get; init; } = [];

    /// <summary>What each round promises once it comes again, since its launches are as fast then as the first time.</summary>
    public string PromiseAgain { get; init; } = "";

    /// <summary>
    /// Settings paths of what the whirlix wears from the second round on, level by level. One that is left out wears what the level itself says.
    /// </summary>
    public IReadOnlyList<string> SpinnerPartsProfiles { get; init; } = [];

    /// <summary>Coins and prices of each round against those of the round before.</summary>
    [From(1)]
    public double CoinFactor { get; init; } = 1;

    /// <summary>By how much the power that players read is higher in each round, so that nobody gets weaker.</summary>
    [From(0)]
    public int CarRating { get; init; }
}

public sealed record LevelRound
{
    /// <summary>The text that players read as its name.</summary>
    public string Name { get; init; } = "";

    /// <summary>The text that tells what is new in it, to whoever has won the round before.</summary>
    public string Promise { get; init; } = "";

    /// <summary>Launch power that each of its levels has more than in the first round.</summary>
    [From(0)]
    public float ExtraPower { get; init; }

    /// <summary>
    /// Upgrades cost so many times what they would, level by level; as much where one is left out. Whoever is launched faster would need fewer runs.
    /// </summary>
    public IReadOnlyList<double> PriceFactors { get; init; } = [];

    /// <summary>Settings path of what the launcher wears on all levels of the round; empty for what each level says.</summary>
    public string LauncherPartsProfile { get; init; } = "";

    /// <summary>By the name of the level's file, such as Level_2. One without a look stays as it was.</summary>
    public IReadOnlyDictionary<string, LevelLook> Looks { get; init; } = new Dictionary<string, LevelLook>();
}

/// <summary>Settings paths that take the place of those in a level's file. What is left empty stays.</summary>
public sealed record LevelLook(string Palette = "", string Lighting = "", string Air = "");
