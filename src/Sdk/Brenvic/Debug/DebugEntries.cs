namespace BrenvicV3;

/// <summary>A button of the debug console.</summary>
public sealed record DebugMethod(string Name, string Category, Action Run);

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
            methods.Add(method);
    }

    public void Add(DebugInfo info) => infos.Add(info);
}
