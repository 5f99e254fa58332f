using System.Net.Http.Headers;
using System.Text;

namespace Engine.Web;

/// <summary>How a request ended. Status 0 means that no server answered; the error then says why.</summary>
public sealed record WebAnswer(int Status, string Body, string? Error)
{
    public bool IsSuccess => Status is >= 200 and < 300;
}

/// <summary>
/// Asks servers without holding up the game. Awaited on the main thread, the answer arrives there. A request that fails or
/// runs out of time, or whose answer is absurdly large, is an answer too; only what the caller or the end of the game cancels throws.
/// </summary>
public sealed class WebRequests : IDisposable
{
    /// <summary>In bytes. Whoever asks here expects some values, not files.</summary>
    private const int LargestAnswer = 1_000_000;

    // Without cookies, by which servers could tell who asks.
    private readonly HttpClient client = new(new SocketsHttpHandler { UseCookies = false })
    {
        Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = LargestAnswer,
    };

    public Task<WebAnswer> Get(string address, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => new HttpRequestMessage(HttpMethod.Get, address), limitSeconds, cancellation);

    /// <summary>For those who only want to know whether somebody answers: the body is never read and stays empty.</summary>
    public Task<WebAnswer> GetStatus(string address, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => new HttpRequestMessage(HttpMethod.Get, address), limitSeconds, cancellation, HttpCompletionOption.ResponseHeadersRead);

    public Task<WebAnswer> PostJson(string address, string json, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => Post(address, new StringContent(json, Encoding.UTF8, new MediaTypeHeaderValue("application/json"))), limitSeconds, cancellation);

    public Task<WebAnswer> PostForm(
        string address, IEnumerable<KeyValuePair<string, string>> fields, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => Post(address, new FormUrlEncodedContent(fields)), limitSeconds, cancellation);

    public void Dispose() => client.Dispose();

    private static HttpRequestMessage Post(string address, HttpContent content) => new(HttpMethod.Post, address) { Content = content };

    // The first request of a program loads much code; a worker thread does that too.
    private Task<WebAnswer> Send(
        Func<HttpRequestMessage> make, double? limitSeconds, CancellationToken cancellation,
        HttpCompletionOption reads = HttpCompletionOption.ResponseContentRead) =>
        Task.Run(() => SendNow(make, limitSeconds, cancellation, reads), cancellation);

    private async Task<WebAnswer> SendNow(
        Func<HttpRequestMessage> make, double? limitSeconds, CancellationToken cancellation, HttpCompletionOption reads)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        if (limitSeconds is { } seconds)
            limit.CancelAfter(TimeSpan.FromSeconds(seconds));

        try
        {
            using var request = make();
            using var response = await client.SendAsync(request, reads, limit.Token);
            var body = reads == HttpCompletionOption.ResponseContentRead ? await response.Content.ReadAsStringAsync(limit.Token) : "";
            return new WebAnswer((int)response.StatusCode, body, response.IsSuccessStatusCode ? null : response.ReasonPhrase);
        }
        catch (OperationCanceledException) when (limit.IsCancellationRequested && !cancellation.IsCancellationRequested)
        {
            return new WebAnswer(0, "", $"No answer within {limitSeconds} s.");
        }
        catch (ObjectDisposedException exception)
        {
            throw new OperationCanceledException("The game has ended.", exception);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            return new WebAnswer(0, "", exception.Message);
        }
    }
}
