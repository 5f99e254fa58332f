namespace KorvaneSDK;

/// <summary>How long events wait for others, to be written or sent together.</summary>
public sealed record QueueSettings(int Size, int Seconds);

/// <summary>The part of the analytics that every platform brings along: it counts play time, and keeps or sends what it is told.</summary>
public interface INativeAnalytics
{
    /// <summary>Seconds in this session, without those in which the game was hidden.</summary>
    int SessionPlaytime { get; }

    /// <summary>Before the first settings, no event waits.</summary>
    void Use(QueueSettings settings);

    /// <summary>What is known of the installation; it belongs to all events that follow.</summary>
    void SetMetadata(IReadOnlyDictionary<string, string> metadata);

    void Track(string name, IReadOnlyDictionary<string, string> parameters);
}
