namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>How this player came to the game: "Network", "Campaign" and the like.</summary>
    public static async Task<IReadOnlyDictionary<string, string>> GetAttribution() =>
        Mono is { } mono ? await mono.Attribution.GetAttribution() : new Dictionary<string, string>();
}
