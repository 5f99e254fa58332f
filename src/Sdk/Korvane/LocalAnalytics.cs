using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Platform;
using Engine.Preferences;

namespace KorvaneSDK;

/// <summary>Keeps events in a file of the data folder, a JSON object a line. Nothing leaves the machine.</summary>
public sealed class LocalAnalytics : INativeAnalytics, IDisposable
{
    private const string FileName = "analytics.jsonl";
    private const string SessionCountKey = "Korvane_SessionCount";
    private const long LargestFile = 4_000_000;

    private static readonly JsonWriterOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Application application;
    private readonly Stopwatch playtime = Stopwatch.StartNew();
    private readonly Stream file;

    public LocalAnalytics(Application application, PreferenceStore preferences)
    {
        this.application = application;
        application.PauseChanged += CountPlaytime;
        SessionCount = preferences.GetInt(SessionCountKey) + 1;
        preferences.SetInt(SessionCountKey, SessionCount);
        file = Open(Path.Combine(application.DataFolder, FileName));
    }

    public int SessionCount { get; }

    public int SessionPlaytime => (int)playtime.Elapsed.TotalSeconds;

    public void SetMetadata(IReadOnlyDictionary<string, string> metadata) => Write("metadata", metadata);

    public void Track(string name, IReadOnlyDictionary<string, string> parameters) => Write(name, parameters);

    public void Dispose()
    {
        application.PauseChanged -= CountPlaytime;
        file.Dispose();
    }

    private static Stream Open(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path) && new FileInfo(path).Length > LargestFile)
                File.Move(path, path + ".old", overwrite: true);

            return new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Analytics can't be written to '{path}'. The game goes on without them.", exception);
            return Stream.Null;
        }
    }

    private void CountPlaytime(bool isPaused)
    {
        if (isPaused)
            playtime.Stop();
        else
            playtime.Start();
    }

    private void Write(string name, IReadOnlyDictionary<string, string> values)
    {
        try
        {
            WriteLine(name, values);
            file.Flush();
        }
        catch (IOException exception)
        {
            Log.Warning($"The event '{name}' can't be written.", exception);
        }
    }

    private void WriteLine(string name, IReadOnlyDictionary<string, string> values)
    {
        using (var json = new Utf8JsonWriter(file, Format))
        {
            json.WriteStartObject();
            json.WriteString("time", DateTime.UtcNow);
            json.WriteNumber("session", SessionCount);
            json.WriteNumber("playtime", SessionPlaytime);
            json.WriteString("name", name);
            json.WriteStartObject("data");
            foreach (var (key, value) in values)
                json.WriteString(key, value);

            json.WriteEndObject();
            json.WriteEndObject();
        }

        file.Write("\n"u8);
    }
}
