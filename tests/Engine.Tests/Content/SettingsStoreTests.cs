/*
 * Checks how a SettingsStore turns JSON files into settings records: defaults, renamed fields,
 * error messages, caching and reading anew while the game runs. Each test writes files into a
 * temporary folder, builds a ContentIndex and a store over it, and reads the CrateSettings and
 * ConeSettings declared at the end. Their attributes and default values are part of the tests,
 * since most expected numbers come from them. A test that adds or deletes files after building the
 * index calls index.Add again before ReadAnew, so that the store learns of it.
 */
using System.Text;
using Engine.Content;
using Engine.Motion;

namespace Engine.Tests.Content;

public sealed class SettingsStoreTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Also covers what strict JSON forbids but settings allow: a comment and trailing commas. The
    /// field varnish has no property, and passes only because UnusedFields names it.
    /// </summary>
    [Fact]
    public void A_file_changes_what_it_names_and_leaves_the_defaults()
    {
        // Some editors put a byte order mark first.
        folder.Write("settings/Crates/Crate.json", '\uFEFF' + """
            {
              // Lighter than it looks.
              "massKg": 4,
              "gapMetres": 0.01,
              "push": [1, 2.5, 0],
              "levels": [{ "count": 3 }, { "kind": "Steel" }],
              "costs": { "grass": 5 },
              "paint": "FF8000",
              "strength": [[0, 10], [4, 30], [8, 30]],
              "label": "{0} kg",
              "varnish": { "layers": 2 },
            }
            """);
        var settings = new SettingsStore(new ContentIndex(folder));

        var crate = settings.Get<CrateSettings>();

        // The file says nothing about the size, so 0.8 is the default.
        Assert.Equal((4, 0.8f, new Vector3(1, 2.5f, 0)), (crate.MassKg, crate.SizeMetres, crate.Push));
        // Defaults also fill the gaps inside list entries: the first names no kind and gets Wood,
        // the second names no count and gets 7.
        Assert.Equal([new CrateLevel(3, CrateKind.Wood), new CrateLevel(7, CrateKind.Steel)], crate.Levels);
        Assert.Equal(5, crate.Costs["grass"]);
        Assert.Equal("4 kg", string.Format(null, crate.Label, crate.MassKg));
        Assert.Equal(new Color32(255, 128, 0), (Color32)crate.Paint);
        // The curve is linear between its points and flat beyond them: at -1 it gives 10, at 1 a
        // quarter of the way from 10 to 30, which is 15, and at 6 and 9 it gives 30.
        Assert.Equal([10, 15, 30, 30], new float[] { -1, 1, 6, 9 }.Select(crate.Strength.At));
        // Without a key, Get takes the one from the SettingsFile attribute, so both calls reach
        // the same record.
        Assert.Same(crate, settings.Get<CrateSettings>("Crates/Crate"));
    }

    /// <summary>
    /// Former fields fill the property that replaced them. If old and new are both there, the old
    /// one wins (4 over 9), unless it only repeats the default: varnishLayers 1 equals the default
    /// of Layers, so 9 stays. Once isMoved is true, former fields no longer count at all, so weight
    /// 3 leaves the mass at 12.
    /// </summary>
    [Theory]
    [InlineData("{ \"weight\": 3, \"varnishLayers\": 4 }", 3, 4)]
    [InlineData("{ \"varnishLayers\": 4, \"coat\": { \"layers\": 9 } }", 12, 4)]
    [InlineData("{ \"coat\": { \"layers\": 9 }, \"weight\": 3 }", 3, 9)]
    [InlineData("{ \"varnishLayers\": 1, \"coat\": { \"layers\": 9 } }", 12, 9)]
    [InlineData("{ \"varnishLayers\": 4, \"weight\": 3, \"coat\": { \"layers\": 9 }, \"isMoved\": true }", 12, 9)]
    public void What_an_older_file_says_goes_to_where_it_stands_today(string text, int massKg, int layers)
    {
        var crate = new SettingsStore(new ContentIndex(folder.Write("settings/Crates/Crate.json", text))).Get<CrateSettings>();

        Assert.Equal((massKg, layers), (crate.MassKg, crate.Coat.Layers));
    }

    [Theory]
    [InlineData("{\n \"varnishLayers\": -1 }", "settings/Crates/Crate.json(2)", "'varnishLayers': It is -1, but must be 0 or more.")]
    [InlineData("{\n \"massKg\": 1,\n \"levels\": [{}, { \"cuont\": 3 }]\n}",
        "settings/Crates/Crate.json(3)", "'levels[1].cuont': There is no such field.")]
    [InlineData("{\n \"massKg\": \"heavy\" }", "settings/Crates/Crate.json(2)", "'massKg': A whole number belongs here.")]
    [InlineData("{ \"levels\": [{ \"kind\": \"Glass\" }] }", "settings/Crates/Crate.json(1)",
        "'levels[0].kind': 'Glass' is none of these: wood, steel.")]
    [InlineData("{ \"levels\": [{ \"kind\": \"1\" }] }", "settings/Crates/Crate.json(1)", "levels[0].kind")]
    [InlineData("{ \"share\": \"half\" }", "settings/Crates/Crate.json(1)", "'share': A number belongs here")]
    [InlineData("{ \"paint\": \"red\" }", "settings/Crates/Crate.json(1)", "paint")]
    [InlineData("{ \"label\": \"{0 kg\" }", "settings/Crates/Crate.json(1)", "label")]
    [InlineData("{ \"label\": \"{1} kg\" }", "settings/Crates/Crate.json(1)", "label")]
    [InlineData("{ \"push\": [1, 2] }", "settings/Crates/Crate.json(1)", "'push': 3 numbers in brackets belong here, such as [1, 2, 3].")]
    [InlineData("{ \"sizeMetres\": 1e39 }", "settings/Crates/Crate.json(1)", "'sizeMetres': That number is too large.")]
    [InlineData("{ \"push\": [1, 2, 1e39] }", "settings/Crates/Crate.json(1)", "'push': 3 numbers")]
    [InlineData("{\n \"strength\": [[0, \"high\"]] }", "settings/Crates/Crate.json(2)", "'strength': A number belongs here")]
    [InlineData("{\n \"push\": 8 }", "settings/Crates/Crate.json(2)", "'push': 3 numbers")]
    [InlineData("{ \"massKg\": 1,\n \"massKg\": 2 }", "settings/Crates/Crate.json(2)", "massKg")]
    [InlineData("{ \"levels\": 3 }", "settings/Crates/Crate.json(1)", "'levels': A list in brackets belongs here.")]
    [InlineData("{ \"levels\": null }", "settings/Crates/Crate.json(1)", "'levels': There is nothing.")]
    [InlineData("{ \"levels\": [{},\n {}, null,\n {}] }", "settings/Crates/Crate.json(2)", "'levels[2]'")]
    [InlineData("{ \"owners\": {\n \"sand\": null,\n \"grass\": \"Kate\" } }", "settings/Crates/Crate.json(2)", "'owners.sand'")]
    [InlineData("{\n \"share\": 1.2,\n \"massKg\": 1 }", "settings/Crates/Crate.json(2)", "'share': It is 1.2, but must be from 0 to 1.")]
    [InlineData("{ \"levels\": [{},\n { \"count\": -1 }] }", "settings/Crates/Crate.json(2)", "'levels[1].count': It is -1, but must be 0 or more.")]
    [InlineData("{\n \"massKg\": 1", "settings/Crates/Crate.json(2)", "")]
    [InlineData("", "settings/Crates/Crate.json(1)", "")]
    public void A_broken_file_is_told_by_file_line_and_field(string json, string place, string field)
    {
        var settings = new SettingsStore(new ContentIndex(folder.Write("settings/Crates/Crate.json", json)));

        var error = Assert.Throws<ContentException>(() => settings.Get<CrateSettings>());

        Assert.StartsWith(place, error.Message);
        Assert.Contains(field, error.Message);
    }

    [Fact]
    public void Without_a_file_all_readers_share_the_defaults()
    {
        var settings = new SettingsStore(new ContentIndex(folder));

        // Find tells whether there is a file, while Get falls back to the defaults and hands out
        // one shared record.
        Assert.Null(settings.Find<CrateSettings>("Crates/Crate"));
        Assert.Equal(0.8f, settings.Get<CrateSettings>().SizeMetres);
        Assert.Same(settings.Get<CrateSettings>(), settings.Get<CrateSettings>());
    }

    [Fact]
    public void A_file_that_has_vanished_is_told_by_its_name()
    {
        var settings = new SettingsStore(new ContentIndex(folder.Write("settings/Crates/Crate.json", "{}")));
        // The index was built before the deletion and still lists the file, so the error arises
        // only on reading.
        File.Delete(folder.PathOf("settings/Crates/Crate.json"));

        var error = Assert.Throws<ContentException>(() => settings.Get<CrateSettings>());

        Assert.StartsWith("settings/Crates/Crate.json", error.Message);
    }

    [Fact]
    public void A_file_that_was_repaired_is_read_anew_and_others_once_they_are_forgotten()
    {
        var settings = new SettingsStore(new ContentIndex(folder.Write("settings/Crates/Crate.json", "{")));
        // A failure isn't kept, so the repaired file is read by the very next Get. A record that
        // was read well stays until Forget, hence 4 the second time although the file already says
        // 5.
        Assert.Throws<ContentException>(() => settings.Get<CrateSettings>());
        folder.Write("settings/Crates/Crate.json", "{ \"massKg\": 4 }");
        Assert.Equal(4, settings.Get<CrateSettings>().MassKg);

        folder.Write("settings/Crates/Crate.json", "{ \"massKg\": 5 }");
        Assert.Equal(4, settings.Get<CrateSettings>().MassKg);
        settings.Forget();
        Assert.Equal(5, settings.Get<CrateSettings>().MassKg);
    }

    [Fact]
    public void A_changed_file_shows_in_the_record_that_all_hold_and_leaves_what_the_game_has_set()
    {
        var settings = new SettingsStore(new ContentIndex(folder.Write("settings/Crates/Crate.json", """{ "massKg": 4, "lid": { "holds": 1 } }""")));
        // The nested lid is held on its own to show that reading anew also updates inner records
        // in place, not just the outer one.
        var (crate, lid, told) = (settings.Get<CrateSettings>(), settings.Get<CrateSettings>().Lid, 0);
        // This handler comes first and throws; the one after it must be called all the same.
        settings.Changed += static () => throw new InvalidOperationException("Somebody else can't use it.");
        settings.Changed += () => told++;
        crate.IsOpen = true;

        folder.Write("settings/Crates/Crate.json", """{ "sizeMetres": 2, "lid": { "holds": 3 }, "costs": { "grass": 5 } }""");
        Assert.Equal(["Crates/Crate"], settings.ReadAnew().Changed.Keys);
        // Nothing has changed since the last reading, so there is nothing to report and Changed
        // isn't raised again, which is why told stays at 1.
        Assert.Empty(settings.ReadAnew().Changed);

        Assert.Same(crate, settings.Get<CrateSettings>());
        // massKg is gone from the file, so it returns to its default of 12. IsOpen was set by the
        // game and never named by the file, so it stays true.
        Assert.Equal((12, 2, 3, 5, true), (crate.MassKg, crate.SizeMetres, lid.Holds, crate.Costs["grass"], crate.IsOpen));
        Assert.Equal(1, told);

        // Once the file has named isOpen, the value belongs to the file: when the next version
        // drops it, it falls back to false.
        folder.Write("settings/Crates/Crate.json", """{ "isOpen": true }""");
        settings.ReadAnew();
        folder.Write("settings/Crates/Crate.json", "{}");
        settings.ReadAnew();
        Assert.False(crate.IsOpen);
    }

    [Fact]
    public void After_a_slip_the_last_good_values_go_on_and_files_may_come_and_go()
    {
        var index = new ContentIndex(folder.Write("settings/Crates/Crate.json", """{ "massKg": 4 }"""));
        var settings = new SettingsStore(index);
        // There is no cone file yet, so cone starts with the defaults. The file that appears later
        // must fill this same record.
        var (crate, cone) = (settings.Get<CrateSettings>(), settings.Get<ConeSettings>("Cones/Level1"));

        folder.Write("settings/Crates/Crate.json", "{\n \"masKg\": 5 }").Write("settings/Cones/Level1.json", """{ "height": 2 }""")
            .Write("settings/Cnoes.json", "{}");
        index.Add(folder);
        // The assembly tells the store which settings types exist, so it can report Cnoes.json as
        // a file that none of them reads.
        var slips = settings.ReadAnew(typeof(SettingsStoreTests).Assembly).Slips;

        // The misspelt masKg spoils the whole crate file, so the last good mass of 4 stays, while
        // the sound cone file takes effect.
        Assert.Equal((4, 2), (crate.MassKg, cone.Height));
        Assert.Equal(2, slips.Count);
        Assert.StartsWith("settings/Crates/Crate.json(2) at 'masKg'", slips[0].Message);
        Assert.Contains("Cnoes", slips[1].Message);

        File.Delete(folder.PathOf("settings/Crates/Crate.json"));
        index.Add(folder);
        settings.ReadAnew();
        // With its file deleted, the record goes back to the default of 12 and not to the last
        // value read.
        Assert.Equal(12, crate.MassKg);
    }

    [Fact]
    public void New_files_are_announced_and_those_with_a_slip_left_out_until_they_are_sound()
    {
        var index = new ContentIndex(folder.Write("settings/Cones/Level1.json", "{}"));
        var (settings, heights) = (new SettingsStore(index), new List<float>());
        // The list is filled only inside the event, so the assertions below also prove that
        // Changed was raised. Get inside the handler would throw if Keys still listed a broken
        // file.
        settings.Changed += () => heights = [.. settings.Keys<ConeSettings>().Order().Select(key => settings.Get<ConeSettings>(key).Height)];

        folder.Write("settings/Cones/Level2.json", "{ \"hight\": 2 }").Write("settings/Cones/Level3.json", "{ \"height\": 3 }");
        ReadAnew();
        // Level1 is an empty object and gives the default 0.72, Level2 has a misspelt field and is
        // left out, Level3 gives 3.
        Assert.Equal([0.72f, 3], heights);

        folder.Write("settings/Cones/Level2.json", "{ \"height\": 2 }");
        ReadAnew();
        Assert.Equal([0.72f, 2, 3], heights);

        void ReadAnew()
        {
            index.Add(folder);
            settings.ReadAnew(typeof(SettingsStoreTests).Assembly);
        }
    }

    [Fact]
    public void Loading_all_files_reports_the_broken_ones_and_those_that_nobody_reads()
    {
        folder.Write("settings/Crates/Crate.json", "{}").Write("settings/Cones/Level1.json", "{}")
            .Write("settings/Cones/Level2.json", "{ \"hight\": 1 }").Write("settings/Crates/Crrate.json", "{}");
        var settings = new SettingsStore(new ContentIndex(folder));

        // LoadAll goes on after a failure and throws everything at the end: Crrate.json, which no
        // type reads, and the misspelt field in Level2. The two sound files add nothing.
        var errors = Assert.Throws<AggregateException>(() => settings.LoadAll(typeof(SettingsStoreTests).Assembly)).InnerExceptions;

        Assert.Equal(2, errors.Count);
        Assert.Contains(errors, error => error.Message.Contains("Crrate"));
        Assert.Contains(errors, error => error.Message.Contains("Level2") && error.Message.Contains("hight"));
    }

    public enum CrateKind { Wood, Steel }

    public sealed record CrateCoat
    {
        /// <summary>
        /// The lower limit also applies to values that arrive through the former field
        /// varnishLayers.
        /// </summary>
        [From(0)]
        public int Layers { get; init; } = 1;
    }

    [SettingsFile("Crates/Crate")]
    [UnusedFields("varnish")]
    [FormerField("weight", nameof(MassKg))]
    [FormerField("varnishLayers", nameof(Coat), nameof(CrateCoat.Layers))]
    [FormerFieldsMoved("isMoved")]
    public sealed record CrateSettings
    {
        public CrateCoat Coat { get; init; } = new();

        public int MassKg { get; init; } = 12;

        public float SizeMetres { get; init; } = 0.8f;

        /// <summary>
        /// The limits themselves are allowed. As a float, 0.01 is about 0.0099999998, so a check
        /// that compared it with the double 0.01 would refuse the value that the first test loads.
        /// </summary>
        [From(0.01, to: 0.1)]
        public float GapMetres { get; init; } = 0.1f;

        public Vector3 Push { get; init; }

        public Color Paint { get; init; }

        public CompositeFormat Label { get; init; } = CompositeFormat.Parse("{0}");

        public Curve Strength { get; init; } = Curve.Constant(1);

        public IReadOnlyList<CrateLevel> Levels { get; init; } = [];

        public IReadOnlyDictionary<string, int> Costs { get; init; } = new Dictionary<string, int>();

        public IReadOnlyDictionary<string, string> Owners { get; init; } = new Dictionary<string, string>();

        /// <summary>
        /// Null means that the file gave no share; the limits concern only a number that is there.
        /// </summary>
        [From(0, to: 1)]
        public float? Share { get; init; }

        public CrateLid Lid { get; init; } = new();

        /// <summary>
        /// The only property with a public setter, because the game changes it while running;
        /// reading anew has to respect that.
        /// </summary>
        public bool IsOpen { get; set; }
    }

    public sealed record CrateLid(int Holds = 2);

    /// <summary>
    /// The attribute needs the property target, or it would land on the constructor parameter
    /// instead.
    /// </summary>
    public sealed record CrateLevel([property: From(0)] int Count = 7, CrateKind Kind = CrateKind.Wood);

    /// <summary>
    /// The star lets one type serve many files, so readers pass a full key such as Cones/Level1.
    /// </summary>
    [SettingsFile("Cones/Level*")]
    public sealed record ConeSettings
    {
        public float Height { get; init; } = 0.72f;
    }
}
