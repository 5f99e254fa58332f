/*
 * Exercises PreferenceStore against real files: what survives a restart, when changes are written,
 * and how damage, locks, a blocked folder or a killed process are met. Most tests let one store be
 * disposed, which writes what is still waiting, and open a second on the same path to see what
 * reached the disk. Tests of refused writes put a file where the folder should be and hand the
 * store a WaitedTime, so that an hour goes by at once. The kill test starts this test program
 * again as a child process and tells it the folder through an environment variable.
 */
using System.Diagnostics;
using System.Text;
using Engine.Preferences;

namespace Engine.Tests.Preferences;

public sealed class PreferenceStoreTests : IDisposable
{
    /// <summary>
    /// StartWriter sets this variable for the child process and Write_until_killed reads it; where
    /// it isn't set, that test skips itself.
    /// </summary>
    private const string FolderOfWriter = "PREFERENCE_WRITER_FOLDER";

    /// <summary>
    /// xunit makes a new instance of the class for each test case, so this field is made anew each
    /// time and no case finds the files of another.
    /// </summary>
    private readonly TestFolder folder = new();

    private string StorePath => folder.PathOf("preferences.json");

    /// <summary>While there is a file in its place, its folder can't be made, and nothing be saved there.</summary>
    private string Blocked => folder.PathOf("blocked");

    private string BlockedPath => Path.Combine(Blocked, "preferences.json");

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Every_type_survives_a_restart()
    {
        using (var store = new PreferenceStore(StorePath))
        {
            // The text is itself JSON, with quotes, a backslash and letters outside ASCII, so it
            // only comes back unchanged if it is escaped on the way out and in.
            store.SetString("text", "{\"name\":\"Größe\\n\"}");
            store.SetInt("whole", -7);
            // A float without a fraction must stay a float in the file: asked for as an int at the
            // end, it counts as missing and gives the fallback 5.
            store.SetFloat("even", 3);
            store.SetFloat("tiny", 1.5e-20f);
            store.SetInt("gone", 1);
            store.Delete("gone");
        }

        using var again = new PreferenceStore(StorePath);

        Assert.Equal("{\"name\":\"Größe\\n\"}", again.GetString("text"));
        Assert.Equal(-7, again.GetInt("whole"));
        Assert.Equal(3, again.GetFloat("even"));
        Assert.Equal(1.5e-20f, again.GetFloat("tiny"));
        Assert.False(again.Has("gone"));
        Assert.Equal(5, again.GetInt("even", fallback: 5));
    }

    [Fact]
    public void What_the_file_keeps_comes_back_at_the_next_start_until_all_is_deleted()
    {
        using (var store = new PreferenceStore(StorePath))
            store.SetInt("place", 3);

        using (var store = new PreferenceStore(StorePath))
        {
            // From here on both keys change in memory only. The file stays at what it held, 3 for
            // "place" and nothing for "finish", while "coins", which isn't named, is saved as
            // usual.
            store.KeepInFile("place", "finish");
            store.SetInt("place", 8);
            store.SetInt("finish", 9);
            store.SetInt("coins", 5);
            Assert.Equal((8, 9), (store.GetInt("place"), store.GetInt("finish")));
        }

        using (var store = new PreferenceStore(StorePath))
        {
            Assert.Equal((3, false, 5), (store.GetInt("place"), store.Has("finish"), store.GetInt("coins")));
            store.KeepInFile("place");
            // Deleting everything also ends the hold that KeepInFile has just placed, so the 1 set
            // afterwards reaches the file instead of the old 3.
            store.DeleteAll();
            store.SetInt("place", 1);
        }

        using var again = new PreferenceStore(StorePath);
        Assert.Equal((1, 0), (again.GetInt("place"), again.GetInt("coins")));
    }

    [Fact]
    public void A_text_that_grows_is_only_made_when_it_is_needed()
    {
        var (coins, made) = (0, 0);
        using (var store = new PreferenceStore(StorePath))
        {
            store.SetString("coins", "none");
            using (store.ChangeTogether())
            {
                for (coins = 0; coins < 100; coins++)
                    store.SetString("coins", Count);
            }

            // The last Count was handed over while coins was 99, but the loop leaves coins at 100.
            // Reading 100 with made at 1 shows that the text was made here, once, and not in the
            // loop or at the end of the group.
            Assert.Equal("100", store.GetString("coins"));
            Assert.Equal(1, made);

            // A text that is still waiting to be made must not come back over a later value or a
            // deletion.
            store.SetString("replaced", Count);
            store.SetString("replaced", "later");
            store.SetString("gone", Count);
            store.Delete("gone");
            store.SetString("coins", Count);
            // Raised after the last SetString: the text is made for the write at the end of this
            // block, so the file gets 101.
            coins = 101;
        }

        var again = new PreferenceStore(StorePath);
        Assert.Equal(("101", "later", false), (again.GetString("coins"), again.GetString("replaced"), again.Has("gone")));

        string Count()
        {
            made++;
            return $"{coins}";
        }
    }

    [Fact]
    public void A_change_reaches_the_disk_without_being_asked_to()
    {
        using var store = new PreferenceStore(StorePath);
        store.SetInt("coins", 12);

        // Nothing has called Flush or Dispose yet, so the file can only come from the store's own
        // writing in the background. The minute is a limit for slow machines; the wait ends as
        // soon as the file is there.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(StorePath), TimeSpan.FromSeconds(60)));
        Assert.Equal(12, new PreferenceStore(StorePath).GetInt("coins"));
    }

    [Fact]
    public void Changes_that_belong_together_are_never_written_in_part()
    {
        using var store = new PreferenceStore(StorePath);
        Buy();
        Assert.True(SpinWait.SpinUntil(() => File.Exists(StorePath), TimeSpan.FromSeconds(60)));
        Assert.Equal(1, new PreferenceStore(StorePath).GetInt("goods"));

        // A function of its own, so that the using declaration ends the group on return. In the
        // test's body it would last until after the wait for the file, which would then never
        // come.
        void Buy()
        {
            using var together = store.ChangeTogether();
            store.SetInt("price", 12);
            // On the thread that holds the group, Flush returns without writing. On another thread
            // it blocks until the group ends, so it is still running after 100 ms; neither may
            // leave a file with the price but not the goods.
            store.Flush();
            Assert.False(Task.Run(store.Flush).Wait(100));
            Assert.False(File.Exists(StorePath));
            store.SetInt("goods", 1);
        }
    }

    /// <summary>Each text holds "coins" 12 and "name" Ann, unless damage took them; X stands for a byte that is no letter.</summary>
    [Theory]
    [InlineData("\uFEFF{ 'coins': 12, 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Whole)]
    [InlineData("{ 'coins': 12, 'name': 'Ann', }", 12, "Ann", PreferenceCondition.Whole)]
    [InlineData("{\n 'coins': 12,\n 'name': 'Ann'\n", 12, "Ann", PreferenceCondition.Restored)]
    [InlineData("{ 'bad': true, 'coins': 12, 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad': null, 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad': {}, 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad': [1, 2], 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'name': 'Ann', 'bad': 1e999 }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad': 'X', 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad': '\\ud800', 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Incomplete)]
    [InlineData("{ 'coins': 12, 'bad: 'x', 'name': 'Ann' }", 12, "Ann", PreferenceCondition.Restored)]
    [InlineData("{ 'coins': 12, 'name': 'Ann' } { 'more': 1 }", 12, "Ann", PreferenceCondition.Whole)]
    [InlineData("{ 'name': 'Ann', 'coins': 12", 7, "Ann", PreferenceCondition.Restored)]
    [InlineData("{ 'coins': 12, 'name': 'An", 12, "Bob", PreferenceCondition.Restored)]
    [InlineData("{ 'coins': 12, 'name': null }", 12, "Bob", PreferenceCondition.Restored)]
    [InlineData("{ 'coins': 1X2, 'name': 'Ann' }", 7, "Ann", PreferenceCondition.Restored)]
    [InlineData("", 7, "Bob", PreferenceCondition.Restored)]
    [InlineData("\0\0\0\0", 7, "Bob", PreferenceCondition.Restored)]
    [InlineData("[]", 7, "Bob", PreferenceCondition.Restored)]
    [InlineData(null, 7, "Bob", PreferenceCondition.Restored)]
    public void Damage_costs_the_damaged_value_and_the_copy_before_it_helps_out(string? text, int coins, string name, PreferenceCondition condition)
    {
        // The copy has other values than the damaged texts, so each result shows its source: 12
        // and Ann were read from the file, 7 and Bob from here. A text cut off within 'An' gives
        // 12 from the file and Bob from the copy.
        File.WriteAllText(StorePath + ".previous", """{ "coins": 7, "name": "Bob", "deleted": 1 }""");
        // Apostrophes turn into quotes, and X into 0xFF, a byte that never occurs in UTF-8. A null
        // text writes no file at all, which leaves the copy alone in the folder.
        var damaged = text is null ? null : Encoding.UTF8.GetBytes(text.Replace('\'', '"'))
            .Select(static letter => letter == 'X' ? (byte)0xFF : letter).ToArray();
        if (damaged is not null)
            File.WriteAllBytes(StorePath, damaged);

        // A damaged value that the copy also holds makes the store Restored, as with 'name': null,
        // which comes back as Bob. One that the copy lacks, as with 'bad': true, makes it
        // Incomplete. A text that lacks its closing brace counts as Restored even if both values
        // could be read.
        using (var store = new PreferenceStore(StorePath))
            Assert.Equal((coins, name, condition), (store.GetInt("coins"), store.GetString("name"), store.Condition));

        // The first store has put the file in order again, so the second start finds the same
        // values and has nothing left to repair.
        using var again = new PreferenceStore(StorePath);
        Assert.Equal((coins, name, PreferenceCondition.Whole), (again.GetInt("coins"), again.GetString("name"), again.Condition));
        // A damaged file that was set aside must hold the very bytes that were found. The loop
        // doesn't demand that there is one, since for null there was nothing to set aside.
        foreach (var kept in Directory.GetFiles(folder, "*.unreadable-*"))
            Assert.Equal(damaged, File.ReadAllBytes(kept));
    }

    [Fact]
    public void Without_a_copy_only_the_damaged_values_are_gone()
    {
        // Without its quotes nobody is no JSON value, and with no ".previous" file there is
        // nowhere to take the name from. That makes the store Incomplete and not Restored.
        File.WriteAllText(StorePath, """{ "coins": 12, "name": nobody }""");

        using var store = new PreferenceStore(StorePath);

        Assert.Equal((12, false, PreferenceCondition.Incomplete), (store.GetInt("coins"), store.Has("name"), store.Condition));
    }

    [Fact]
    public async Task A_file_that_another_program_holds_is_read_when_it_lets_go()
    {
        File.WriteAllText(StorePath, """{ "coins": 12 }""");
        // FileShare.None keeps others from opening the file. The lock ends after half a second on
        // another thread, so the constructor below has to go on trying for that long before it
        // gives up.
        var scanner = new FileStream(StorePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var release = Task.Delay(500).ContinueWith(_ => scanner.Dispose(), TaskScheduler.Default);

        using var store = new PreferenceStore(StorePath);

        Assert.Equal((12, PreferenceCondition.Whole), (store.GetInt("coins"), store.Condition));
        await release;
    }

    [Fact]
    public void A_file_that_was_never_read_is_never_written_over()
    {
        const string Text = """{ "coins": 12 }""";
        File.WriteAllText(StorePath, Text);
        // Here the lock outlasts the constructor, so the store starts without having seen the 12.
        using (var scanner = new FileStream(StorePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (var store = new PreferenceStore(StorePath))
        {
            store.SetInt("coins", 0);
            // With the lock gone a write could succeed, and the store must still hold back, as it
            // would replace values it never read. The 0 lives in memory only. The using disposes
            // the scanner a second time, which does nothing.
            scanner.Dispose();
            store.Flush();

            Assert.Equal((0, PreferenceCondition.Unreachable), (store.GetInt("coins"), store.Condition));
        }

        Assert.Equal(Text, File.ReadAllText(StorePath));
    }

    [Fact]
    public async Task Two_stores_on_one_file_never_damage_it()
    {
        using var first = new PreferenceStore(StorePath);
        using var second = new PreferenceStore(StorePath);
        // Puts a file in place before the first reader looks for one.
        first.SetInt("round", 0);
        first.Flush();

        var writers = Task.WhenAll(Task.Run(() => WriteRounds(first)), Task.Run(() => WriteRounds(second)));
        while (!writers.IsCompleted)
        {
            // Opened again and again while both writers replace the file; a file caught half
            // written would show as another condition than Whole.
            using var reader = new PreferenceStore(StorePath);
            Assert.Equal(PreferenceCondition.Whole, reader.Condition);
        }

        await writers;
        // Only the file and its copy may remain: no temporary file left behind, and nothing set
        // aside as unreadable.
        Assert.Equal(["preferences.json", "preferences.json.previous"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());

        static void WriteRounds(PreferenceStore store)
        {
            for (var round = 1; round <= 200; round++)
            {
                // The text grows by 100 letters a round, up to 20,000, so each write of a store is
                // longer than its last.
                store.SetString("ballast", new string('x', round * 100));
                store.SetInt("round", round);
                store.Flush();
            }
        }
    }

    [Fact]
    public void A_folder_in_the_way_is_moved_and_a_text_that_is_no_text_is_saved_all_the_same()
    {
        Directory.CreateDirectory(StorePath);
        using (var store = new PreferenceStore(StorePath))
        {
            // Half of a surrogate pair has no form in UTF-8. It is saved as U+FFFD, the
            // replacement character, and doesn't stop the coins from being saved with it.
            store.SetString("name", "Ann\ud800");
            store.SetInt("coins", 12);
        }

        using var again = new PreferenceStore(StorePath);
        Assert.Equal((12, "Ann\ufffd"), (again.GetInt("coins"), again.GetString("name")));
    }

    [Fact]
    public void Changes_wait_in_memory_while_the_disk_refuses_them_which_is_no_trouble_for_moments()
    {
        File.WriteAllText(Blocked, "");
        var time = new WaitedTime();
        using var store = new PreferenceStore(BlockedPath, time);
        store.SetInt("coins", 12);
        store.Flush();
        // The store forgives refusals for a while: after the first two seconds it isn't blocked
        // yet, after two more it is.
        time.Pass(TimeSpan.FromSeconds(2));
        store.Flush();
        Assert.False(store.IsBlocked);

        time.Pass(TimeSpan.FromSeconds(2));
        store.Flush();
        Assert.True(store.IsBlocked);

        File.Delete(Blocked);
        // One write that succeeds ends the blocked state at once, and it carries the 12 that had
        // waited in memory.
        store.Flush();
        Assert.False(store.IsBlocked);
        Assert.Equal(12, new PreferenceStore(BlockedPath).GetInt("coins"));
    }

    [Theory]
    [InlineData(2.5, true, 12)]
    [InlineData(60, true, 0)]
    [InlineData(2.5, false, 0)]
    public void The_last_write_waits_some_seconds_however_long_others_have_failed(double secondsBlocked, bool isWorthWaiting, int kept)
    {
        File.WriteAllText(Blocked, "");
        var time = new WaitedTime();
        var store = new PreferenceStore(BlockedPath, time) { IsWorthWaiting = isWorthWaiting };
        store.SetInt("coins", 12);
        store.Flush();
        // An hour of refusals must not use up the patience of Dispose, which counts its own wait
        // from its start.
        time.Pass(TimeSpan.FromHours(1));
        store.Flush();

        // The way is cleared once the waiting inside Dispose has moved the clock this far. After
        // 2.5 seconds Dispose is still trying and saves the 12; after 60 it has given up. Where
        // IsWorthWaiting is false, even 2.5 seconds are too long.
        time.CallAfter(TimeSpan.FromSeconds(secondsBlocked), () => File.Delete(Blocked));
        store.Dispose();

        // A kept of 0 stands for nothing saved, because GetInt gives 0 for a key that isn't there.
        Assert.Equal(kept == 0, store.HasLostChanges);
        Assert.Equal(kept, new PreferenceStore(BlockedPath).GetInt("coins"));
    }

    [Fact]
    public void A_program_killed_in_the_middle_of_a_write_leaves_a_whole_file()
    {
        for (var kill = 0; kill < 3; kill++)
        {
            using var writer = StartWriter();
            Assert.True(SpinWait.SpinUntil(() => File.Exists(StorePath), TimeSpan.FromSeconds(60)));
            // The three kills come 50, 87 and 124 ms after the file appears, so they don't all
            // meet the writer at the same point.
            Thread.Sleep(50 + (kill * 37));
            writer.Kill();
            writer.WaitForExit();

            using var store = new PreferenceStore(StorePath);
            Assert.True(store.GetInt("round") > 0);
            // The writer sets these two on either side of the large text and in one group, so
            // different numbers would mean that parts of two rounds got into one file.
            Assert.Equal(store.GetInt("round"), store.GetInt("round again"));
            Assert.Empty(Directory.GetFiles(folder, "*.unreadable-*"));
            // Without this the next round would find the old file at once and wouldn't wait for
            // its own writer.
            File.Delete(StorePath);
        }
    }

    /// <summary>The program that the test above kills.</summary>
    [Fact(Explicit = true)]
    public void Write_until_killed()
    {
        var target = Environment.GetEnvironmentVariable(FolderOfWriter);
        Assert.SkipWhen(target is null, "Only runs in a process of its own.");

        var store = new PreferenceStore(Path.Combine(target, "preferences.json"));
        for (var round = 1; ; round++)
        {
            using (store.ChangeTogether())
            {
                store.SetInt("round", round);
                // Three million letters make a write long enough for a kill to land within it. The
                // letter changes with the round: round 1 writes b, round 26 writes a.
                store.SetString("ballast", new string((char)('a' + (round % 26)), 3_000_000));
                store.SetInt("round again", round);
            }

            store.Flush();
        }
    }

    private Process StartWriter()
    {
        // The test program is an executable that can run a single test by name; "-explicit only"
        // is needed because the test it should run is marked Explicit.
        var program = Path.Combine(AppContext.BaseDirectory, "Engine.Tests" + (OperatingSystem.IsWindows() ? ".exe" : ""));
        var start = new ProcessStartInfo(program)
        {
            RedirectStandardOutput = true,
            ArgumentList = { "-explicit", "only", "-method", $"{typeof(PreferenceStoreTests).FullName}.{nameof(Write_until_killed)}" },
            Environment = { [FolderOfWriter] = folder },
        };
        return Process.Start(start)!;
    }

    /// <summary>Time that only passes when somebody waits.</summary>
    private sealed class WaitedTime : TimeProvider
    {
        private TimeSpan now;
        /// <summary>
        /// MaxValue means that no call is arranged, as the clock doesn't get that far.
        /// </summary>
        private TimeSpan callTime = TimeSpan.MaxValue;
        private Action? call;

        /// <summary>
        /// One timestamp unit is one TimeSpan tick, so the elapsed time worked out from two
        /// timestamps is exactly what was passed.
        /// </summary>
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => now.Ticks;

        /// <summary>
        /// Whoever asks for a timer counts as waiting: the clock jumps ahead by the due time, and
        /// the real timer then fires without delay. A wait of seconds thus costs hardly any real
        /// time, yet shows in full in GetTimestamp.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            Pass(dueTime);
            return base.CreateTimer(callback, state, TimeSpan.Zero, period);
        }

        public void CallAfter(TimeSpan wait, Action action) => (callTime, call) = (now + wait, action);

        /// <summary>
        /// The arranged call runs in here, on the thread that waits, so its effect is there before
        /// the timer fires and the waiting code tries again.
        /// </summary>
        public void Pass(TimeSpan wait)
        {
            now += wait;
            if (now >= callTime)
                call?.Invoke();
        }
    }
}
