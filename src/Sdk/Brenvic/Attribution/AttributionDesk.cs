using System.Text.Json;
using Engine.Preferences;
using Sdk;

namespace BrenvicV3;

/// <summary>Knows how this player came to the game, and tells advertisers of milestones. The game never waits long for their platform.</summary>
internal sealed class AttributionDesk(BrenvicMono services)
{
    private const string Key = "brenvic_attribution";
    private const double PatienceSeconds = 5;

    private readonly IAttribution platform = services.Platforms.Attribution;
    private readonly PreferenceStore memory = services.Installation.Memory;

    /// <summary>The network that the platform names today, which may be another than at first. Empty without an answer in time.</summary>
    public async Task<string> GetNetwork()
    {
        var question = AskForNetwork();
        if (await Task.WhenAny(question, services.World.Tasks.Delay(PatienceSeconds, ClockKind.Real, services.DestroyToken)) == question)
            return await question;

        services.DestroyToken.ThrowIfCancellationRequested();
        Log.Error($"{platform.Name} doesn't tell within {PatienceSeconds} s which network brought this player.");
        return "";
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
        BrenvicAPI.RaiseMeasurementEventTracked(token);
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
