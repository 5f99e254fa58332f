/*
 * Checks how a ContentStore shares, releases, forgets and retries what it loads, using small text
 * notes in a temporary folder. Decode stands at the centre: it counts its runs in decoded, so a
 * test can tell a shared object from a second read, and it waits at the mayDecode gate, so a test
 * can hold a load open. An empty note makes it throw, which serves as the broken file.
 */
using Engine.Content;

namespace Engine.Tests.Content;

public sealed class ContentStoreTests : IDisposable
{
    private readonly TestFolder folder = new();
    /// <summary>
    /// Starts open; a test that closes it must open it again before a blocking Load, or that Load
    /// waits forever.
    /// </summary>
    private readonly ManualResetEventSlim mayDecode = new(true);
    private readonly ContentStore content;
    private int decoded;

    public ContentStoreTests()
    {
        folder.Write("notes/a.txt", "first").Write("notes/b.txt", "second").Write("notes/bad.txt", "");
        content = new ContentStore(new ContentIndex(folder));
        content.AddType("notes", ".txt", Decode);
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task Loads_that_overlap_share_one_object()
    {
        // With the gate closed, the first load can't finish before the second asks for the same
        // key. Cancelling the second must end only its own wait, not the decoding that the first
        // relies on.
        mayDecode.Reset();
        var background = content.LoadAsync<Note>("a");
        using var impatient = new CancellationTokenSource();
        var cancelled = content.LoadAsync<Note>("a", impatient.Token);
        impatient.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => cancelled);

        mayDecode.Set();

        Assert.Same(content.Load<Note>("a"), await background);
        Assert.Equal(1, decoded);
    }

    [Fact]
    public void Releasing_takes_nothing_from_those_who_still_use_it()
    {
        var used = content.Load<Note>("a");
        // After the release, used is the only strong reference here. The store must still find the
        // living object through it instead of decoding a second copy.
        content.Release(ContentKey.Of<Note>("a"));
        GC.Collect();

        Assert.Same(used, content.Load<Note>("a"));
    }

    [Fact]
    public void Released_objects_leave_the_memory_once_nobody_uses_them()
    {
        // The load happens in a method of its own, so that no local here keeps the note alive
        // through the collection.
        var kept = LoadAndRelease();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();

        Assert.False(kept.TryGetTarget(out _));
    }

    [Fact]
    public void What_is_forgotten_is_read_anew_also_while_somebody_uses_it()
    {
        var used = content.Load<Note>("a");
        folder.Write("notes/a.txt", "changed");
        // Release alone would still hand out the living object, so Forget is what makes the next
        // Load read the file. The old object keeps its text.
        content.Release(ContentKey.Of<Note>("a"));
        content.Forget();

        Assert.Equal(("first", "changed"), (used.Text, content.Load<Note>("a").Text));
    }

    [Fact]
    public async Task Progress_counts_the_keys_that_are_done()
    {
        var reports = new List<float>();

        await content.LoadAllAsync([ContentKey.Of<Note>("a"), ContentKey.Of<Note>("b")], new Reporter(reports));

        // The two loads may finish on different threads and report in either order, so the values
        // are sorted: one of two keys is 0.5, both are 1.
        Assert.Equal([0.5f, 1], reports.Order());
        Assert.Equal(2, decoded);
    }

    [Fact]
    public async Task A_failure_names_the_file_and_is_tried_again()
    {
        // The failure must not be remembered: after the file is mended, the same key loads without
        // Release or Forget.
        Assert.Contains("notes/bad.txt", (await Assert.ThrowsAsync<ContentException>(() => content.LoadAsync<Note>("bad"))).Message);
        folder.Write("notes/bad.txt", "mended");

        Assert.Equal("mended", content.Load<Note>("bad").Text);
    }

    /// <summary>
    /// One key has a file that can't be decoded, the other has no file at all. Both give null, and
    /// asking twice must log just once.
    /// </summary>
    [Theory]
    [InlineData("bad")]
    [InlineData("missing")]
    public void What_the_game_can_do_without_is_missed_with_one_word_about_it(string key)
    {
        using var log = new LogLines($"notes/{key}.txt");

        Assert.Null(content.LoadOptional<Note>(key, "Nobody reads it."));
        Assert.Null(content.LoadOptional<Note>(key, "Nobody reads it."));

        Assert.EndsWith("Nobody reads it.", Assert.Single(log.All));
    }

    /// <summary>
    /// The first key would lead to an existing file if it were simply joined to a path, and the
    /// second differs from a listed one only in case.
    /// </summary>
    [Theory]
    [InlineData("../notes/a")]
    [InlineData("A")]
    [InlineData("missing")]
    public void Only_listed_files_can_be_reached(string key)
    {
        Assert.False(content.Has<Note>(key));
        Assert.Throws<ContentException>(() => content.Load<Note>(key));
    }

    private WeakReference<Note> LoadAndRelease()
    {
        var note = new WeakReference<Note>(content.Load<Note>("b"));
        content.Release(ContentKey.Of<Note>("b"));
        return note;
    }

    private Note Decode(ContentFile file)
    {
        mayDecode.Wait();
        // Loads may decode on several threads at once, so a plain increment could lose a count.
        Interlocked.Increment(ref decoded);
        using var reader = new StreamReader(file.Open());
        return new Note(reader.ReadLine() ?? throw new InvalidDataException("The note is empty."));
    }

    private sealed record Note(string Text);

    private sealed class Reporter(List<float> reports) : IProgress<float>
    {
        public void Report(float value)
        {
            // Reports can arrive from several threads at once, and List isn't made for that.
            lock (reports)
                reports.Add(value);
        }
    }
}
