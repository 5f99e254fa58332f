namespace Kestrun.Whirlix;

/// <inheritdoc cref="IRunStatChannels"/>
public sealed class RunStatChannels(float thresholdSeconds = 1) : IRunStatChannels
{
    /// <summary>Shorter touches of the ground don't end a stretch in the air.</summary>
    private const float EpisodeEndSeconds = 0.25f;

    private float airSeconds;
    private float groundedSeconds;

    public float RewardableSeconds { get; private set; }

    public void Step(WhirlixController whirlix, float deltaTime) => Step(whirlix.IsAirborne, deltaTime);

    /// <summary>Only the time beyond the threshold is worth something, so that hops are not.</summary>
    public void Step(bool isAirborne, float deltaTime)
    {
        if (isAirborne)
        {
            groundedSeconds = 0;
            airSeconds += deltaTime;
            if (airSeconds >= thresholdSeconds)
                RewardableSeconds += deltaTime;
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
        RewardableSeconds = 0;
    }

    public void EndEpisode() => airSeconds = 0;
}
