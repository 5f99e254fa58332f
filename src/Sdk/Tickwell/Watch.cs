namespace Tickwell;

/// <summary>A countdown. Its times are milliseconds since 1970, so that it runs on while the game doesn't.</summary>
public sealed record Watch(string Identifier, long CreationDate, long EndDate)
{
    /// <summary>Negative once it has ended.</summary>
    public TimeSpan RemainingTime() => TimeSpan.FromMilliseconds(EndDate - Stopwatch.Now);

    public bool IsExpired() => Stopwatch.Now > EndDate;
}
