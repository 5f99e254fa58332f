using Scriptables;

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

/// <inheritdoc cref="IRunStatChannels"/>
public sealed class RunStatChannels(GameSetttingsSO settings) : IRunStatChannels
{
    /// <summary>Shorter touches of the ground don't end a flight.</summary>
    private const float EpisodeEndSeconds = 0.25f;

    private float airSeconds;
    private float groundedSeconds;
    private float flightSeconds;
    private float lastFlightSeconds;

    public float RewardableSeconds { get; private set; }

    private bool IsInFlight => airSeconds > 0;

    /// <summary>Only the time beyond the threshold is worth something, so that hops are not.</summary>
    private bool IsEarning => IsInFlight && airSeconds >= settings.GetAirBonusThresholdSeconds();

    public WhirlixRunStatChannelState GetState() => new(flightSeconds, lastFlightSeconds, IsEarning);

    public void Step(WhirlixController whirlix, float deltaTime) => Step(whirlix.IsAirborne, deltaTime);

    public void Step(bool isAirborne, float deltaTime)
    {
        if (isAirborne)
        {
            Fly(deltaTime);
        }
        else
        {
            groundedSeconds += deltaTime;
            if (groundedSeconds >= EpisodeEndSeconds)
                EndEpisode();
        }
    }

    public void ResetForRun()
    {
        EndEpisode();
        RewardableSeconds = lastFlightSeconds = 0;
    }

    public void EndEpisode()
    {
        if (IsInFlight)
            (lastFlightSeconds, flightSeconds, airSeconds) = (flightSeconds, 0, 0);
    }

    private void Fly(float deltaTime)
    {
        if (!IsInFlight)
            lastFlightSeconds = 0;

        groundedSeconds = 0;
        airSeconds += deltaTime;
        if (!IsEarning)
            return;

        flightSeconds += deltaTime;
        RewardableSeconds += deltaTime;
    }
}
