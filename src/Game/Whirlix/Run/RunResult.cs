namespace Kestrun.Whirlix;

/// <summary>All that a run has brought. It is whole before anybody hears of the run's end, and never changes.</summary>
public sealed record RunResult
{
    public bool HasWon { get; init; }

    /// <summary>It was the last level that was won, and with it the game.</summary>
    public bool HasWonGame { get; init; }

    /// <summary>In metres, as players read it. The whirlix may roll on.</summary>
    public float Distance { get; init; }

    /// <summary>Of the finish; 0 when there is none.</summary>
    public float WinDistance { get; init; }

    public Vector3 EndPosition { get; init; }

    /// <summary>Along the ground, of length 1.</summary>
    public Vector3 EndDirection { get; init; } = Vector3.UnitZ;

    /// <summary>Null unless the run ended in a fail zone.</summary>
    public RunFail? Fail { get; init; }

    /// <summary>The whirlix broke, which ended the run.</summary>
    public bool HasBroken { get; init; }

    public float PreviousBestDistance { get; init; }

    public bool IsNewBestDistance { get; init; }

    /// <summary>Coins for the distance before any multiplier.</summary>
    public double RunRewardBase { get; init; }

    public double RunRewardGranted { get; init; }

    /// <summary>Coins for the time in the air before any multiplier.</summary>
    public double AirBonusBase { get; init; }

    public double AirBonusGranted { get; init; }

    /// <summary>In the air, as far as they count for that.</summary>
    public float AirSeconds { get; init; }

    /// <summary>Coins counted threefold when the run ended.</summary>
    public bool IsTripled { get; init; }

    /// <summary>What players read right after the run.</summary>
    public double DisplayedReward => RunRewardBase + AirBonusBase;

    public double TotalGranted => RunRewardGranted + AirBonusGranted;

    /// <summary>
    /// Diamonds picked up on the way. They were the player's at once, like the coins. The screen of the result gets a copy that also has those
    /// which came after the end.
    /// </summary>
    public int RunDiamonds { get; init; }

    public double RunCoins { get; init; }

    /// <summary>Diamonds for the win.</summary>
    public int WinBonusHardCurrency { get; init; }
}

/// <summary>How a fail zone ended a run.</summary>
/// <param name="SurfaceHeight">Of the water; null where there is none.</param>
/// <param name="CoastThrough">The whirlix goes on moving after the end.</param>
/// <param name="CoastDragBonus">Extra drag per second while it does.</param>
/// <param name="Disassembly">How it breaks apart in that water, which takes coasting. Null when it stays whole.</param>
public sealed record RunFail(
    float? SurfaceHeight, bool CoastThrough, float CoastDragBonus, WhirlixUnderwaterDisassemblySO? Disassembly = null)
{
    /// <summary>Who sees it stays at the edge.</summary>
    public bool IsIntoChasm { get; init; }

    public bool CoastThrough { get; } = CoastThrough || Disassembly is not null;

    public float CoastDragBonus { get; } = MathF.Max(CoastDragBonus, 0);
}
