using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>
/// The name of a value that shaders read. A plain string does wherever one is asked for; code that runs
/// every frame keeps the property in a static field and saves the look-up.
/// </summary>
public readonly record struct ShaderProperty
{
    private static readonly ConcurrentDictionary<string, ShaderProperty> Known = new();
    private static readonly ConcurrentDictionary<int, string> Names = new();
    private static int lastId;

    private ShaderProperty(string name)
    {
        Name = name;
        Id = Interlocked.Increment(ref lastId);
        Names[Id] = name;
    }

    public string Name { get; }

    internal int Id { get; }

    public static implicit operator ShaderProperty(string name) => Known.GetOrAdd(name, static key => new ShaderProperty(key));

    public override string ToString() => Name;

    internal static string NameOf(int id) => Names[id];
}
