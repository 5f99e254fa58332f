namespace Game.Films;

/// <summary>The time of a film. It goes on while the game rests, and waits while nothing is to be seen yet.</summary>
internal sealed class FilmClock(Clock clock, FilmNetworkSettings settings)
{
    /// <summary>After a longer frame the film goes on where it was, so that nothing of it is missed.</summary>
    private const float LongestFrame = 0.1f;

    public bool IsRunning { get; set; }

    /// <summary>Film seconds since the last frame.</summary>
    public float Delta => IsRunning ? MathF.Min(clock.UnscaledDelta, LongestFrame) * settings.Pace : 0;
}
