namespace Sdk;

/// <summary>Some remote values are codes, as the ends of their names tell. They may reach the game, but no log, event or debug window.</summary>
internal static class Secrets
{
    private static readonly string[] Endings = ["Pass", "Password", "Code", "Key", "Token", "Secret"];

    /// <summary>The value as others may see it.</summary>
    public static string Hide(string key, string value) =>
        Endings.Any(ending => key.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) ? "***" : value;
}
