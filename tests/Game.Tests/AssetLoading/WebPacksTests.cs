/*
 * Tests how content packs come from a web server into a local folder and join the content at the
 * next start. Each test has its own folder and a server that serves the site in it. List describes
 * that site in catalogue.json, Update runs one whole update, and a fresh Start reads from the disk
 * what a restarted program would find. The results show in the status, in the requests the server
 * wrote down and in the text that Hear reads through the index. A change to the site counts only
 * once List has run again.
 */
using System.Text;
using Engine.Content;
using Game.AssetLoading;

namespace Game.Tests.AssetLoading;

public sealed class WebPacksTests : IDisposable
{
    /// <summary>
    /// The path on the server begins with the pack; the index knows the same file as
    /// sounds/Sand.ogg.
    /// </summary>
    private const string Sand = "Desert/sounds/Sand.ogg";

    /// <summary>What a server may make of a file.</summary>
    private static readonly Dictionary<string, Func<byte[], Reply>> Lies = new()
    {
        ["missing"] = static _ => new Reply([], "404 Not Found"),
        ["elsewhere"] = static _ => new Reply([], "302 Found", Headers: "Location: https://localhost:9/\r\n"),
        ["compressed"] = static body => new Reply(body, Headers: "Content-Encoding: gzip\r\n"),
        ["other bytes"] = static body => new Reply([.. body.Reverse()]),
        ["too long"] = static body => new Reply([.. body, 0]),
        ["too short"] = static body => new Reply(body[1..]),
        ["broken off"] = static body => new Reply(body[..1], Length: "99"),
        ["silent"] = static body => new Reply(body[..1], Length: "99") { IsSilentThen = true },
    };

    private readonly TestFolder folder = new();
    private readonly PackServer server;

    public WebPacksTests()
    {
        // Wind.ogg is both shipped and in the pack, with different texts, so that a test can tell
        // which of the two is heard.
        folder.Write("content/sounds/Wind.ogg", "shipped");
        folder.Write("site/Desert/sounds/Wind.ogg", "not ours").Write($"site/{Sand}", "dunes");
        server = new PackServer(folder.PathOf("site"));
        // The catalogue holds lengths and hashes, so it has to be written after the files it
        // describes.
        List();
    }

    /// <summary>What takes the place of the catalogue, and what the log then says.</summary>
    public static TheoryData<string, string> WrongCatalogues => new()
    {
        { "<html>Please log in.</html>", "catalogue.json(1)" },
        { """{ "packs": { "Desert": null } }""", "packs.Desert" },
        { new string('[', 100_000), "catalogue.json" },
        { $$"""{ "packs": {}, "x": "{{new string('x', 10_000_000)}}" }""", "more than" },
        { $$"""{ "packs": { "Desert": [{{string.Join(',', Enumerable.Repeat(Entry("sounds/Sand.ogg"), 20_001))}}] } }""", "have 20001 files" },
        { One("sounds/Sand.ogg", length: "1e30"), "packs.Desert[0].length" },
        { One("sounds/Sand.ogg", length: "-1"), "can't have -1 bytes" },
        { One("sounds/Sand.ogg", length: "9000000000000000000"), "can't have 9000000000000000000 bytes" },
        { One("sounds/Sand.ogg", length: "1000000000000"), "more than half of what is free" },
        { One("sounds/Sand.ogg", hash: "../../../preferences.json"), "no SHA-256" },
        { One("../preferences.json"), "'Desert/../preferences.json' can't be the name" },
        { One("/etc/passwd"), "'Desert//etc/passwd' can't be the name" },
        { One(@"sounds\\Sand.ogg"), @"'Desert/sounds\Sand.ogg' can't be the name" },
        { One("C:/Sand.ogg"), "'Desert/C:/Sand.ogg' can't be the name" },
        { One("sounds/NUL.ogg"), "'Desert/sounds/NUL.ogg' can't be the name" },
        { One("sounds/Sand.ogg\", \"name\": \"sounds/Rain.ogg"), "catalogue.json(1)" },
        { One("sounds/Sand.ogg").Replace("Desert", ".."), "'..' can't be the name of a pack" },
        { Two("sounds/Sand.ogg", "sounds/sand.OGG"), "'Desert/sounds/sand.OGG' is there twice" },
        { Two("sounds/Sand.ogg", "sounds/Sand.ogg/Grain.ogg"), "'Desert/sounds/Sand.ogg' is a file and a folder" },
    };

    public void Dispose()
    {
        // The server goes first because it answers from files in the folder.
        server.Dispose();
        folder.Dispose();
    }

    [Fact]
    public async Task What_a_server_has_is_there_at_the_next_start_and_replaces_nothing()
    {
        var (packs, index) = Start();
        Assert.Equal(RemoteContentStatus.Downloaded, await Update(packs));
        // The update only fills the packs folder; the index of the running program doesn't gain
        // the new file until the next start.
        Assert.Null(index.Find("sounds/Sand.ogg"));

        server.Requests.Clear();
        (packs, index) = Start();
        // The pack's Wind.ogg says "not ours", so "shipped" proves that a pack adds files but
        // doesn't override the program's own.
        Assert.Equal(("dunes", "shipped"), (Hear(index, "Sand"), Hear(index, "Wind")));
        Assert.Equal(RemoteContentStatus.UpToDate, await Update(packs));
        Assert.Equal(["catalogue.json"], server.Requests);
    }

    [Fact]
    public async Task What_several_new_packs_share_comes_once()
    {
        // Dust.ogg has the same text as Sand.ogg and thus the same hash, though its name and its
        // pack are different.
        folder.Write("site/Moon/sounds/Dust.ogg", "dunes").Write("site/Moon/sounds/Silence.ogg", "...");
        List();

        Assert.Equal(RemoteContentStatus.Downloaded, await Update(Start().Packs));

        // Ordinal order puts capitals before small letters, which is why catalogue.json stands
        // last here although it is asked for first. Dust.ogg is missing from the list because the
        // copy of Sand.ogg serves for both.
        Assert.Equal(
            ["Desert/sounds/Sand.ogg", "Desert/sounds/Wind.ogg", "Moon/sounds/Silence.ogg", "catalogue.json"],
            server.Requests.Order(StringComparer.Ordinal));
        var index = Start().Index;
        Assert.Equal(("dunes", "dunes"), (Hear(index, "Sand"), Hear(index, "Dust")));
    }

    [Theory]
    [MemberData(nameof(WrongCatalogues))]
    public async Task A_catalogue_that_makes_no_sense_is_told_and_changes_nothing(string catalogue, string told)
    {
        // A good update comes first, so that there is an old pack which the bad catalogue could
        // spoil.
        await Update(Start().Packs);
        folder.Write("site/catalogue.json", catalogue);

        await ExpectFailure(told);
    }

    [Theory]
    [InlineData("missing", "'sounds/Sand.ogg': The server answers with 404")]
    [InlineData("elsewhere", "'sounds/Sand.ogg': The server answers with 302")]
    [InlineData("compressed", "'sounds/Sand.ogg': The server sends it compressed")]
    [InlineData("other bytes", "'sounds/Sand.ogg': It has changed since")]
    [InlineData("too long", "'sounds/Sand.ogg': More than its 7 bytes")]
    [InlineData("too short", "'sounds/Sand.ogg': Only 6 of 7 bytes")]
    [InlineData("broken off", "'Desert/sounds/Sand.ogg': The response ended")]
    [InlineData("silent", "'Desert/sounds/Sand.ogg': Their source hasn't answered")]
    public async Task A_server_that_fails_or_lies_is_told_and_changes_nothing(string lie, string told)
    {
        await Update(Start().Packs);
        // The new text has 7 bytes where "dunes" has 5. Cut by one it gives "Only 6 of 7 bytes";
        // reversed it keeps its length, so only the hash can tell.
        folder.Write($"site/{Sand}", "a storm");
        List();
        // Null lets the server answer honestly, so the catalogue and Wind.ogg still arrive as they
        // are.
        server.Lie = (path, body) => path == Sand ? Lies[lie](body) : null;

        await ExpectFailure(told);

        server.Lie = static (_, _) => null;
        // What the failed attempt left behind must not keep an honest answer from being taken.
        Assert.Equal(RemoteContentStatus.Downloaded, await Update(Start().Packs));
        Assert.Equal("a storm", Hear(Start().Index, "Sand"));
    }

    [Theory]
    [InlineData(true, "Desert/sounds/Sand.ogg 5000-")]
    [InlineData(false, "Desert/sounds/Sand.ogg 5000-")]
    public async Task A_download_that_breaks_off_goes_on_where_it_was(bool knowsRanges, string request)
    {
        // The numbers 0 to 3999 have 14,890 digits and 3,999 spaces between them, so the file has
        // 18,889 bytes, well over the 5,000 that come before the break.
        var storm = string.Join(' ', Enumerable.Range(0, 4000));
        folder.Write($"site/{Sand}", storm);
        List();
        server.KnowsRanges = knowsRanges;
        // The full length is announced but only 5,000 bytes follow, so the client can tell that
        // the rest is missing.
        server.Lie = static (path, body) => path == Sand ? new Reply(body[..5000], Length: $"{body.Length}") : null;
        Assert.Equal(RemoteContentStatus.Error, await Update(Start().Packs));

        server.Requests.Clear();
        server.Lie = static (_, _) => null;
        Assert.Equal(RemoteContentStatus.Downloaded, await Update(Start().Packs));

        // The client asks for the rest from byte 5000 in both cases, as it can't know beforehand
        // whether the server understands ranges. The list isn't sorted, so the order of the
        // requests is checked too.
        Assert.Equal(["catalogue.json", request, "Desert/sounds/Wind.ogg"], server.Requests);
        // If a whole file were appended to the 5,000 bytes already there, the text would differ
        // here.
        Assert.Equal(storm, Hear(Start().Index, "Sand"));
    }

    [Fact]
    public async Task Wherever_the_program_is_killed_a_whole_pack_is_left_and_the_next_update_completes_the_other()
    {
        await Update(Start().Packs);
        // The list of the old pack is kept to put it back later, beside the files of the new one.
        var old = folder.Read("packs/catalogue.json");
        folder.Write($"site/{Sand}", "a storm").Write("site/Desert/sounds/Wind.ogg", "a gust").Write("site/Desert/sounds/Rain.ogg", "drops");
        List();
        // While the server is asked, nothing is written.
        var states = new List<string>();
        // The server calls this for each request, so every copy shows the packs folder as a kill
        // at that moment would leave it. The count is read before the copy is added, which makes
        // killed-0 the first name.
        server.Lie = (_, _) =>
        {
            states.Add(Copy("packs", $"killed-{states.Count}"));
            return null;
        };
        await Update(Start().Packs);
        server.Lie = static (_, _) => null;
        states.Add(Copy("packs", "before-list"));
        // All new files are there but the list is still the old one, as just before the lists are
        // exchanged. The old pack can be heard from this state only if the update has left its
        // copies in place.
        folder.Write("before-list/catalogue.json", old);
        states.Add(Copy("before-list", "amid-list"));
        // Half a list under the name catalogue.json.new must not be taken for the real one.
        folder.Write("amid-list/catalogue.json.new", """{ "packs": {""");

        // Four requests, for the catalogue, Rain.ogg, Sand.ogg and Wind.ogg, give four states, and
        // the two made by hand complete the six.
        Assert.Equal(6, states.Count);
        foreach (var state in states)
        {
            // Old Sand.ogg without Rain.ogg is the whole old pack; any mixture of the two versions
            // would fail here.
            Assert.Equal(("dunes", null), (Hear(Start(copies: state).Index, "Sand"), Start(copies: state).Index.Find("sounds/Rain.ogg")));
            await Update(Start(copies: state).Packs);
            Assert.Equal(("a storm", "drops"), (Hear(Start(copies: state).Index, "Sand"), Hear(Start(copies: state).Index, "Rain")));
        }
    }

    [Fact]
    public async Task A_full_disk_keeps_the_old_pack_and_nothing_that_came_for_the_new_one()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there is a file that stands for a full disk.");
        await Update(Start().Packs);
        // Taken before the link is made, so the link itself must be gone at the end as well.
        var before = Directory.GetFiles(folder.PathOf("packs"));
        folder.Write("site/Desert/sounds/Rain.ogg", "drops").Write($"site/{Sand}", "a storm");
        List();
        var storm = PackFolder.List(folder.PathOf("site")).Packs["Desert"].Single(static file => file.Name == "sounds/Sand.ogg");
        // Writing to /dev/full fails with "No space left on device". The link bears the name under
        // which an unfinished download is written, the hash with .part, so the test depends on
        // that name.
        File.CreateSymbolicLink(folder.PathOf($"packs/{storm.Sha256}.part"), "/dev/full");

        await ExpectFailure("'sounds/Sand.ogg': No space left");

        Assert.Equal(before.Order(), Directory.GetFiles(folder.PathOf("packs")).Order());
    }

    [Fact]
    public async Task A_damaged_copy_is_fetched_again_but_not_what_its_maker_has_broken()
    {
        await Update(Start().Packs);
        var (packs, index) = Start();
        // As long as "dunes", so the length gives nothing away and only the hash shows the damage.
        File.WriteAllText(index.Get("sounds/Sand.ogg").Path, "dumes");
        server.Requests.Clear();

        // True means that the copy is damaged and the next update will fetch it again.
        Assert.True(packs.Check(index.Get("sounds/Sand.ogg")));
        await Update(packs);
        // Now the copy is what the catalogue promises. If it still can't be used, another download
        // would bring the same bytes, so Check answers false and the last update asks for the
        // catalogue alone.
        Assert.False(packs.Check(index.Get("sounds/Sand.ogg")));
        await Update(packs);

        Assert.Equal("dunes", Hear(Start().Index, "Sand"));
        Assert.Equal(["catalogue.json", Sand, "catalogue.json"], server.Requests);
    }

    [Theory]
    [InlineData("../saved.json")]
    [InlineData(@"\u0000")]
    public async Task A_damaged_list_of_copies_ends_no_start_and_reaches_no_other_file(string hash)
    {
        // Seen from the packs folder, ../saved.json is the file with the coins. The other hash
        // becomes a null character once the JSON is read, which no path may contain.
        folder.Write("saved.json", "coins").Write("packs/catalogue.json", One("sounds/Sand.ogg", hash: hash));

        await Update(Start().Packs);

        Assert.Equal("dunes", Hear(Start().Index, "Sand"));
        Assert.Equal("coins", folder.Read("saved.json"));
    }

    [Fact]
    public async Task Damage_that_nobody_trips_over_is_mended_as_soon_as_the_server_answers()
    {
        await Update(Start().Packs);
        File.WriteAllText(Start().Index.Get("sounds/Sand.ogg").Path, "dumes");

        // Even the catalogue gets a 404, so this update can't learn or mend anything.
        server.Lie = static (_, _) => Lies["missing"]([]);
        await Update(Start().Packs);
        // With no replacement at hand the damaged copy stays in use.
        Assert.Equal("dumes", Hear(Start().Index, "Sand"));

        server.Lie = static (_, _) => null;
        // Nobody has called Check here; the update finds the damage by itself.
        await Update(Start().Packs);
        Assert.Equal("dunes", Hear(Start().Index, "Sand"));
    }

    [Fact]
    public async Task What_has_only_moved_is_not_fetched_again_and_a_pack_that_is_no_longer_offered_leaves()
    {
        await Update(Start().Packs);
        // Both the pack and the file get new names while the bytes stay the same.
        Directory.Move(folder.PathOf("site/Desert"), folder.PathOf("site/Dunes"));
        File.Move(folder.PathOf("site/Dunes/sounds/Sand.ogg"), folder.PathOf("site/Dunes/sounds/Storm.ogg"));
        List();
        server.Requests.Clear();

        Assert.Equal(RemoteContentStatus.Downloaded, await Update(Start().Packs));

        // Copies are found by their content and not by their name, so the new list is enough. The
        // status is still Downloaded, because the next start will find something else.
        Assert.Equal(["catalogue.json"], server.Requests);
        var index = Start().Index;
        Assert.Equal(("dunes", null), (Hear(index, "Storm"), index.Find("sounds/Sand.ogg")));
    }

    [Fact]
    public async Task Of_many_versions_only_the_last_two_stay_on_the_disk()
    {
        foreach (var version in Enumerable.Range(1, 6))
        {
            folder.Write($"site/{Sand}", $"storm {version}");
            List();
            await Update(Start().Packs);
        }

        // One more update with nothing new must not push out "storm 5", the version before the
        // current one.
        await Update(Start().Packs);

        // The folder also holds the list and the copy of Wind.ogg, which the filter leaves out.
        string[] copies = [.. Directory.GetFiles(folder.PathOf("packs")).Select(File.ReadAllText).Where(static text => text.StartsWith("storm"))];
        Assert.Equal(["storm 5", "storm 6"], copies.Order());
    }

    [Fact]
    public async Task Whoever_listens_hears_once_a_frame_how_much_has_come_and_nothing_after_the_end()
    {
        var (packs, progress) = (Start().Packs, new List<(string, float)>());
        packs.AddListenerToDownloadProgress((label, bytes) => progress.Add((label, bytes)));
        server.Lie = static (path, body) => path == Sand ? new Reply(body[..3], Length: $"{body.Length}") { IsSilentThen = true } : null;
        // Reporting before an update has begun has to be harmless.
        packs.ReportProgress();
        var update = Update(packs);
        // The update runs on while this loop plays the frames. Three of the five bytes come and
        // then silence, so the loop has to see the 3 before the update gives up after two seconds.
        while (!progress.Contains(("Desert", 3)))
        {
            packs.ReportProgress();
            await Task.Delay(1, TestContext.Current.CancellationToken);
        }

        // The update ends because the server has been silent for too long; after that even an
        // explicit report brings nothing.
        await update;
        progress.Clear();
        packs.ReportProgress();

        Assert.Empty(progress);
    }

    [Fact]
    public async Task Only_the_packs_that_are_named_come()
    {
        folder.Write("site/Moon/sounds/Silence.ogg", "...");
        List();
        var packs = Start().Packs;
        packs.SetLabelsForRemoteAssets(["Moon"]);

        await Update(packs);

        // Sand.ogg is missing because Desert wasn't named; Wind.ogg is the shipped one.
        Assert.Equal(["sounds/Silence.ogg", "sounds/Wind.ogg"], Start().Index.Files.Select(static file => file.Name).Order());
        Assert.True(await packs.AreSpecificAssetsDownloadedAsync(["Moon"], default));
        // One missing pack is enough for a no.
        Assert.False(await packs.AreSpecificAssetsDownloadedAsync(["Moon", "Desert"], default));
    }

    [Fact]
    public async Task The_catalogue_is_read_anew_when_somebody_asks_for_that()
    {
        var packs = Start().Packs;
        await Update(packs);
        folder.Write($"site/{Sand}", "a storm");
        List();
        // The size is reckoned from the catalogue that was read during the update, in which
        // Sand.ogg is still "dunes".
        Assert.Equal(0, await packs.GetDownloadSizeAsync("Desert", default));

        // With an empty list this call doesn't read the catalogue again, so the size stays 0; only
        // the next call does.
        await packs.UpdateCatalogs([], default);
        Assert.Equal(0, await packs.GetDownloadSizeAsync("Desert", default));
        await packs.CheckAndUpdateRemoteCatalogs(default);
        // The 7 bytes are those of "a storm"; Wind.ogg hasn't changed and adds nothing.
        Assert.Equal(7, await packs.GetDownloadSizeAsync("Desert", default));
    }

    [Fact]
    public async Task Nobody_is_asked_on_a_way_that_others_can_change()
    {
        using var log = new LogLines("must begin with https");
        Assert.Equal(RemoteContentStatus.Error, await Update(Start("http://packs.example.org/").Packs));
        Assert.Contains("'packs.example.org'", Assert.Single(log.All));
    }

    /// <summary>
    /// The arguments go into the JSON as they are. Thus a length can be 1e30, and a name can carry
    /// escapes or even a second "name" property.
    /// </summary>
    private static string One(string name, string length = "5", string? hash = null) =>
        $$"""{ "packs": { "Desert": [{{Entry(name, length, hash)}}] } }""";

    /// <summary>
    /// Both entries share length and hash, so only their names can be what is refused.
    /// </summary>
    private static string Two(string first, string second) => $$"""{ "packs": { "Desert": [{{Entry(first)}}, {{Entry(second)}}] } }""";

    /// <summary>
    /// The usual hash has the 64 digits of a SHA-256, so it passes as well-formed where a test is
    /// about something else.
    /// </summary>
    private static string Entry(string name, string length = "5", string? hash = null) =>
        $$"""{ "name": "{{name}}", "length": {{length}}, "sha256": "{{hash ?? new string('a', 64)}}" }""";

    private static async Task<RemoteContentStatus> Update(ContentPacks packs)
    {
        // A failure arrives as a status and not as an exception. If no status came at all,
        // Checking would be returned, which no test expects.
        var last = RemoteContentStatus.Checking;
        await packs.CheckAndUpdateCatalogsAtStartup((status, _) => last = status, null, default);
        return last;
    }

    private static string Hear(ContentIndex index, string sound) => Encoding.UTF8.GetString(index.Get($"sounds/{sound}.ogg").ReadAll());

    /// <summary>
    /// Needs an earlier update that brought "dunes", since the old pack must still be heard
    /// afterwards. Assert.Single also makes sure that the failure is told just once.
    /// </summary>
    private async Task ExpectFailure(string told)
    {
        using var log = new LogLines("Remote content update failed");
        Assert.Equal(RemoteContentStatus.Error, await Update(Start().Packs));

        Assert.Contains(told, Assert.Single(log.All));
        Assert.Equal("dunes", Hear(Start().Index, "Sand"));
        Assert.Equal("shipped", Hear(Start().Index, "Wind"));
    }

    /// <summary>
    /// To be called after each change to the site, or the catalogue would give the old lengths and
    /// hashes.
    /// </summary>
    private void List() => PackFolder.List(folder.PathOf("site")).Write(folder.PathOf("site/catalogue.json"));

    /// <summary>
    /// Copies only the files directly in the folder, and fails if one is already there, so each
    /// copy needs a new name.
    /// </summary>
    private string Copy(string from, string to)
    {
        Directory.CreateDirectory(folder.PathOf(to));
        foreach (var file in Directory.EnumerateFiles(folder.PathOf(from)))
            File.Copy(file, Path.Combine(folder.PathOf(to), Path.GetFileName(file)));

        return to;
    }

    /// <summary>
    /// Nothing is carried over from an earlier call except what lies on the disk. The index already
    /// knows the downloaded files when it is returned, because making the ContentPacks adds them.
    /// </summary>
    private (ContentPacks Packs, ContentIndex Index) Start(string? address = null, string copies = "packs")
    {
        var index = new ContentIndex(folder.PathOf("content"));
        // Two seconds keep the tests with a silent server short.
        var packs = new ContentPacks(index, address ?? server.Address, folder.PathOf(copies)) { LongestSilence = TimeSpan.FromSeconds(2) };
        return (packs, index);
    }
}
