using Engine.Content;

namespace Game.Films;

/// <summary>How the game's own network of adverts behaves. By default all goes well.</summary>
[SettingsFile("Ads/FilmNetwork")]
public sealed record FilmNetworkSettings
{
    /// <summary>From the request for a film until it is there, or until it is known that there is none.</summary>
    [From(0)]
    public float LoadSeconds { get; init; } = 1.5f;

    /// <summary>Every so many loads one fails: 1 is each, 0 none.</summary>
    [From(0)]
    public int FailedLoads { get; init; }

    /// <summary>What a failed load says: 204 when there is no film, anything else when something broke.</summary>
    public int LoadError { get; init; } = 204;

    /// <summary>Every so many shows one fails, and no film is seen.</summary>
    [From(0)]
    public int FailedShows { get; init; }

    /// <summary>Every so many rewarded films one is not paid, although it was seen to its end.</summary>
    [From(0)]
    public int UnpaidFilms { get; init; }

    /// <summary>How fast films play: 1 as they are meant, 8 in an eighth of the time.</summary>
    [From(0.01)]
    public float Pace { get; init; } = 1;

    /// <summary>A film that nobody asked for can be left from then on.</summary>
    [From(0)]
    public float CrossSeconds { get; init; } = 2;

    /// <summary>How long the sign of the reward stays when nobody taps it away.</summary>
    [From(0)]
    public float RewardSeconds { get; init; } = 2.5f;

    /// <summary>What a film earns, in dollars. One's own films earn nothing.</summary>
    [From(0)]
    public double Revenue { get; init; }
}
