using Engine.Content;
using Game.AssetLoading;
using MirelleAPI.Scripts.Utils;

namespace Game.Tests.AssetLoading;

public sealed class ContentPacksTests : IDisposable
{
    private readonly TestFolder folder = new();

    public ContentPacksTests()
    {
        folder.Write("content/sounds/Wind.ogg", "shipped");
        folder.Write("source/Desert/sounds/Wind.ogg", "not ours");
        folder.Write("source/Desert/sounds/Sand.ogg", "dunes");
        folder.Write("secret/key.ogg", "42");
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task A_fetched_pack_is_found_now_and_at_the_next_start_and_replaces_nothing()
    {
        var (packs, index) = Start();
        Assert.Null(index.Find("sounds/Sand.ogg"));
        Assert.Equal(13, await packs.GetPendingBytesAsync("Desert", default));

        await packs.FetchAsync("Desert", null, default);

        Assert.Equal(0, await packs.GetPendingBytesAsync("Desert", default));
        foreach (var each in new[] { index, Start().Index })
        {
            Assert.Equal("dunes", File.ReadAllText(each.Get("sounds/Sand.ogg").Path));
            Assert.Equal("shipped", File.ReadAllText(each.Get("sounds/Wind.ogg").Path));
        }
    }

    [Fact]
    public async Task Only_what_has_changed_is_fetched_again()
    {
        var (packs, index) = Start();
        await packs.FetchAsync("Desert", null, default);

        folder.Write("source/Desert/sounds/Sand.ogg", "storm!");

        Assert.Equal(6, await packs.GetPendingBytesAsync("Desert", default));
        await packs.FetchAsync("Desert", null, default);
        Assert.Equal("storm!", File.ReadAllText(index.Get("sounds/Sand.ogg").Path));
    }

    [Fact]
    public async Task A_file_that_has_left_a_pack_leaves_the_game()
    {
        var (packs, index) = Start();
        folder.Write("source/Desert/sounds/Rain.ogg", "rare");
        await packs.FetchAsync("Desert", null, default);
        Assert.NotNull(index.Find("sounds/Rain.ogg"));

        File.Delete(folder.PathOf("source/Desert/sounds/Rain.ogg"));
        await packs.DownloadRemoteAssetsAsync(["Desert"], null, null, default);

        Assert.Equal(["sounds/Sand.ogg", "sounds/Wind.ogg"], index.Files.Select(file => file.Name).Order());
        Assert.Null(Start().Index.Find("sounds/Rain.ogg"));
    }

    [Fact]
    public async Task An_update_of_several_packs_tells_how_it_goes()
    {
        folder.Write("source/Moon/sounds/Silence.ogg", new string('.', 1024 * 1024));
        var packs = Start().Packs;

        Assert.Equal(
            [(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpdateAvailable, 0), (RemoteContentStatus.Downloading, 1), (RemoteContentStatus.Downloaded, 0)],
            await Update("Moon", "Desert"));
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpToDate, 0)], await Update("Moon", "Desert"));
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpToDate, 0)], await Update());
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.Error, 0)], await Update("Jungle"));
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.Cancelled, 0)], await UpdateUntil(new CancellationToken(canceled: true), "Moon"));

        Task<List<(RemoteContentStatus, float)>> Update(params string[] labels) => UpdateUntil(default, labels);

        async Task<List<(RemoteContentStatus, float)>> UpdateUntil(CancellationToken cancellation, params string[] labels)
        {
            var reports = new List<(RemoteContentStatus, float)>();
            await packs.DownloadRemoteAssetsAsync(labels, (status, value) => reports.Add((status, MathF.Round(value, 2))), null, cancellation);
            return reports;
        }
    }

    [Fact]
    public async Task A_pack_that_was_interrupted_joins_no_start_before_it_is_complete()
    {
        folder.Write("source/Desert/sounds/Rain.ogg", "rare");
        using var stop = new CancellationTokenSource();

        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Start().Packs.FetchAsync("Desert", new StopAtSecondFile(stop), stop.Token));
        Assert.Single(Start().Index.Files);

        await Start().Packs.FetchAsync("Desert", null, default);
        Assert.Equal(3, Start().Index.Files.Count);
    }

    [Theory]
    [InlineData("Jungle")]
    [InlineData("../secret")]
    [InlineData("")]
    public async Task Only_packs_of_the_source_can_be_fetched(string label)
    {
        var (packs, index) = Start();

        await Assert.ThrowsAsync<ContentLoadException>(() => packs.FetchAsync(label, null, default));

        Assert.Equal(["sounds/Wind.ogg"], index.Files.Select(file => file.Name));
    }

    private (ContentPacks Packs, ContentIndex Index) Start()
    {
        var index = new ContentIndex(folder.PathOf("content"));
        return (new ContentPacks(index, folder.PathOf("source"), folder.PathOf("cache")), index);
    }

    private sealed class StopAtSecondFile(CancellationTokenSource stop) : IProgress<long>
    {
        private int files;

        public void Report(long value)
        {
            if (++files == 2)
                stop.Cancel();
        }
    }
}
