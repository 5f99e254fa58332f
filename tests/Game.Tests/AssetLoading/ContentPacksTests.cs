/*
 * Checks how ContentPacks copies packs from a source folder into a cache and makes them known to a
 * ContentIndex. A fetch only brings the files, and Join then puts them into the running index.
 * Start builds a new index and new packs over the same folders, which is how the tests play a
 * restart: what one start leaves to the next lies on disk. Each test begins with one shipped sound
 * and a pack, Desert, that holds two.
 */
using System.Diagnostics;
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
        // Has the same name as the shipped sound but other words, so a test can tell which of the
        // two is served.
        folder.Write("source/Desert/sounds/Wind.ogg", "not ours");
        folder.Write("source/Desert/sounds/Sand.ogg", "dunes");
        // Lies beside the source folder and not in it, for the label that tries to climb out.
        folder.Write("secret/key.ogg", "42");
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task A_fetched_pack_is_found_now_and_at_the_next_start_and_replaces_nothing()
    {
        var (packs, index) = Start();
        Assert.Null(index.Find("sounds/Sand.ogg"));
        // 8 bytes of "not ours" and 5 of "dunes". The sound that is shipped already counts too,
        // although it will not replace anything.
        Assert.Equal(13, await packs.GetDownloadSizeAsync("Desert", default));

        await packs.DownloadAssetsFromRemote("Desert", default);
        // The download is complete, yet the index stays as it was until Join.
        Assert.Null(index.Find("sounds/Sand.ogg"));
        packs.Join();

        Assert.Equal(0, await packs.GetDownloadSizeAsync("Desert", default));
        // The first index has been changed by Join, the second is built from what the cache holds.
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
        await Fetch(packs);

        folder.Write("source/Desert/sounds/Sand.ogg", "storm!");

        // Only the 6 bytes of "storm!" are due, as the other file has not changed.
        Assert.Equal(6, await packs.GetDownloadSizeAsync("Desert", default));
        await Fetch(packs);
        Assert.Equal("storm!", File.ReadAllText(index.Get("sounds/Sand.ogg").Path));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_source_that_looks_as_old_as_before_is_read_again_where_the_game_has_no_use_for_its_copy(bool hasCopy)
    {
        var (packs, index) = Start();
        await Fetch(packs);
        var (source, copy) = (folder.PathOf("source/Desert/sounds/Sand.ogg"), index.Get("sounds/Sand.ogg"));
        var changed = File.GetLastWriteTimeUtc(source);
        // Has as many bytes as "dunes", and the next line puts the old time back, so neither size
        // nor time gives the change away.
        File.WriteAllText(source, "DUNES");
        File.SetLastWriteTimeUtc(source, changed);

        // Two ways in which the game has no use for its copy: Check turns it down, or it is gone.
        // Either must make the next fetch read the source again.
        if (hasCopy)
            Assert.False(packs.Check(copy));
        else
            File.Delete(copy.Path);

        await Fetch(packs);
        Assert.Equal("DUNES", File.ReadAllText(index.Get("sounds/Sand.ogg").Path));
    }

    [Fact]
    public async Task Where_any_file_may_be_wrong_the_next_start_reads_all_sources_again()
    {
        var packs = Start().Packs;
        await Fetch(packs);
        var source = folder.PathOf("source/Desert/sounds/Sand.ogg");
        var changed = File.GetLastWriteTimeUtc(source);
        File.WriteAllText(source, "DUNES");
        File.SetLastWriteTimeUtc(source, changed);
        // These packs fetch nothing more. The effect has to reach the ones of the next start,
        // which are new objects over the same folders.
        packs.CheckAll();

        var (next, index) = Start();
        await Fetch(next);

        Assert.Equal("DUNES", File.ReadAllText(index.Get("sounds/Sand.ogg").Path));
    }

    [Fact]
    public async Task A_file_that_has_left_a_pack_leaves_the_game()
    {
        var (packs, index) = Start();
        folder.Write("source/Desert/sounds/Rain.ogg", "rare");
        await Fetch(packs);
        Assert.NotNull(index.Find("sounds/Rain.ogg"));

        File.Delete(folder.PathOf("source/Desert/sounds/Rain.ogg"));
        await packs.DownloadRemoteAssetsAsync(["Desert"], null, null, default);
        packs.Join();

        // Rain has left the running index, while the shipped Wind stays though the pack has a file
        // of that name.
        Assert.Equal(["sounds/Sand.ogg", "sounds/Wind.ogg"], index.Files.Select(file => file.Name).Order());
        Assert.Null(Start().Index.Find("sounds/Rain.ogg"));
    }

    [Fact]
    public async Task An_update_of_several_packs_tells_how_it_goes()
    {
        folder.Write("source/Moon/sounds/Silence.ogg", new string('.', 1024 * 1024));
        var packs = Start().Packs;

        // The whole list is compared, so a report too many, too few or out of order fails as well.
        // Values are rounded to two decimals in UpdateUntil.
        Assert.Equal(
            [(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpdateAvailable, 0),
            (RemoteContentStatus.Downloading, 1), (RemoteContentStatus.Downloaded, 0)],
            await Update("Moon", "Desert"));
        // No Join came in between, so being up to date depends on what was fetched and not on what
        // the index knows.
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpToDate, 0)], await Update("Moon", "Desert"));
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.UpToDate, 0)], await Update());
        // An unknown pack, like the cancellation below, ends as a last report here and not as an
        // exception.
        Assert.Equal([(RemoteContentStatus.Checking, 0), (RemoteContentStatus.Error, 0)], await Update("Jungle"));
        Assert.Equal(
            [(RemoteContentStatus.Checking, 0), (RemoteContentStatus.Cancelled, 0)],
            await UpdateUntil(new CancellationToken(canceled: true), "Moon"));

        Task<List<(RemoteContentStatus, float)>> Update(params string[] labels) => UpdateUntil(default, labels);

        async Task<List<(RemoteContentStatus, float)>> UpdateUntil(CancellationToken cancellation, params string[] labels)
        {
            var reports = new List<(RemoteContentStatus, float)>();
            await packs.DownloadRemoteAssetsAsync(labels, (status, value) => reports.Add((status, MathF.Round(value, 2))), null, cancellation);
            return reports;
        }
    }

    [Fact]
    public async Task A_pack_is_only_changed_once_all_of_it_has_come()
    {
        folder.Write("source/Desert/sounds/Rain.ogg", "rare");
        await Interrupt();
        // Only the shipped sound is there: nothing of the interrupted pack shows after a restart,
        // not even the files that could be read.
        Assert.Single(Start().Index.Files);

        await Fetch(Start().Packs);
        Assert.Equal("rare", Hear("Rain"));

        folder.Write("source/Desert/sounds/Rain.ogg", "often").Write("source/Desert/sounds/Sand.ogg", "mud");
        await Interrupt();
        // Sand could be read in its new form, but Rain could not, so both keep their old words.
        Assert.Equal(("rare", "dunes"), (Hear("Rain"), Hear("Sand")));

        await Fetch(Start().Packs);
        Assert.Equal(("often", "mud"), (Hear("Rain"), Hear("Sand")));

        // Starts anew for each sound, so it hears what a restart would find and not what a running
        // index remembers.
        string Hear(string sound) => File.ReadAllText(Start().Index.Get($"sounds/{sound}.ogg").Path);

        // FileShare.None lets nobody else open Rain while the handle is held, so the fetch fails
        // at that file. The lock ends with this method, and later fetches get through.
        async Task Interrupt()
        {
            // Somebody still writes there.
            using var locked = File.Open(folder.PathOf("source/Desert/sounds/Rain.ogg"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            await Assert.ThrowsAsync<ContentLoadException>(() => Fetch(Start().Packs));
        }
    }

    [Fact]
    public async Task A_name_that_is_wrong_or_there_twice_keeps_no_other_pack_away()
    {
        folder.Write("source/Moon/sounds/Silence.ogg", "...");
        using var log = new LogLines("Jungle");
        var (packs, index) = Start();

        // Desert is named twice and Jungle does not exist. Both real packs must still arrive, with
        // a single line in the log.
        await packs.DownloadRemoteAssetsAsync(["Desert", "Jungle", "Desert", "Moon"], null, null, default);
        packs.Join();

        Assert.NotNull(index.Find("sounds/Sand.ogg"));
        Assert.NotNull(index.Find("sounds/Silence.ogg"));
        Assert.Single(log.All);
    }

    [Fact]
    public async Task A_source_that_does_not_answer_can_be_left_and_does_no_harm_when_it_answers_after_all()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There, no file can keep its readers waiting.");
        var (packs, index) = Start();
        await Fetch(packs);
        // Becomes a named pipe. Opening it to read waits until somebody opens it to write, and the
        // other way round, so the fetch hangs there, and the writer below opens only once the
        // fetch has arrived.
        var rain = folder.PathOf("source/Desert/sounds/Rain.ogg");
        using (var make = Process.Start("mkfifo", rain))
            await make.WaitForExitAsync(TestContext.Current.CancellationToken);

        using var patience = new CancellationTokenSource();
        var fetch = packs.DownloadAssetsFromRemote("Desert", patience.Token);
        // It opens once somebody reads there.
        using (var answer = await Task.Run(() => new FileStream(rain, FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0))
            .WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken))
        {
            patience.Cancel();
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => fetch);
            Assert.Throws<IOException>(() => WriteWhileSomebodyReads(answer));
        }

        Assert.Null(index.Find("sounds/Rain.ogg"));
        // Sand and Wind from the first fetch are still there after the one that was given up.
        Assert.Equal(2, Start().Index.Files.Count);

        // The pipe has to go first, as writing to it would wait for a reader.
        File.Delete(rain);
        folder.Write("source/Desert/sounds/Rain.ogg", "rare");
        await Fetch(packs);
        Assert.Equal("rare", File.ReadAllText(index.Get("sounds/Rain.ogg").Path));
    }

    /// <summary>
    /// "../secret" names a folder that does exist, so it is not enough to look whether the path
    /// leads somewhere.
    /// </summary>
    [Theory]
    [InlineData("Jungle")]
    [InlineData("../secret")]
    [InlineData("")]
    public async Task Only_packs_of_the_source_can_be_fetched(string label)
    {
        var (packs, index) = Start();

        await Assert.ThrowsAsync<ContentLoadException>(() => packs.DownloadAssetsFromRemote(label, default));

        Assert.Equal(["sounds/Wind.ogg"], index.Files.Select(file => file.Name));
    }

    /// <summary>
    /// Fetches and joins in one go, for tests that don't look at the state in between.
    /// </summary>
    private static async Task Fetch(ContentPacks packs)
    {
        await packs.DownloadAssetsFromRemote("Desert", default);
        packs.Join();
    }

    /// <summary>
    /// Ends only by an exception: writing to a pipe fails with an IOException once its last reader
    /// has closed it. So it proves that the abandoned fetch lets go of the file.
    /// </summary>
    private static void WriteWhileSomebodyReads(FileStream pipe)
    {
        while (true)
            pipe.Write("drops"u8);
    }

    private (ContentPacks Packs, ContentIndex Index) Start()
    {
        var index = new ContentIndex(folder.PathOf("content"));
        return (new ContentPacks(index, folder.PathOf("source"), folder.PathOf("cache")), index);
    }
}
