using System.Net;
using System.Net.Sockets;

namespace Sdk.Tests;

/// <summary>A small server on this machine. Paths without an answer are never answered.</summary>
public sealed class LoopbackServer : IDisposable
{
    private readonly HttpListener listener = new();

    public LoopbackServer()
    {
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Address = $"http://localhost:{((IPEndPoint)free.LocalEndpoint).Port}/";
        }

        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Serve();
    }

    public string Address { get; }

    /// <summary>By path, such as "/general/time". An answer of null is an error of the server.</summary>
    public Dictionary<string, string?> Answers { get; } = [];

    /// <summary>Nothing is answered before this ends.</summary>
    public Task Pause { get; init; } = Task.CompletedTask;

    public List<string> Requests { get; } = [];

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            var call = await listener.GetContextAsync();
            using var reader = new StreamReader(call.Request.InputStream);
            Requests.Add($"{call.Request.Url!.AbsolutePath} {await reader.ReadToEndAsync()}");
            if (!Answers.TryGetValue(call.Request.Url.AbsolutePath, out var answer))
                continue;

            await Pause;
            call.Response.StatusCode = answer is null ? 500 : 200;
            using var writer = new StreamWriter(call.Response.OutputStream);
            await writer.WriteAsync(answer);
        }
    }
}
