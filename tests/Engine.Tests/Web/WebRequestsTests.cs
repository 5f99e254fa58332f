/*
 * Runs WebRequests against a real HttpListener on this machine. xUnit makes a new instance of the
 * class for each test, so each has its own server, client and address. The constructor starts
 * Serve, a loop that takes one call after another and chooses its behaviour by path: silence,
 * status 503, an unknown charset, an endless body, or an echo of what came in. The tests then
 * check which ends come back as an answer with a status or an error, and which are thrown as a
 * cancellation.
 */
using System.Net;
using Engine.Web;

namespace Engine.Tests.Web;

public sealed class WebRequestsTests : IDisposable
{
    private readonly HttpListener server;
    private readonly WebRequests web = new();
    private readonly string address;

    public WebRequestsTests()
    {
        server = Loopback.Listen(out address);
        // The task is dropped on purpose: the loop runs beside the test until the listener stops.
        _ = Serve();
    }

    public void Dispose()
    {
        // One test has already disposed the client by itself, so a second Dispose has to be
        // harmless.
        web.Dispose();
        server.Close();
    }

    [Fact]
    public async Task What_is_posted_reaches_the_server_without_its_cookies_and_its_answer_comes_back()
    {
        var answer = await web.PostJson(address + "echo", "{\"größe\":1}", limitSeconds: 20);
        var form = await web.PostForm(address + "echo", [new("fps", "60"), new("device", "a&b")], limitSeconds: 20);

        Assert.Equal((200, true, "application/json {\"größe\":1}"), (answer.Status, answer.IsSuccess, answer.Body));
        Assert.Equal("application/x-www-form-urlencoded fps=60&device=a%26b", form.Body);
    }

    [Fact]
    public async Task Every_end_but_the_callers_own_is_an_answer()
    {
        Assert.Equal(503, (await web.Get(address + "busy")).Status);
        // The server never replies here, so the client's own limit ends the call. That gives
        // status 0 and no exception, unlike the caller's cancellation below.
        Assert.Equal(0, (await web.Get(address + "silent", limitSeconds: 0.2)).Status);

        using var abort = new CancellationTokenSource();
        var aborted = web.Get(address + "silent", cancellation: abort.Token);
        abort.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => aborted);

        // This has to come last, as the calls above need a server that listens.
        server.Stop();
        Assert.NotNull((await web.Get(address)).Error);
    }

    [Fact]
    public async Task A_game_that_ends_blames_no_server_for_what_it_still_waits_for()
    {
        var waiting = web.Get(address + "silent", limitSeconds: 20);
        // Gives the request time to reach the server, so that Dispose meets a call that is really
        // waiting.
        await Task.Delay(200);

        web.Dispose();

        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => waiting);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => web.Get(address));
    }

    [Fact]
    public async Task A_wrong_address_or_an_answer_in_no_known_script_is_a_failure_and_no_crash()
    {
        Assert.NotNull((await web.Get("no address")).Error);
        Assert.NotNull((await web.Get("ftp://localhost/")).Error);
        Assert.NotNull((await web.Get(address + "babel", limitSeconds: 20)).Error);
    }

    [Fact]
    public async Task An_endless_answer_is_a_failure_but_shows_that_somebody_answers()
    {
        var answer = await web.Get(address + "endless", limitSeconds: 20);

        Assert.Equal((0, ""), (answer.Status, answer.Body));
        Assert.Contains("1000000", answer.Error);
        // The same path gives status 200 here, because its headers arrive although its body never
        // ends.
        Assert.Equal(200, (await web.GetStatus(address + "endless", limitSeconds: 20)).Status);
    }

    private async Task Serve()
    {
        while (server.IsListening)
        {
            var call = await server.GetContextAsync();
            // The response is left open, so the client hears nothing until it gives up.
            if (call.Request.Url!.AbsolutePath == "/silent")
                continue;

            call.Response.StatusCode = call.Request.Url.AbsolutePath == "/busy" ? 503 : 200;
            if (call.Request.Url.AbsolutePath == "/babel")
                call.Response.ContentType = "text/plain; charset=babel";

            if (call.Request.Url.AbsolutePath == "/endless")
            {
                // Not awaited, since it ends only when the client leaves. Awaiting it would keep
                // the loop from accepting the next call.
                _ = WriteEndlessly(call.Response);
                continue;
            }

            // A client that kept cookies would send this one with its second call, and the echo
            // would then show it right behind the content type.
            call.Response.AddHeader("Set-Cookie", "player=17");
            using var reader = new StreamReader(call.Request.InputStream);
            // Disposing the writer at the end of the round flushes the echo and closes the output,
            // which completes the response.
            using var writer = new StreamWriter(call.Response.OutputStream);
            await writer.WriteAsync($"{call.Request.ContentType}{call.Request.Headers["Cookie"]} {await reader.ReadToEndAsync()}");
        }
    }

    private static async Task WriteEndlessly(HttpListenerResponse response)
    {
        // Chunks need no length in advance, which an endless body could not give.
        response.SendChunked = true;
        try
        {
            while (true)
                await response.OutputStream.WriteAsync(new byte[100_000]);
        }
        catch (Exception exception) when (exception is HttpListenerException or IOException or ObjectDisposedException)
        {
            // The client has had enough.
        }
    }
}
