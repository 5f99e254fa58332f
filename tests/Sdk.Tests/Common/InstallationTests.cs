using Engine.Platform;

namespace Sdk.Tests;

public sealed class InstallationTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void An_installation_knows_itself_again()
    {
        var first = Start();
        first.Dispose();

        using var second = Start();

        Assert.Equal((first.Id, first.SessionCount + 1), (second.Id, second.SessionCount));
    }

    [Fact]
    public void A_player_without_a_readable_id_gets_a_new_one()
    {
        folder.Write("installation.json", """{ "InstallationId": 5 }""");

        using var installation = Start();

        Assert.Equal(32, installation.Id.Length);
    }

    [Theory]
    [InlineData("2147483647")]
    [InlineData("-3")]
    public void After_a_damaged_count_no_session_has_the_number_of_an_earlier_one(string count)
    {
        folder.Write("installation.json", $$"""{ "InstallationId": "me", "SessionCount": {{count}} }""");

        using (var first = Start())
            Assert.Equal(100_001, first.SessionCount);

        using var second = Start();
        Assert.Equal(100_002, second.SessionCount);
    }

    private Installation Start() =>
        new(new Application { Name = "Test", Version = "1", DataFolder = folder, ContentFolder = folder }, new SystemInfo());
}
