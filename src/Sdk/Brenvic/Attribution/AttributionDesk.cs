namespace BrenvicV3;

/// <summary>Knows how this player came to the game.</summary>
internal sealed class AttributionDesk(BrenvicMono services)
{
    public Task<IReadOnlyDictionary<string, string>> GetAttribution() => services.Platforms.Attribution.GetAttribution();

    /// <summary>Once the services have started.</summary>
    public async Task Report()
    {
        var attribution = await GetAttribution();
        BrenvicAPI.TrackCustomEvent("attribution", attribution);
        services.Platforms.Korvane.TrackAttribution(attribution);
    }
}
