using Engine;
using Engine.Web;

namespace Sdk.Tests;

public sealed class MakerServerTests : IDisposable
{
    private readonly WebRequests web = new();

    public void Dispose() => web.Dispose();

    [Theory]
    [InlineData("https://maker.example", true)]
    [InlineData("http://maker.example", false)]
    [InlineData("maker.example", false)]
    [InlineData("", false)]
    public void A_server_elsewhere_is_only_asked_through_https(string address, bool isAsked) =>
        Assert.Equal(isAsked, new MakerServer(web, address).IsSet);

    [Fact]
    public async Task The_log_tells_nothing_of_an_address_but_the_host()
    {
        var lines = new List<string>();
        Log.Written += Keep;
        await new MakerServer(web, "http://user:secret@localhost:1/secret").Get("tags?player=secret", limitSeconds: 5);
        _ = new MakerServer(web, "http://user:secret@example.com/secret");
        Log.Written -= Keep;

        Assert.Equal(2, lines.Count);
        Assert.All(lines, static line => Assert.DoesNotContain("secret", line));

        void Keep(LogEntry entry) => lines.Add(entry.Message);
    }
}
