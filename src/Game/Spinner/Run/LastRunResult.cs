using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>
/// The run that ended last. The controller, the rewards and the run-end screens each write their part; screens that
/// open later read it.
/// </summary>
public static class LastRunResult
{
    static LastRunResult() => StaticState.OnReset(ClearAll);

    public static float Distance { get; private set; }

    public static Vector3 EndPosition { get; private set; }

    /// <summary>Along the ground, of length 1.</summary>
    public static Vector3 EndDirection { get; private set; } = Vector3.UnitZ;

    public static bool HasEndPose { get; private set; }

    /// <summary>Null unless the run ended in a fail zone.</summary>
    public static RunFail? Fail { get; private set; }

    public static bool HasFailInfo => Fail is not null;

    public static bool CoastThroughFail => Fail is { CoastThrough: true };

    public static float CoastDragBonus => Fail?.CoastDragBonus ?? 0;

    public static float PreviousBestDistance { get; private set; }

    public static bool IsNewBestDistance { get; private set; }

    /// <summary>Coins for the distance before any multiplier.</summary>
    public static double RunRewardBase { get; private set; }

    public static double RunRewardGranted { get; private set; }

    /// <summary>Coins for the time in the air before any multiplier.</summary>
    public static double AirBonusBase { get; private set; }

    public static double AirBonusGranted { get; private set; }

    public static double TotalGranted => RunRewardGranted + AirBonusGranted;

    /// <summary>What players see counted: the coins before any multiplier.</summary>
    public static double DisplayedReward => RunRewardBase + AirBonusBase;

    public static int RunDiamonds { get; private set; }

    public static int WinBonusHardCurrency { get; private set; }

    public static float AirSeconds { get; private set; }

    public static void ClearAll()
    {
        Distance = PreviousBestDistance = AirSeconds = 0;
        EndPosition = Vector3.Zero;
        EndDirection = Vector3.UnitZ;
        HasEndPose = IsNewBestDistance = false;
        Fail = null;
        RunRewardBase = RunRewardGranted = AirBonusBase = AirBonusGranted = 0;
        RunDiamonds = WinBonusHardCurrency = 0;
    }

    public static void ClearFailInfo() => Fail = null;

    public static void SetDistance(float metres) => Distance = metres;

    /// <summary>A direction without length leaves the last one.</summary>
    public static void SetEndPose(Vector3 position, Vector3 direction)
    {
        EndPosition = position;
        if (direction.LengthSquared() >= 1e-8f)
            EndDirection = Vector3.Normalize(direction);

        HasEndPose = true;
    }

    public static void RecordFail(Vector3 position, Vector3 direction, float distance, RunFail fail)
    {
        Distance = MathF.Max(distance, 0);
        SetEndPose(position, direction);
        Fail = fail;
    }

    public static void SetBestDistanceInfo(float previousBest, bool isNewBest)
    {
        PreviousBestDistance = previousBest;
        IsNewBestDistance = isNewBest;
    }

    public static void SetRunReward(double beforeMultipliers, double granted)
    {
        RunRewardBase = Math.Max(beforeMultipliers, 0);
        RunRewardGranted = Math.Max(granted, 0);
    }

    public static void SetAirBonus(double beforeMultipliers, double granted)
    {
        AirBonusBase = Math.Max(beforeMultipliers, 0);
        AirBonusGranted = Math.Max(granted, 0);
    }

    public static void SetRunDiamonds(int count) => RunDiamonds = Math.Max(count, 0);

    public static void SetWinBonus(int count) => WinBonusHardCurrency = Math.Max(count, 0);

    public static void SetAirSeconds(float seconds) => AirSeconds = MathF.Max(seconds, 0);
}

/// <summary>How a fail zone ended a run.</summary>
/// <param name="SurfaceHeight">Of the water; null where there is none.</param>
/// <param name="CoastThrough">The whirlix goes on moving after the end.</param>
/// <param name="CoastDragBonus">Extra drag per second while it does.</param>
public sealed record RunFail(float? SurfaceHeight, bool CoastThrough, float CoastDragBonus);
