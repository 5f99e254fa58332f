using System.Collections.Concurrent;

namespace Tests;

/// <summary>Keeps what is logged about one thing while it lives. Other tests write to the same log.</summary>
internal sealed class LogLines : IDisposable
{
    private readonly string subject;
    private readonly ConcurrentQueue<string> lines = [];

    public LogLines(string subject)
    {
        this.subject = subject;
        Engine.Log.Written += Keep;
    }

    public IReadOnlyCollection<string> All => lines;

    public void Dispose() => Engine.Log.Written -= Keep;

    private void Keep(Engine.LogEntry entry)
    {
        if (entry.Message.Contains(subject, StringComparison.Ordinal))
            lines.Enqueue(entry.Message);
    }
}
