namespace KorvaneSDK;

/// <summary>The part of the analytics that every platform brings along: it counts play time, and keeps or sends what it is told.</summary>
public interface INativeAnalytics
{
    /// <summary>Starts of the game on this installation, this one included.</summary>
    int SessionCount { get; }

    /// <summary>Seconds in this session, without those in which the game was hidden.</summary>
    int SessionPlaytime { get; }

    /// <summary>What is known of the installation; it belongs to all events that follow.</summary>
    void SetMetadata(IReadOnlyDictionary<string, string> metadata);

    void Track(string name, IReadOnlyDictionary<string, string> parameters);
}
