/*
 * Starts the game for a single frame on each level file found in the packs and gathers the errors
 * and warnings that it prints. Run writes a temporary data folder whose services.json points at
 * the packs, then passes the level numbers to Play, which builds the command line, reads the
 * output and checks the exit code. The games run one after another on that same folder, so a later
 * one finds what an earlier one left there.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Game.AssetLoading;

/// <summary>Lets the game take packs as a new player's would, and begin on each level that they bring.</summary>
internal static partial class PackTrial
{
    /// <summary>What the game says of them. Errors are slips; warnings tell what it does without.</summary>
    public static IReadOnlyList<string> Run(string folder, PackCatalogue catalogue)
    {
        var data = Directory.CreateTempSubdirectory("packs");
        // The list is filled in here, before the folder goes. A lazy query returned instead would
        // start the game after its data was deleted.
        try
        {
            // The names of these properties become the keys in the JSON.
            var services = new { contentPacks = Path.GetFullPath(folder), contentPacksAtStart = catalogue.Packs.Keys };
            File.WriteAllText(Path.Combine(data.FullName, "services.json"), JsonSerializer.Serialize(services));
            // Without a new level, the first one shows whether the rest can be used.
            return [.. FindLevels(catalogue).DefaultIfEmpty("1").SelectMany(level => Play(data.FullName, level)).Distinct()];
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    public static bool IsSlip(string line) => line.StartsWith("[Error]", StringComparison.Ordinal);

    /// <summary>
    /// Sorts by number, so 2 comes before 10, but hands on the digits as written: 007 stays 007.
    /// </summary>
    private static IEnumerable<string> FindLevels(PackCatalogue catalogue) =>
        from file in catalogue.AllFiles
        let level = LevelSettings().Match(file.Name)
        where level.Success
        orderby int.Parse(level.Groups[1].Value, CultureInfo.InvariantCulture)
        select level.Groups[1].Value;

    private static string[] Play(string data, string level)
    {
        var root = FindRoot();
        string[] game = OperatingSystem.IsWindows()
            ? ["dotnet", "run", "--project", Path.Combine(root, "src", "Game"), "--configuration", "Release", "--"]
            : [Path.Combine(root, "play")];
        var start = new ProcessStartInfo(game[0]) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (var argument in (string[])[.. game[1..], "--data", data, "--level", level, "--frames", "1", "--fixed-frame", "--size", "270x480"])
            start.ArgumentList.Add(argument);

        using var process = Process.Start(start)!;
        // Both pipes are drained at once. Read one after the other, a full error pipe would block
        // the game while this waits for its output to end.
        var errors = process.StandardError.ReadToEndAsync();
        string[] lines = [.. $"{process.StandardOutput.ReadToEnd()}\n{errors.Result}".Split('\n', StringSplitOptions.TrimEntries)];
        process.WaitForExit();
        string[] told = [.. lines.Where(static line => IsSlip(line) || line.StartsWith("[Warning]", StringComparison.Ordinal))];
        // A game that fails without an error line would pass for a success, so it gets one here,
        // with all its output behind it.
        return process.ExitCode == 0 || told.Any(IsSlip) ? told : [.. told, $"[Error] The game can't begin on level {level}.", .. lines];
    }

    private static string FindRoot()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(at.FullName, "play")))
            at = at.Parent ?? throw new FileNotFoundException("There is no game above this program.");

        return at.FullName;
    }

    /// <summary>
    /// Six digits at most keep the number within an int.
    /// </summary>
    [GeneratedRegex(@"^settings/Levels/Level_(\d{1,6})\.json\z")]
    private static partial Regex LevelSettings();
}
