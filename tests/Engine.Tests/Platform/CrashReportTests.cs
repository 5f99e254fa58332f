using Engine.Platform;

namespace Engine.Tests.Platform;

public sealed class CrashReportTests
{
    [Fact]
    public void A_crash_leaves_version_stack_and_log()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using (var report = new CrashReport("Small game 1.2", folder))
        {
            Log.Info("The last thing that went well.");
            report.Write(new InvalidOperationException("Out of luck."));
        }

        var text = File.ReadAllText(Assert.Single(Directory.GetFiles(folder)));
        Directory.Delete(folder, recursive: true);

        Assert.StartsWith("Small game 1.2", text);
        Assert.Contains("InvalidOperationException: Out of luck.", text);
        Assert.Contains("The last thing that went well.", text);
    }
}
