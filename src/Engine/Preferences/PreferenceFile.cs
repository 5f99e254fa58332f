using Engine.Platform;

namespace Engine.Preferences;

/// <summary>
/// The store on disk. A write goes to a second file that then takes the place of the first, so that there is a whole one
/// at any moment; the first stays as a copy, in case its successor gets damaged.
/// </summary>
internal sealed class PreferenceFile(string path, TimeProvider time)
{
    /// <summary>Virus scanners and backups hold a file for moments.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan PauseLength = TimeSpan.FromMilliseconds(50);

    private readonly string previous = path + ".previous";
    // A name of its own, so that a second store on the same file never moves a half-written one into place.
    private readonly string draft = $"{path}.{Guid.NewGuid():N}.new";
    private string? damaged;
    private long? failingSince;
    private volatile bool isBlocked;

    public PreferenceCondition Condition { get; private set; }

    /// <summary>What was read is not what lies on the disk.</summary>
    public bool IsOutdated { get; private set; }

    /// <summary>Writing has failed for longer than scanners and backups take. May be asked from any thread.</summary>
    public bool IsBlocked => isBlocked;

    public Dictionary<string, PreferenceValue> Read()
    {
        DeleteOldDrafts();
        if (!TryRead(path, Patience, out var bytes))
        {
            Condition = PreferenceCondition.Unreachable;
            Log.Error($"Preferences in '{path}' can't be opened. Nothing is saved this time, so that they stay as they are.");
            return ReadPrevious();
        }

        if (bytes is null)
            return Restore();

        var content = PreferenceText.Read(bytes);
        if (content.IsDamaged)
            Mend(content);

        return content.Entries;
    }

    /// <summary>False when the disk refuses; the game goes on and the caller tries again.</summary>
    public bool TryWrite(Dictionary<string, PreferenceValue> entries)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write))
            {
                PreferenceText.Write(stream, entries);
                stream.Flush(flushToDisk: true);
            }

            PutInPlace();
            (damaged, failingSince, isBlocked) = (null, null, false);
            return true;
        }
        catch (Exception exception)
        {
            // Whatever it is: on the timer's thread it would end the game.
            if (failingSince is null)
                Log.Error($"Preferences can't be written to '{path}'. Changes stay in memory until that works again.", exception);

            failingSince ??= time.GetTimestamp();
            isBlocked = time.GetElapsedTime(failingSince.Value) >= Patience;
            // On a full disk, half a file would take the last room from others.
            Folders.TryDelete(draft);
            return false;
        }
    }

    /// <summary>For the last write, after which nobody tries again.</summary>
    /// <param name="entries">All of them.</param>
    /// <param name="isPatient">Whoever holds the file gets some seconds from now on, however long that was so before.</param>
    public bool TryWriteAtLast(Dictionary<string, PreferenceValue> entries, bool isPatient)
    {
        for (var start = time.GetTimestamp(); !TryWrite(entries); Pause())
        {
            if (!isPatient || time.GetElapsedTime(start) >= Patience)
            {
                Log.Error($"The last changes of the preferences in '{path}' are lost.");
                return false;
            }
        }

        return true;
    }

    /// <summary>Makes the copy as new as the file, so that damage between two games costs nothing.</summary>
    public void RenewCopy()
    {
        if (damaged is not null || failingSince is not null || !File.Exists(path))
            return;

        try
        {
            File.Copy(path, draft, overwrite: true);
            File.Move(draft, previous, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The older copy will do.
            Folders.TryDelete(draft);
        }
    }

    /// <summary>False when the file is there but can't be opened; null bytes when it is not there.</summary>
    private bool TryRead(string path, TimeSpan patience, out byte[]? bytes)
    {
        bytes = null;
        for (var start = time.GetTimestamp(); ; Pause())
        {
            try
            {
                if (!Directory.Exists(path))
                    bytes = File.ReadAllBytes(path);

                return true;
            }
            catch (Exception exception) when (exception is FileNotFoundException or DirectoryNotFoundException)
            {
                return true;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                if (time.GetElapsedTime(start) >= patience)
                    return false;
            }
        }
    }

    private void Pause() => Task.Delay(PauseLength, time).Wait();

    private Dictionary<string, PreferenceValue> ReadPrevious() =>
        TryRead(previous, TimeSpan.Zero, out var bytes) && bytes is not null ? PreferenceText.Read(bytes).Entries : [];

    /// <summary>The file is gone, as it may be when a disk was repaired, or there never was one.</summary>
    private Dictionary<string, PreferenceValue> Restore()
    {
        var entries = ReadPrevious();
        if (entries.Count == 0)
            return entries;

        (Condition, IsOutdated) = (PreferenceCondition.Restored, true);
        Log.Error($"Preferences in '{path}' are gone. Those of the copy '{previous}' take their place.");
        return entries;
    }

    private void Mend(PreferenceContent content)
    {
        var read = content.Entries.Count;
        (Condition, IsOutdated) = (content.Mend(ReadPrevious()), true);
        damaged = $"{path}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        Log.Error(
            $"Preferences in '{path}' are damaged and will be kept as '{damaged}'. {read} values can be read, "
            + $"{content.Entries.Count - read} come from the copy before. Not readable: "
            + $"{(content.Lost.Count > 0 ? string.Join(", ", content.Lost) : "parts without a name")}.");
    }

    private void PutInPlace()
    {
        // Nobody can save into a folder. It may hold something, so it stays under another name.
        if (Directory.Exists(path))
            Directory.Move(path, $"{path}.folder-{DateTime.UtcNow:yyyyMMdd-HHmmss}");

        if (File.Exists(path))
        {
            try
            {
                File.Replace(draft, path, damaged ?? previous, ignoreMetadataErrors: true);
                return;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Only the copy may have failed, and it matters less than the file.
            }
        }

        File.Move(draft, path, overwrite: true);
    }

    /// <summary>Killed programs leave them behind. Young ones may belong to a store that is writing.</summary>
    private void DeleteOldDrafts()
    {
        try
        {
            var folder = new DirectoryInfo(Path.GetDirectoryName(Path.GetFullPath(path))!);
            foreach (var left in folder.EnumerateFiles(Path.GetFileName(path) + "*.new"))
            {
                if (left.Exists && left.LastWriteTimeUtc < DateTime.UtcNow.AddMinutes(-1))
                    left.Delete();
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // They only take up space.
        }
    }
}
