namespace Sdk.Tests;

/// <summary>The file of events, as it is while the game runs.</summary>
internal static class KeptEvents
{
    /// <summary>Empty before the first one is written.</summary>
    public static string Read(string folder, string name = "analytics.jsonl")
    {
        var path = Path.Combine(folder, name);
        if (!File.Exists(path))
            return "";

        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return file.ReadToEnd();
    }
}
