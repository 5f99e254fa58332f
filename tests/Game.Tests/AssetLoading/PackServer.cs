using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Game.Tests.AssetLoading;

/// <summary>What a server says, whether or not it is true.</summary>
/// <param name="Length">That it promises; null when it is that of the body.</param>
internal sealed record Reply(byte[] Body, string Status = "200 OK", string? Length = null, string Headers = "")
{
    /// <summary>Then it says no more, but stays on the line.</summary>
    public bool IsSilentThen { get; init; }
}

/// <summary>A web server that knows files and nothing else, or anything that takes its place.</summary>
internal sealed class PackServer : IDisposable
{
    private readonly string folder;
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource end = new();

    // Proxies, as companies have them, know nothing of this machine.
    static PackServer() => HttpClient.DefaultProxy = new WebProxy();

    public PackServer(string folder)
    {
        this.folder = folder;
        listener.Start();
        Address = $"http://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        _ = Serve();
    }

    public string Address { get; }

    /// <summary>Gets the path, such as "Far/levels/Level_9.json", and what the file holds. Null answers as it should.</summary>
    public Func<string, byte[], Reply?> Lie { get; set; } = static (_, _) => null;

    public bool KnowsRanges { get; set; } = true;

    /// <summary>Each path, with the byte from which on it was wanted if that wasn't the first: "Far/a.json 100-".</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }

    private async Task Serve()
    {
        while (true)
            _ = Answer(await listener.AcceptTcpClientAsync(end.Token));
    }

    private async Task Answer(TcpClient client)
    {
        using var line = client;
        var stream = line.GetStream();
        using var reader = new StreamReader(stream);
        var path = Uri.UnescapeDataString((await reader.ReadLineAsync())!.Split(' ')[1][1..]);
        var from = 0;
        while (await reader.ReadLineAsync() is { Length: > 0 } header)
        {
            if (header.StartsWith("Range: bytes=", StringComparison.Ordinal))
                from = int.Parse(header.AsSpan("Range: bytes=".Length).Trim('-'), CultureInfo.InvariantCulture);
        }

        Requests.Enqueue(from > 0 ? $"{path} {from}-" : path);
        var file = Path.Combine(folder, path);
        var body = File.Exists(file) ? await File.ReadAllBytesAsync(file) : [];
        var reply = Lie(path, body) ?? Serve(file, body, from);
        var head = $"HTTP/1.1 {reply.Status}\r\nContent-Length: {reply.Length ?? $"{reply.Body.Length}"}\r\nConnection: close\r\n{reply.Headers}\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head));
        await stream.WriteAsync(reply.Body);
        if (reply.IsSilentThen)
            await Task.Delay(Timeout.Infinite, end.Token);
    }

    private Reply Serve(string file, byte[] body, int from)
    {
        if (!File.Exists(file))
            return new Reply([], "404 Not Found");

        return from > 0 && KnowsRanges
            ? new Reply(body[from..], "206 Partial Content", Headers: $"Content-Range: bytes {from}-{body.Length - 1}/{body.Length}\r\n")
            : new Reply(body);
    }
}
