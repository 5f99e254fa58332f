namespace BrenvicV3;

/// <summary>A button of the debug console.</summary>
public sealed record DebugMethod(string Name, string Category, Action Run)
{
    internal const string EndsGame = "The game ends";

    /// <summary>Those with lower numbers come first in their category.</summary>
    public int Priority { get; init; }

    public HotkeyCombo? Hotkey { get; init; }

    /// <summary>For one that switches something on and off: how it is now.</summary>
    public Func<bool>? IsOn { get; init; }

    /// <summary>What nobody wants to do by accident. The console asks before it runs such a method.</summary>
    public string? Warning { get; init; }
}

/// <summary>A line of the debug console. Its value is asked for whenever it is shown.</summary>
public sealed record DebugInfo(string Name, string Title, Func<string> Value);

/// <summary>What the services and the game offer to developers. The console shows it.</summary>
public sealed class DebugEntries
{
    private readonly List<DebugMethod> methods = [];
    private readonly List<DebugInfo> infos = [];

    public IReadOnlyList<DebugMethod> Methods => methods;

    public IReadOnlyList<DebugInfo> Infos => infos;

    /// <summary>The first method of a name stays.</summary>
    public void Add(DebugMethod method)
    {
        if (methods.Exists(known => known.Name == method.Name))
            BrenvicAPI.WriteLine($"Method with {method.Name} already added debugger panel.");
        else
            Insert(method);
    }

    /// <summary>Takes the place of one with the same name.</summary>
    public void Set(DebugMethod method)
    {
        methods.RemoveAll(known => known.Name == method.Name);
        Insert(method);
    }

    public void Add(DebugInfo info) => infos.Add(info);

    /// <summary>Takes the place of one with the same name and title.</summary>
    public void Set(DebugInfo info)
    {
        infos.RemoveAll(known => (known.Name, known.Title) == (info.Name, info.Title));
        infos.Add(info);
    }

    private void Insert(DebugMethod method)
    {
        var next = methods.FindIndex(known => known.Priority > method.Priority);
        methods.Insert(next < 0 ? methods.Count : next, method);
    }
}
