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
            using var session = new DesktopSession(game, CommandLine.Parse(arguments));
            return session.Run() ? 0 : Failed;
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
}
