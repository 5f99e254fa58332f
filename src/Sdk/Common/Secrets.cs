namespace Sdk;

/// <summary>Some remote values are codes. They may reach the game, but no log, event or debug window.</summary>
internal static class Secrets
{
    /// <summary>The value as others may see it.</summary>
    public static string Hide(string key, string value) => key.EndsWith("Pass", StringComparison.OrdinalIgnoreCase) ? "***" : value;
}
