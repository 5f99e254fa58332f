using System.Text.Json;

namespace Sdk;

/// <summary>Some remote values are codes, as the ends of their names tell. They may reach the game, but no log, event or debug window.</summary>
internal static class Secrets
{
    private static readonly string[] Endings = ["Pass", "Password", "Code", "Key", "Token", "Secret"];

    /// <summary>The value as others may see it.</summary>
    public static string Hide(string key, string value) =>
        Endings.Any(ending => key.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) ? "***" : value;

    /// <summary>Why values can't be read. Faults in JSON quote what stands there, which may be a code.</summary>
    public static string Explain(Exception exception) =>
        exception is JsonException { LineNumber: { } line } ? $"Line {line + 1} is no JSON." : exception.Message;
}
