/*
 * Runs the methods of Example as tests within a test and compares how they fail. The theory builds
 * an xUnit test case for one method and hands it to the runner with Results as message bus, which
 * gathers the failure messages. Example holds a LoggedErrors, whose check after the inner test
 * turns unseen errors into such messages.
 */
using Xunit.Sdk;
using Xunit.v3;

namespace Game.Tests;

public sealed class LoggedErrorsTests
{
    [Theory]
    [InlineData(nameof(Example.Leaves_an_error), "neither read nor expected:\nIt broke")]
    [InlineData(nameof(Example.Reads_too_early), "neither read nor expected:\nIt broke")]
    [InlineData(nameof(Example.Ends_with_an_error), "neither read nor expected:\nThe end broke")]
    [InlineData(nameof(Example.Expects_what_never_comes), "It broke")]
    [InlineData(nameof(Example.Fails_by_itself), "Its own reason")]
    [InlineData(nameof(Example.Reads_one_and_expects_another), null)]
    [InlineData(nameof(Example.Hears_another_test), null)]
    public async Task Errors_that_a_test_leaves_unseen_fail_it_unless_it_has_a_reason_of_its_own(string example, string? reason)
    {
        var tests = ((IXunitTest)TestContext.Current.Test!).TestCase.TestCollection;
        var method = new XunitTestMethod(new XunitTestClass(typeof(Example), tests), typeof(Example).GetMethod(example)!, []);
        var results = new Results();
        // Taken before the inner test begins, so that what runs in this context counts as written
        // by the outer test.
        Example.AnotherTest = ExecutionContext.Capture();

        await XunitRunnerHelper.RunXunitTestCase(
            new XunitTestCase(method, example, example, @explicit: false), results, new CancellationTokenSource(), ExceptionAggregator.Create(),
            ExplicitOption.Off, []);

        // A single message is demanded, so a test that fails by itself must not get the unseen
        // error as a second reason.
        if (reason is null)
            Assert.Empty(results.Reasons);
        else
            Assert.Contains(reason, Assert.Single(results.Reasons));
    }

    private sealed class Results : IMessageBus
    {
        public List<string> Reasons { get; } = [];

        public bool QueueMessage(IMessageSinkMessage message)
        {
            if (message is ITestFailed failed)
                Reasons.AddRange(failed.Messages);

            // Tells the runner to go on.
            return true;
        }

        public void Dispose()
        {
        }
    }

    /// <summary>Tests that only the one above runs.</summary>
    private sealed class Example : IDisposable
    {
        private readonly LoggedErrors errors = new();
        private bool isEndBroken;

        public static ExecutionContext? AnotherTest { get; set; }

        public void Dispose()
        {
            // Must come before the errors are disposed of, as nothing is kept after that.
            if (isEndBroken)
                Log.Error("The end broke");

            errors.Dispose();
        }

        public void Leaves_an_error() => Log.Error("It broke");

        public void Reads_too_early()
        {
            // Reading marks what was logged so far, here nothing, so the error after it stays
            // unseen.
            Assert.Empty(errors);
            Log.Error("It broke");
        }

        public void Ends_with_an_error() => isEndBroken = true;

        public void Expects_what_never_comes() => errors.Expect("It broke");

        public void Fails_by_itself()
        {
            Log.Error("It broke");
            Assert.Fail("Its own reason");
        }

        public void Reads_one_and_expects_another()
        {
            Log.Error("It broke");
            // Marks the first error as read; the second is covered by the announcement.
            Assert.Single(errors);
            errors.Expect("again");
            Log.Error("It broke again");
        }

        /// <summary>
        /// Logs while the outer test is the current one, so the error is not kept for this test.
        /// </summary>
        public void Hears_another_test() => ExecutionContext.Run(AnotherTest!, static _ => Log.Error("It broke late"), null);
    }
}
