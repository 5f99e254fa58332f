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
    private readonly List<string> files = [];
    private readonly StringBuilder text = new();

    private ShaderSource(string folder) => this.folder = folder;

    public string Text => text.ToString();

    /// <param name="name">A file in the folder, without its ending ".glsl".</param>
    public static ShaderSource Load(string folder, string name)
    {
        var source = new ShaderSource(folder);
        source.Append(name + ".glsl", includedBy: null);
        return source;
    }

    /// <summary>Replaces the numbers of the compiler's message by file and line.</summary>
    public string Explain(string compilerLog)
    {
        var lines = compilerLog.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return string.Join('\n', lines.Select(line => Position().Replace(line, ToFileAndLine, 1)));
    }

    // Drivers write "0:12(5): error", "0(12) : error" or "ERROR: 0:12:".
    [GeneratedRegex(@"^(?:ERROR:\s*|WARNING:\s*)?(\d+)[:(](\d+)\)?(?:\(\d+\))?\s*:?")]
    private static partial Regex Position();

    [GeneratedRegex("""^\s*#include\s+"([^"]+)"\s*$""")]
    private static partial Regex Include();

    private void Append(string file, string? includedBy)
    {
        if (files.Contains(file))
            return;

        var path = Path.Combine(folder, file);
        if (!File.Exists(path))
            throw new GraphicsException(includedBy is null ? $"There is no shader {path}." : $"{includedBy}: there is no {path} to include.");

        var number = files.Count;
        files.Add(file);
        text.Append("#line 1 ").Append(number).Append('\n');
        var lineNumber = 0;
        foreach (var line in File.ReadLines(path))
        {
            lineNumber++;
            if (Include().Match(line) is { Success: true } include)
            {
                Append(include.Groups[1].Value, $"{file}:{lineNumber}");
                text.Append("#line ").Append(lineNumber + 1).Append(' ').Append(number).Append('\n');
            }
            else
            {
                text.Append(line).Append('\n');
            }
        }
    }

    private string ToFileAndLine(Match position)
    {
        var number = int.Parse(position.Groups[1].Value);
        return number < files.Count ? $"{files[number]}:{position.Groups[2].Value}:" : position.Value;
    }
}
