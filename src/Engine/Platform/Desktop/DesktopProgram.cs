using Engine.Platform.Unattended;

namespace Engine.Platform.Desktop;

/// <summary>Runs a game in a window, from the arguments to the exit code.</summary>
public static class DesktopProgram
{
    private const int Failed = 1;
    private const int Misused = 2;

    public static int Run(IGame game, string[] arguments)
    {
        if (arguments.Contains("--help"))
        {
            Console.WriteLine(CommandLine.Help);
            return 0;
        }

        try
        {
            return Run(game, CommandLine.Parse(arguments));
        }
        catch (UsageException mistake)
        {
            Console.Error.WriteLine(mistake.Message);
            return Misused;
        }
        catch (PlatformException failure)
        {
            Console.Error.WriteLine(failure.Message);
            return Failed;
        }
    }

    private static int Run(IGame game, HostOptions options)
    {
        using var crashReport = new CrashReport($"{game.Name} {Folders.Version(game)}", options.DataFolder ?? Folders.UserData(game.Name));
        try
        {
            using var session = new DesktopSession(game, options, crashReport);
            return session.Run() ? 0 : Failed;
        }
        catch (Exception exception) when (exception is not (UsageException or PlatformException))
        {
            crashReport.Write(exception);
            return Failed;
        }
    }
}
