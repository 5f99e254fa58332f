namespace Kestrun.Whirlix;

/// <summary>Counts the time in the air. The whirlix feeds it in every step of a run.</summary>
public interface IRunStatChannels
{
    /// <summary>Seconds of this run that earn the air bonus.</summary>
    float RewardableSeconds { get; }

    /// <summary>What is shown of it during the run.</summary>
    WhirlixRunStatChannelState GetState();

    void Step(WhirlixController whirlix, float deltaTime);

    void ResetForRun();

    /// <summary>Closes the stretch in the air that a run's end interrupts.</summary>
    void EndEpisode();
}

/// <summary>Time in the air that earns the air bonus, in seconds.</summary>
/// <param name="CurrentEpisodeRewardableSeconds">Of the present flight.</param>
/// <param name="LastEpisodeRewardableSeconds">Of the last flight, until the next begins.</param>
/// <param name="IsEarning">The flight has lasted long enough to count.</param>
public readonly record struct WhirlixRunStatChannelState(
    float CurrentEpisodeRewardableSeconds,
    float LastEpisodeRewardableSeconds,
    bool IsEarning);

/// <summary>Diamonds picked up during the run, and coins beside them.</summary>
public interface IRunDiamondCounter
{
    int Count { get; }

    double Coins { get; }

    void Add(int amount);

    void AddCoins(double amount);

    void Reset();
}

/// <summary>The distance of this run and the level's best.</summary>
public interface IMaxDistanceTracker
{
    float CurrentDistance { get; }

    float BestDistance { get; }

    /// <summary>What this run has to beat.</summary>
    float BestAtRunStart { get; }

    void ResetForRun();

    /// <summary>Reads the level's saved best again.</summary>
    void ReloadBest();

    /// <summary>Called in every step of a run.</summary>
    void UpdateLive(WhirlixController whirlix);

    /// <summary>Keeps the distance if it beats the best, and writes into the result whether it did.</summary>
    RunResult RecordRunEnd(RunResult run);
}

/// <summary>Reports the progress of a run to the quests.</summary>
public interface IRunProgressTracker
{
    void Begin();

    void Tick(WhirlixController whirlix, float deltaTime);

    /// <summary>Reports what has come together since the last report.</summary>
    void Flush();
}

/// <summary>Settles a run as soon as it has ended.</summary>
public interface IRunEndRewardCoordinator
{
    /// <summary>Completes the result, from what the whirlix knows of its run.</summary>
    RunResult OnRunEnded(RunResult run);

    /// <summary>Gives the player what the run has earned, and saves it.</summary>
    void CreditRewards(RunResult result);
}
