namespace Engine.Platform.Unattended;

/// <summary>The files that the command line asks for. What is wrong with their places is told before the run, not after it.</summary>
internal static class OutputFiles
{
    public static void Check(HostOptions options)
    {
        var wanted = new Dictionary<string, string>();
        foreach (var (option, file) in List(options))
        {
            if (file is null)
                continue;

            var path = Path.GetFullPath(file);
            if (!wanted.TryAdd(path, option))
                throw new UsageException($"{wanted[path]} and {option} need a file each, not both '{file}'.");

            if (option != "--input" && FindObstacle(path) is { } obstacle)
                throw new UsageException($"{option} can't write '{file}': {obstacle}");
        }
    }

    private static IEnumerable<(string Option, string? File)> List(HostOptions options) =>
    [
        ("--input", options.InputFile), ("--stats", options.StatsFile), ("--record-states", options.StatesFile),
        ("--record-sound", options.SoundFile), .. options.Shots.Select(static shot => ("--shot", (string?)shot.File)),
    ];

    /// <summary>Leaves everything as it is, but for folders that the file needs. Null when it can be written.</summary>
    private static string? FindObstacle(string path)
    {
        if (Directory.Exists(path))
            return "It is a folder.";

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path) ?? path);
            var isNew = !File.Exists(path);
            try
            {
                TryWriting(path);
            }
            finally
            {
                if (isNew)
                    File.Delete(path);
            }

            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return exception.Message;
        }
    }

    /// <summary>A full disk still has room for an empty file.</summary>
    private static void TryWriting(string path)
    {
        using var file = File.Open(path, FileMode.OpenOrCreate, FileAccess.Write);
        if (!file.CanSeek)
            return;

        var length = file.Length;
        file.Position = length;
        file.WriteByte(0);
        file.Flush();
        // What is no file on a disk may have taken it and be none the longer.
        if (file.Length > length)
            file.SetLength(length);
    }
}
