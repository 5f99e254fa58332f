using System.Buffers;
using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Platform;
using Sdk;

namespace KorvaneSDK;

/// <summary>Keeps events in a file of the data folder, a JSON object a line. Nothing leaves the machine.</summary>
public sealed class LocalAnalytics : INativeAnalytics, IDisposable
{
    private const long LargestFile = 4_000_000;

    /// <summary>Letters of all keys and values of an event. A server could make it write far more.</summary>
    private const int LongestEvent = 50_000;

    private static readonly JsonWriterOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Application application;
    private readonly int session;
    private readonly Stopwatch playtime = Stopwatch.StartNew();
    private readonly Stream file;
    private readonly Lock gate = new();
    private readonly ArrayBufferWriter<byte> lines = new();
    private readonly Timer lateWrite;
    private QueueSettings queue = new(1, 0);
    private int waiting;
    private bool isFailing;

    public LocalAnalytics(Application application, Installation installation)
    {
        this.application = application;
        application.PauseChanged += CountPlaytime;
        session = installation.SessionCount;
        file = Open(Path.Combine(application.DataFolder, installation.IsSandbox ? "analytics-sandbox.jsonl" : "analytics.jsonl"));
        lateWrite = new Timer(_ => WriteWaiting());
    }

    public int SessionPlaytime => (int)playtime.Elapsed.TotalSeconds;

    public void Use(QueueSettings settings) => queue = settings;

    public void SetMetadata(IReadOnlyDictionary<string, string> metadata) => Track("metadata", metadata);

    public void Track(string name, IReadOnlyDictionary<string, string> parameters)
    {
        lock (gate)
        {
            AddLine(name, parameters);
            if (++waiting >= queue.Size)
                WriteWaiting();
            else if (waiting == 1)
                lateWrite.Change(TimeSpan.FromSeconds(queue.Seconds), Timeout.InfiniteTimeSpan);
        }
    }

    public void Dispose()
    {
        application.PauseChanged -= CountPlaytime;
        lateWrite.Dispose();
        WriteWaiting();
        file.Dispose();
    }

    private static Stream Open(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path) && new FileInfo(path).Length > LargestFile)
                File.Move(path, path + ".old", overwrite: true);

            // Without a buffer of its own: on a full disk that would fail once more when it is closed.
            return new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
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

    private void AddLine(string name, IReadOnlyDictionary<string, string> values)
    {
        using (var json = new Utf8JsonWriter(lines, Format))
        {
            json.WriteStartObject();
            json.WriteString("time", DateTime.UtcNow);
            json.WriteNumber("session", session);
            json.WriteNumber("playtime", SessionPlaytime);
            json.WriteString("name", name);
            json.WriteStartObject("data");
            var (left, isCut) = (LongestEvent, false);
            foreach (var (key, value) in values)
            {
                if (key.Length + value.Length > left)
                {
                    isCut = true;
                    continue;
                }

                json.WriteString(key, value);
                left -= key.Length + value.Length;
            }

            json.WriteEndObject();
            if (isCut)
                json.WriteBoolean("isCut", true);

            json.WriteEndObject();
        }

        lines.Write("\n"u8);
    }

    /// <summary>Also called by the timer, even when it has just been disposed of.</summary>
    private void WriteWaiting()
    {
        lock (gate)
        {
            if (waiting == 0)
                return;

            try
            {
                file.Write(lines.WrittenSpan);
                isFailing = false;
            }
            catch (IOException exception)
            {
                if (!isFailing)
                    Log.Warning("Events can't be written. They are lost until that works again.", exception);

                isFailing = true;
            }

            lines.ResetWrittenCount();
            waiting = 0;
        }
    }
}
