/*
 * Checks that Log.Error survives an error stream whose writes throw: the caller must see no
 * exception, and the message must still reach LogLines.
 */
namespace Engine.Tests.Diagnostics;

public sealed class LogTests
{
    [Fact]
    public void A_log_that_leads_to_a_full_disk_stops_nobody_and_is_heard_all_the_same()
    {
        using var lines = new LogLines("Something went wrong");
        var terminal = Console.Error;
        Console.SetError(new FullDisk());
        try
        {
            Log.Error("Something went wrong.");
        }
        finally
        {
            // Console.Error belongs to the whole process, so it is put back even if the call
            // throws.
            Console.SetError(terminal);
        }

        Assert.Single(lines.All);
    }

    private sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }
}
