using Engine.Platform.Unattended;

namespace Engine.Platform.Desktop;

/// <summary>Runs a game in a window, from the arguments to the exit code.</summary>
public static class DesktopProgram
{
    private const int Failed = 1;
    private const int Misused = 2;

    public static int Run(IGame game, string[] arguments)
    {
        Terminal.Join();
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
    }

    private static int Run(IGame game, HostOptions options)
    {
        var dataFolder = options.DataFolder ?? Folders.UserData(game.Name);
        using var crashReport = new CrashReport($"{game.Name} {Folders.Version(game)}", dataFolder);
        // What fails in another thread ends the program without coming back here.
        AppDomain.CurrentDomain.UnhandledException += (_, _) => Tell(crashReport.Summary);
        try
        {
            var isDone = RunSession(game, options, dataFolder, crashReport);
            // The session has closed its window, and tried to save what the player had reached.
            Tell(crashReport.Summary);
            return isDone && crashReport.Summary is null ? 0 : Failed;
        }
        catch (PlatformException failure)
        {
            Log.Error(failure.Message);
            Tell(failure.Message);
            return failure.ExitCode;
        }

        void Tell(string? message)
        {
            if (message is not null && !options.IsUnattended)
                MessageBox.Show(game.Name, message);
        }
    }

    private static bool RunSession(IGame game, HostOptions options, string dataFolder, CrashReport crashReport)
    {
        // Before anything reads the data or writes to it.
        using var dataLock = DataFolderLock.Take(game.Name, dataFolder);
        try
        {
            using var session = new DesktopSession(game, options, crashReport);
            return session.Run();
        }
        catch (Exception exception) when (exception is not (UsageException or PlatformException))
        {
            crashReport.Write(exception);
            return false;
        }
    }
}
