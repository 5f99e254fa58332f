using System.Collections;
using System.Collections.Concurrent;
using Xunit.Sdk;

namespace Game.Tests;

/// <summary>
/// What is logged as an error while this lives. A test that leaves some of it unseen fails after its end: it must read an error after it was
/// logged, or <see cref="Expect"/> it. A test that fails by itself keeps its own reason.
/// </summary>
public sealed class LoggedErrors : IReadOnlyCollection<string>, IDisposable
{
    private static readonly List<LoggedErrors> OfThisTest = [];

    private readonly ConcurrentQueue<string> all = [];
    private readonly List<string> expected = [];
    private readonly ITest? test = TestContext.Current.Test;
    private int readCount;

    public LoggedErrors()
    {
        OfThisTest.Add(this);
        Log.Written += Keep;
    }

    public int Count => Read().Length;

    /// <summary>Call it after each test, when all that it started has ended.</summary>
    public static void EndTest(bool hasFailed)
    {
        LoggedErrors[] ended = [.. OfThisTest];
        OfThisTest.Clear();
        // A game that could not begin has not ended either.
        Array.ForEach(ended, static errors => errors.Dispose());
        if (!hasFailed)
            Array.ForEach(ended, static errors => errors.Check());
    }

    /// <summary>Announces errors that the test provokes. Whatever is announced must come.</summary>
    /// <param name="parts">Of what they say.</param>
    public void Expect(params ReadOnlySpan<string> parts) => expected.AddRange(parts);

    public IEnumerator<string> GetEnumerator() => Read().AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose() => Log.Written -= Keep;

    private string[] Read()
    {
        var soFar = all.ToArray();
        readCount = soFar.Length;
        return soFar;
    }

    private void Check()
    {
        var unseen = all.Skip(readCount).Where(error => !expected.Any(error.Contains)).ToList();
        Assert.True(unseen.Count == 0, $"Logged as errors, and neither read nor expected:\n{string.Join('\n', unseen)}");
        Assert.All(expected, part => Assert.Contains(all, error => error.Contains(part)));
    }

    private void Keep(LogEntry entry)
    {
        // What an earlier test left running in other threads may still fail.
        var isOfThisTest = TestContext.Current.Test is not { } writer || writer == test;
        if (entry.Level == LogLevel.Error && isOfThisTest)
            all.Enqueue($"{entry.Message} {entry.Exception}");
    }
}
