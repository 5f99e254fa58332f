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
/// runs out of time is an answer too; only the caller's own cancellation throws.
/// </summary>
public sealed class WebRequests : IDisposable
{
    private readonly HttpClient client = new() { Timeout = Timeout.InfiniteTimeSpan };

    public Task<WebAnswer> Get(string address, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => new HttpRequestMessage(HttpMethod.Get, address), limitSeconds, cancellation);

    public Task<WebAnswer> PostJson(string address, string json, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => Post(address, new StringContent(json, Encoding.UTF8, new MediaTypeHeaderValue("application/json"))), limitSeconds, cancellation);

    public Task<WebAnswer> PostForm(
        string address, IEnumerable<KeyValuePair<string, string>> fields, double? limitSeconds = null, CancellationToken cancellation = default) =>
        Send(() => Post(address, new FormUrlEncodedContent(fields)), limitSeconds, cancellation);

    public void Dispose() => client.Dispose();

    private static HttpRequestMessage Post(string address, HttpContent content) => new(HttpMethod.Post, address) { Content = content };

    // The first request of a program loads much code; a worker thread does that too.
    private Task<WebAnswer> Send(Func<HttpRequestMessage> make, double? limitSeconds, CancellationToken cancellation) =>
        Task.Run(() => SendNow(make, limitSeconds, cancellation), cancellation);

    private async Task<WebAnswer> SendNow(Func<HttpRequestMessage> make, double? limitSeconds, CancellationToken cancellation)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        if (limitSeconds is { } seconds)
            limit.CancelAfter(TimeSpan.FromSeconds(seconds));

        try
        {
            using var request = make();
            using var response = await client.SendAsync(request, limit.Token);
            var body = await response.Content.ReadAsStringAsync(limit.Token);
            return new WebAnswer((int)response.StatusCode, body, response.IsSuccessStatusCode ? null : response.ReasonPhrase);
        }
        catch (OperationCanceledException) when (!cancellation.IsCancellationRequested)
        {
            return new WebAnswer(0, "", $"No answer within {limitSeconds} s.");
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            return new WebAnswer(0, "", exception.Message);
        }
    }
}
