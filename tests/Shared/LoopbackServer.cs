using System.Collections.Concurrent;
using System.Net;
using System.Text;

namespace Tests;

/// <summary>How a server treats whoever asks.</summary>
public enum ServerMood
{
    Sound,
    Failing,
    Missing,
    Empty,

    /// <summary>The page of a network that wants to be logged in to first.</summary>
    Page,

    /// <summary>Half of the answer, and then nobody is there any more.</summary>
    CutOff,

    /// <summary>More than any answer may have.</summary>
    Huge,

    /// <summary>It sends everybody to a place where nobody answers.</summary>
    Redirecting,

    /// <summary>Later than the game waits for the time, but sooner than it gives up on remote values.</summary>
    Slow,
    Silent,
}

/// <summary>A small server on this machine. Paths without an answer are never answered.</summary>
public sealed class LoopbackServer : IDisposable
{
    private const double SlowSeconds = 3.3;
    private const int HugeLetters = 1_100_000;

    private readonly HttpListener listener;

    public LoopbackServer()
    {
        listener = Loopback.Listen(out var address);
        Address = address;
        _ = Serve();
    }

    public string Address { get; }

    public ServerMood Mood { get; set; }

    /// <summary>By path, such as "/general/time". An answer of null is an error of the server.</summary>
    public Dictionary<string, string?> Answers { get; init; } = [];

    /// <summary>Looks at a request, and says with which status it is refused. Null takes it.</summary>
    public Func<string, int?> Refuse { get; set; } = static _ => null;

    /// <summary>Nothing is answered before this ends.</summary>
    public Task Pause { get; init; } = Task.CompletedTask;

    /// <summary>Path and body of each, in the order in which they came.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
            _ = Answer(await listener.GetContextAsync());
    }

    private async Task Answer(HttpListenerContext call)
    {
        var path = call.Request.Url!.AbsolutePath;
        using var reader = new StreamReader(call.Request.InputStream);
        var request = $"{path} {await reader.ReadToEndAsync()}";
        Requests.Enqueue(request);
        if (Mood == ServerMood.Silent || !Answers.TryGetValue(path, out var answer))
            return;

        await Pause;
        if (Mood == ServerMood.Slow)
            await Task.Delay(TimeSpan.FromSeconds(SlowSeconds));

        var response = call.Response;
        response.StatusCode = Mood switch
        {
            ServerMood.Missing => 404,
            ServerMood.Redirecting => 307,
            ServerMood.Failing => 500,
            _ => Refuse(request) ?? (answer is null ? 500 : 200),
        };
        response.RedirectLocation = Mood == ServerMood.Redirecting ? "http://localhost:9/" : null;
        var body = Encoding.UTF8.GetBytes(Mood switch
        {
            ServerMood.Empty or ServerMood.Redirecting => "",
            ServerMood.Page => "<html><body>Welcome! Please log in.</body></html>",
            ServerMood.Huge => new string(' ', HugeLetters) + answer,
            _ => answer ?? "",
        });
        response.ContentLength64 = body.Length;
        var sent = Mood == ServerMood.CutOff ? body.Length / 2 : body.Length;
        await response.OutputStream.WriteAsync(body.AsMemory(0, sent));
        if (sent < body.Length)
            response.Abort();
        else
            response.Close();
    }
}
