using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

// The hub, the save store and other facades are static: one game at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestFramework(typeof(Game.Tests.SharedTests))]

namespace Game.Tests;

/// <summary>
/// Lets several processes share the tests, since each can hold one game at a time. Each takes the next class that nobody has begun, and notes
/// it in the folder that the variable TAKEN_TESTS names. Without that, a process runs all tests.
/// </summary>
public sealed class SharedTests : XunitTestFramework
{
    private static readonly string? Taken = System.Environment.GetEnvironmentVariable("TAKEN_TESTS");

    public SharedTests() => XunitTestRunner.Instance = new TestRunner();

    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) =>
        Taken is null ? base.CreateExecutor(assembly) : new Executor(new XunitTestAssembly(assembly));

    private static bool Take(IXunitTestCollection tests)
    {
        var note = Path.Combine(Taken!, tests.UniqueID);
        try
        {
            // Only one process can make a file that isn't there yet.
            File.Open(note, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(note))
        {
            return false;
        }
    }

    private sealed class Executor(IXunitTestAssembly tests) : XunitTestFrameworkExecutor(tests)
    {
        public override async ValueTask RunTestCases(
            IReadOnlyCollection<IXunitTestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions,
            CancellationToken cancellationToken) =>
            await new Runner().Run(TestAssembly, testCases, executionMessageSink, executionOptions, cancellationToken);
    }

    private sealed class Runner : XunitTestAssemblyRunner
    {
        protected override ValueTask<RunSummary> RunTestCollection(
            XunitTestAssemblyRunnerContext ctxt, IXunitTestCollection testCollection, IReadOnlyCollection<IXunitTestCase> testCases) =>
            Take(testCollection) ? base.RunTestCollection(ctxt, testCollection, testCases) : default;
    }

    private sealed class TestRunner : XunitTestRunner
    {
        protected override async ValueTask<TimeSpan> RunTest(XunitTestRunnerContext ctxt)
        {
            var duration = await base.RunTest(ctxt);
            LoggedErrors.EndTest(ctxt.Aggregator.HasExceptions);
            return duration;
        }
    }
}
