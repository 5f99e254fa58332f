using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Game.World.Grass;

namespace Game.Debug.Tools.Painting;

/// <summary>What a brush did from a press of the mouse to its release.</summary>
internal sealed record Stroke(string Level, string Plant, bool IsErasing)
{
    public List<PlantedRun> Cells { get; } = [];
}

/// <summary>Enters painted plants into the text of a level. All else there stays as somebody has written it, to the last space.</summary>
internal sealed partial class PaintedText
{
    /// <summary>A character for each byte, so that places are the same in both.</summary>
    private static readonly Encoding Bytes = Encoding.Latin1;

    private readonly string text;
    private readonly string lineEnd;

    /// <summary>Those that were painted.</summary>
    private readonly List<PaintedPatch> patches = [];

    /// <summary>Behind the bracket that opens the list of plants; 0 where there is none.</summary>
    private int plants;
    private int firstPlant;

    /// <summary>The last field of the level, and where the one before it ends.</summary>
    private int lastField;
    private int lastValue;

    private PaintedText(byte[] file)
    {
        text = Bytes.GetString(file);
        lineEnd = text.Contains("\r\n", StringComparison.Ordinal) ? "\r\n" : "\n";
        Read(file);
    }

    /// <param name="file">A level without slips.</param>
    public static byte[] Enter(byte[] file, Stroke stroke) => Bytes.GetBytes(new PaintedText(file).Enter(stroke));

    private string Enter(Stroke stroke)
    {
        var painted = patches.FindAll(patch => patch.Plant == stroke.Plant);
        if (!stroke.IsErasing && painted.Count == 0)
            return Add(stroke);

        // From the last on, or places would no longer be right.
        return painted.Take(stroke.IsErasing ? painted.Count : 1).Reverse().Aggregate(text, (all, patch) =>
            all[..patch.From] + Change(all[patch.From..patch.To], stroke, IndentAt(patch.From)) + all[patch.To..]);
    }

    private void Read(byte[] file)
    {
        // Some editors begin a file with a mark that is no JSON.
        var mark = file.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0;
        var options = new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var reader = new Utf8JsonReader(file.AsSpan(mark), options);
        reader.Read();
        var end = reader.BytesConsumed;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            (lastValue, lastField) = (mark + (int)end, mark + (int)reader.TokenStartIndex);
            var isPlants = reader.ValueTextEquals("plants");
            reader.Read();
            if (isPlants)
                ReadPlants(ref reader, mark);
            else
                reader.Skip();

            end = reader.BytesConsumed;
        }
    }

    private void ReadPlants(ref Utf8JsonReader reader, int mark)
    {
        plants = mark + (int)reader.BytesConsumed;
        while (reader.Read() && reader.TokenType == JsonTokenType.StartObject)
        {
            firstPlant = firstPlant > 0 ? firstPlant : mark + (int)reader.TokenStartIndex;
            ReadPatch(ref reader, mark);
        }
    }

    private void ReadPatch(ref Utf8JsonReader reader, int mark)
    {
        var (plant, from, to) = ("", 0, 0);
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var (isPlant, isPainted) = (reader.ValueTextEquals("plant"), reader.ValueTextEquals("painted"));
            reader.Read();
            if (isPlant)
                plant = reader.GetString();

            if (isPainted)
                from = mark + (int)reader.BytesConsumed;

            reader.Skip();
            if (isPainted)
                to = mark + (int)reader.TokenStartIndex;
        }

        if (plant is not null && from > 0 && to >= from)
            patches.Add(new PaintedPatch(plant, from, to));
    }

    /// <summary>Changes the rows that the stroke has touched.</summary>
    /// <param name="list">What stands between the brackets.</param>
    /// <param name="indent">Of the line with the first one.</param>
    private string Change(string list, Stroke stroke, string indent)
    {
        var (rows, between) = (new List<(string Before, string Text)>(), "");
        foreach (var part in Parts().Matches(list).Select(static match => match.Value))
        {
            if (part[0] == '"')
            {
                rows.Add((between, part[1..^1]));
                between = "";
            }
            else if (part != ",")
                between += part;
        }

        var cells = new PlantedCells(rows.Select(static row => row.Text));
        foreach (var run in stroke.Cells)
            cells.Set(run, !stroke.IsErasing);

        var lines = cells.Lines.ToDictionary(NumberOf);
        // What somebody has noted beside rows that are gone stays at the end.
        var notes = rows.Where(row => !lines.ContainsKey(NumberOf(row.Text)) && row.Before.Contains('/')).Select(static row => row.Before.TrimEnd());
        var known = rows.DistinctBy(static row => NumberOf(row.Text)).ToDictionary(static row => NumberOf(row.Text), static row => row.Before);
        var all = lines.Select(line => $"{known.GetValueOrDefault(line.Key, $"{lineEnd}{indent}  ")}\"{line.Value}\"");
        return string.Join(',', all) + string.Concat(notes) + (between.Contains('\n') ? between : between.TrimEnd() + lineEnd + indent);
    }

    /// <summary>A new patch before all others, since none of their lines then needs another comma.</summary>
    private string Add(Stroke stroke)
    {
        if (plants == 0)
        {
            var outer = IndentAt(lastField);
            return text.Insert(EndOfLine(lastValue, lastField), $"{lineEnd}{outer}\"plants\": [{Patch(outer + "  ")}{lineEnd}{outer}],");
        }

        return firstPlant == 0
            ? text.Insert(plants, Patch(IndentAt(plants) + "  ") + lineEnd + IndentAt(plants))
            : text.Insert(EndOfLine(plants, firstPlant), Patch(IndentAt(firstPlant)) + ",");

        string Patch(string indent) =>
            $"{lineEnd}{indent}{{ \"plant\": {JsonSerializer.Serialize(stroke.Plant)}, \"painted\": [{Change("", stroke, indent)}] }}";
    }

    /// <summary>Where a line ends, so that notes below it stay with what follows; at the next thing, if that is on the same line.</summary>
    private int EndOfLine(int place, int next) =>
        text.IndexOf(lineEnd, place, next - place, StringComparison.Ordinal) is >= 0 and var end ? end : next;

    /// <summary>The spaces with which the line of a place begins.</summary>
    private string IndentAt(int place)
    {
        var start = place == 0 ? 0 : text.LastIndexOf('\n', place - 1) + 1;
        return text[start..(start + text.AsSpan(start).IndexOfAnyExcept(' ', '\t'))];
    }

    private static int NumberOf(string line) => PlantedCells.Read(line)![0].Row;

    /// <summary>Notes, rows, commas, and what is between them.</summary>
    [GeneratedRegex("""//[^\n]*|/\*.*?\*/|"[^"]*"|\s+|.""", RegexOptions.Singleline)]
    private static partial Regex Parts();

    /// <param name="From">Where the list of its rows begins, behind the bracket.</param>
    private sealed record PaintedPatch(string Plant, int From, int To);
}
