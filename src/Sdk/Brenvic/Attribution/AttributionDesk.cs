namespace BrenvicV3;

/// <summary>Knows how this player came to the game.</summary>
internal sealed class AttributionDesk(BrenvicMono services)
{
    public Task<IReadOnlyDictionary<string, string>> GetAttribution() => services.Platforms.Attribution.GetAttribution();

    /// <summary>Once the services have started.</summary>
    public async Task Report() => BrenvicAPI.TrackCustomEvent("attribution", await GetAttribution());
}
