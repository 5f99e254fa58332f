using System.Collections.Concurrent;
using Engine.Web;

namespace Sdk;

/// <summary>One of the maker's servers. Installations that name none go without it.</summary>
public sealed class MakerServer
{
    private readonly WebRequests web;
    private readonly string root = "";

    /// <summary>All that the log says of the address: the rest may hold a password or a key, and whom a question is about.</summary>
    private readonly string? host;

    /// <summary>Paths that didn't help when they were last asked. Some are asked for as long as the game runs, but the log tells it once.</summary>
    private readonly ConcurrentDictionary<string, WebAnswer> failing = [];

    /// <param name="address">Only https, since nothing that a server says is signed; on this machine http will do.</param>
    public MakerServer(WebRequests web, string address)
    {
        this.web = web;
        host = Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Authority : null;
        if (uri is not null && WebFiles.IsSafe(uri))
            root = address.TrimEnd('/');
        else if (address.Length > 0)
            Log.Error($"The server '{host}' is not asked: its address must begin with https.");
    }

    /// <summary>Ask this before asking the server.</summary>
    public bool IsSet => root.Length > 0;

    public Task<WebAnswer> Get(string path, double limitSeconds) => Ask(path, address => web.Get(address, limitSeconds));

    public Task<WebAnswer> Post(string path, string json, double limitSeconds) => Ask(path, address => web.PostJson(address, json, limitSeconds));

    public Task<WebAnswer> PostForm(IEnumerable<KeyValuePair<string, string>> fields, double limitSeconds) =>
        Ask("", address => web.PostForm(address, fields, limitSeconds));

    private async Task<WebAnswer> Ask(string path, Func<string, Task<WebAnswer>> ask)
    {
        var answer = await ask(path.Length > 0 ? $"{root}/{path}" : root);
        if (answer.IsSuccess)
            failing.TryRemove(path, out _);
        else if (failing.TryAdd(path, answer))
            Log.Warning($"'{host}/{path.Split('?')[0]}' does not help: {answer.Error}");

        return answer;
    }
}
