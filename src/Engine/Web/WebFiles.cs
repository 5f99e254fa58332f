using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;

namespace Engine.Web;

/// <summary>
/// Reads files of any size from web servers, in the thread that asks. It follows no server to another one, since nobody knows who answers there.
/// </summary>
public static class WebFiles
{
    private const int BytesAtOnce = 64 * 1024;

    private static readonly HttpClient Client = new(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>Whether nobody on the way can change what is said: by https, or on this machine.</summary>
    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <summary>Whether reading has failed on the way to the server, and not because of what it says.</summary>
    public static bool IsLostConnection(Exception exception) => exception switch
    {
        HttpRequestException failure => IsOnTheWay(failure.HttpRequestError),
        HttpIOException failure => IsOnTheWay(failure.HttpRequestError),
        _ => exception.InnerException is SocketException,
    };

    /// <param name="from">How many bytes at its beginning are left out.</param>
    /// <param name="take">Gets one piece after another, and may throw to hear no more.</param>
    public static void Read(Uri address, long from, Action<ReadOnlyMemory<byte>> take, CancellationToken cancellation)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        if (from > 0)
            request.Headers.Range = new RangeHeaderValue(from, null);

        using var response = Client.Send(request, HttpCompletionOption.ResponseHeadersRead, cancellation);
        if (!response.IsSuccessStatusCode)
            throw new HttpRequestException($"The server answers with {(int)response.StatusCode} ({response.StatusCode}).");

        // Some do without being asked. A place within a file would then be another one.
        if (response.Content.Headers.ContentEncoding.FirstOrDefault() is "gzip" or "deflate" or "br" or "zstd")
            throw new HttpRequestException("The server sends it compressed. It must send files as they are.");

        // Not every server can begin in the midst of a file.
        var known = response.StatusCode == HttpStatusCode.PartialContent ? 0 : from;
        using var body = response.Content.ReadAsStream(cancellation);
        var buffer = new byte[BytesAtOnce];
        while (Read(body, buffer, cancellation) is > 0 and var length)
        {
            var skipped = (int)Math.Min(known, length);
            known -= skipped;
            take(buffer.AsMemory(skipped, length - skipped));
        }
    }

    private static bool IsOnTheWay(HttpRequestError? error) => error is HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError
        or HttpRequestError.SecureConnectionError or HttpRequestError.ProxyTunnelError or HttpRequestError.ResponseEnded;

    // A call that only returns when there is something to read couldn't be cancelled.
    private static int Read(Stream body, byte[] buffer, CancellationToken cancellation) =>
        body.ReadAsync(buffer, cancellation).AsTask().GetAwaiter().GetResult();
}
