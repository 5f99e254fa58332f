using System.Text.Json;
using Engine.Preferences;
using Sdk;

namespace BrenvicV3;

/// <summary>Knows how this player came to the game, and tells advertisers of milestones. The game never waits long for their platform.</summary>
internal sealed class AttributionDesk(BrenvicMono services)
{
    private const string Key = "brenvic_attribution";

    private readonly IAttribution platform = services.Platforms.Attribution;
    private readonly PreferenceStore memory = services.Installation.Memory;

    /// <summary>Null without an answer in time.</summary>
    public Task<IReadOnlyDictionary<string, string>?> GetAttribution(int timeoutMs) => Limit(GetAttribution()!, timeoutMs, null);

    /// <summary>Empty without an answer in time.</summary>
    public Task<string> GetNetwork(int timeoutMs) => Limit(AskForNetwork(), timeoutMs, "");

    /// <summary>The platform knows them once it can tell how the player came.</summary>
    public async Task<AttributionIds> GetIds()
    {
        await platform.GetAttribution();
        return platform.Ids;
    }

    /// <summary>Once the services have started.</summary>
    public async Task Report()
    {
        var attribution = await GetAttribution();
        BrenvicAPI.TrackCustomEvent("attribution", attribution);
        services.Platforms.Korvane.TrackAttribution(attribution, platform.Ids);
    }

    /// <summary>Fails when the platform does.</summary>
    public async Task Track(string token)
    {
        await platform.TrackMeasurementEvent(token);
        if (!services.IsDevMode)
            return;

        BrenvicAPI.WriteLine($"Measurement event {token}");
        BrenvicAPI.RaiseMeasurementEventTrack(token);
    }

    private async Task<T> Limit<T>(Task<T> question, int timeoutMs, T otherwise)
    {
        if (timeoutMs == Timeout.Infinite
            || await Task.WhenAny(question, services.World.Tasks.Delay(timeoutMs / 1000.0, ClockKind.Real, services.DestroyToken)) == question)
            return await question;

        services.DestroyToken.ThrowIfCancellationRequested();
        Log.Error("[Brenvic] ERROR: Get Attribution timed out");
        return otherwise;
    }

    /// <summary>The first answer stays for all sessions, however late it comes.</summary>
    private async Task<IReadOnlyDictionary<string, string>> GetAttribution()
    {
        if (StoredJson.Load<Dictionary<string, string>>(memory, Key, "The notes on how this player came") is { Count: > 0 } kept
            && !kept.ContainsValue(null!))
            return kept;

        var answer = await platform.GetAttribution();
        memory.SetString(Key, JsonSerializer.Serialize(answer));
        return answer;
    }

    private async Task<string> AskForNetwork()
    {
        try
        {
            return (await platform.GetAttribution()).GetValueOrDefault("Network", "");
        }
        catch (Exception exception)
        {
            Log.Error($"{platform.Name} can't tell which network brought this player.", exception);
            return "";
        }
    }
}
