using System.Text;
using System.Text.RegularExpressions;

namespace Engine.Graphics;

/// <summary>
/// The text of a shader with its includes put in. It remembers which line came from which file,
/// so that an error of the compiler can say so.
/// </summary>
internal sealed partial class ShaderSource
{
    private readonly string folder;
    private readonly HashSet<string> included = [];
    private readonly StringBuilder text = new("#line 1\n");

    // Where each line of the text comes from. Drivers can count files too, but some mix them up in their messages.
    private readonly List<(string File, int Line)> origins = [];

    private ShaderSource(string folder) => this.folder = folder;

    public string Text { get; private set; } = "";

    /// <param name="name">A file in the folder, without its ending ".glsl".</param>
    public static ShaderSource Load(string folder, string name)
    {
        var source = new ShaderSource(folder);
        source.Append(name + ".glsl", includedBy: null);
        source.Text = source.text.ToString();
        return source;
    }

    /// <summary>Replaces the numbers of the compiler's message by file and line.</summary>
    public string Explain(string compilerLog)
    {
        var lines = compilerLog.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return string.Join('\n', lines.Select(line => Position().Replace(line, ToFileAndLine, 1)));
    }

    // Drivers write "0:12(5): error", "0(12) : error" or "ERROR: 0:12:".
    [GeneratedRegex(@"^(?:ERROR:\s*|WARNING:\s*)?\d+[:(](\d+)\)?(?:\(\d+\))?\s*:?")]
    private static partial Regex Position();

    [GeneratedRegex("""^\s*#include\s+"([^"]+)"\s*$""")]
    private static partial Regex Include();

    private void Append(string file, string? includedBy)
    {
        if (!included.Add(file))
            return;

        var path = Path.Combine(folder, file);
        if (!File.Exists(path))
            throw new GraphicsException(includedBy is null ? $"There is no shader {path}." : $"{includedBy}: there is no {path} to include.");

        var number = 0;
        foreach (var line in File.ReadLines(path))
        {
            number++;
            if (Include().Match(line) is { Success: true } include)
            {
                Append(include.Groups[1].Value, $"{file}:{number}");
                continue;
            }

            origins.Add((file, number));
            text.Append(line).Append('\n');
        }
    }

    private string ToFileAndLine(Match position)
    {
        var index = int.Parse(position.Groups[1].Value) - 1;
        return index >= 0 && index < origins.Count ? $"{origins[index].File}:{origins[index].Line}:" : position.Value;
    }
}
