using System.Diagnostics;

namespace Engine.Graphics;

/// <summary>
/// Compiles the shaders of a folder, each in the variants that are asked for. A file holds all stages: what stands
/// in <c>#ifdef VERTEX</c>, <c>#ifdef FRAGMENT</c> and <c>#ifdef COMPUTE</c> belongs to one of them.
/// </summary>
public sealed class ShaderLibrary
{
    private readonly GraphicsDevice device;
    private readonly string folder;
    private readonly ProgramCache? kept;
    private readonly Dictionary<string, ShaderSource> sources = [];
    private readonly Dictionary<(string Name, string Keywords), ShaderProgram> programs = [];

    /// <param name="kept">Where compiled shaders of earlier starts are; null where each start compiles them.</param>
    public ShaderLibrary(GraphicsDevice device, string folder, ProgramCache? kept = null)
    {
        this.kept = device.Capabilities.GivesPrograms ? kept : null;
        this.device = device;
        this.folder = folder;
    }

    /// <summary>How many variants have been compiled.</summary>
    public int Count => programs.Count;

    /// <summary>No earlier start has compiled any.</summary>
    internal bool IsNew => kept is { IsNew: true };

    internal string Folder => folder;

    /// <summary>The same shaders for another device, on a thread of its own.</summary>
    internal ShaderLibrary For(GraphicsDevice other) => new(other, folder, kept);

    /// <summary>
    /// Compiled on first use. Keywords that its text doesn't know make no variant: compiling one can hold up a frame. A shader that does
    /// not compile throws, naming file and line.
    /// </summary>
    public ShaderProgram Get(string name, params ReadOnlySpan<string> keywords)
    {
        var known = FindKnown(name, keywords);
        var key = (name, string.Join(' ', known));
        if (programs.TryGetValue(key, out var program))
            return program;

        var began = Stopwatch.GetTimestamp();
        program = new ShaderProgram(device, name, sources[name], known, kept);
        if (program.IsNew)
            HeavyWork.Report($"shader {name} {key.Item2}".TrimEnd(), began);

        programs.Add(key, program);
        return program;
    }

    /// <summary>Those of the keywords that the shader's text knows.</summary>
    internal string[] FindKnown(string name, ReadOnlySpan<string> keywords)
    {
        if (!sources.TryGetValue(name, out var source))
            sources.Add(name, source = ShaderSource.Load(folder, name));

        return [.. keywords.ToArray().Where(source.Text.Contains)];
    }
}
