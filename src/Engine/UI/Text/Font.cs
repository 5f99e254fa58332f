namespace Engine.UI;

/// <summary>A typeface with others behind it for letters that it lacks. Lives as long as the program.</summary>
public sealed class Font
{
    public Font(string name, params ReadOnlySpan<string> files)
    {
        Name = name;
        Files = [.. files];
    }

    public string Name { get; }

    internal string[] Files { get; }
}
