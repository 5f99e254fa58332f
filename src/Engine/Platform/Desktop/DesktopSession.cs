/*
 * Holds what one run needs around the game host and drives it frame by frame. The constructor
 * installs the game, then sets up window, controllers, haptics, pacing and sound; Run creates the
 * renderer, starts the host and calls Frame until the application is quitting. A frame waits,
 * pumps window events, updates the host, lets haptics and sound follow, and then draws. Signals, a
 * frame limit or the last screenshot only set the quitting flag, and Dispose saves before it
 * closes devices and window.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Audio;
using Engine.Content;
using Engine.Graphics;
using Engine.Haptics;
using Engine.Platform.Unattended;
using Engine.Preferences;
using SDL;
using SkiaSharp;

namespace Engine.Platform.Desktop;

/// <summary>The window, the sound device and the loop of one run.</summary>
internal sealed class DesktopSession : IDisposable
{
    private const double LongestStartSeconds = 60;
    private const double FixedFrameSeconds = 1 / 60.0;

    private readonly HostOptions options;
    private readonly Window window;
    private readonly GameHost host;
    private readonly PreferenceStore preferences;
    private readonly CrashReport crashReport;
    private readonly WindowEvents events;
    private readonly GameControllers controllers;
    private readonly ControllerHaptics haptics;

    /// <summary>Null unless an input file plugs it in.</summary>
    private readonly VirtualController? virtualController;
    private readonly FramePacer pacer;
    private readonly Screenshots screenshots;
    private readonly RunStatistics statistics;
    /// <summary>
    /// Once the constructor is through, either this or the frame sound is set, not both.
    /// </summary>
    private readonly SoundDevice? device;
    private readonly FrameSound? frameSound;
    private readonly List<PosixSignalRegistration> signals = [];
    /// <summary>
    /// Set at the end of Dispose; on Windows a signal handler waits for it.
    /// </summary>
    private readonly ManualResetEventSlim ended = new();
    private readonly IDisposable? sessionEnd;

    /// <summary>Null when the command line has a say in it.</summary>
    private readonly WindowMemory? memory;
    /// <summary>
    /// Null until Run creates it, so Dispose must cope with a run that failed earlier.
    /// </summary>
    private IFrameRenderer? renderer;

    public DesktopSession(IGame game, HostOptions options, CrashReport crashReport)
    {
        this.crashReport = crashReport;
        this.options = options;
        host = new GameHost(game, options, MachineInfo.Read());
        if (options.FixedFrame)
            host.World.AddModule<TimeProvider>(new FrameTime(host.World.Clock));

        // What the game prepares on other threads goes on while the driver loads.
        host.Install();
        preferences = host.World.Get<PreferenceStore>();
        // Without a memory, such a run neither takes over the player's window size nor overwrites
        // it in Dispose.
        if (options is { Size: null, IsUnattended: false })
            memory = new WindowMemory(preferences);

        window = new Window(game.Name, options.Size, memory?.Size);
        if (memory is { IsMaximized: true })
            window.Maximize();

        if (memory is { FillsScreen: true })
            window.ToggleFullScreen();

        window.ApplyTo(host.Screen);
        MachineInfo.AddGraphics(host.World.Get<SystemInfo>(), window.Context);
        controllers = new GameControllers(host);
        // The haptics installed so far give way to the controller's, which can't be made earlier
        // because they need the host and its controllers.
        host.World.EndModule<IHaptics>();
        host.World.AddModule<IHaptics>(haptics = new ControllerHaptics(controllers, host));
        if (options.Input.Any(static input => input.Event is { IsOfController: true }))
        {
            virtualController = new VirtualController();
            host.PlayController = virtualController.Play;
        }

        events = new WindowEvents(window, host, controllers);
        pacer = new FramePacer(window, usesDisplay: !options.IsUnattended);
        screenshots = new Screenshots(host, window.Context);
        statistics = new RunStatistics(host);
        // A device plays in real time, which fits neither fixed frames nor a sound file. Where
        // none is opened, the frame sound takes over and is driven by EndFrame in each frame.
        if (!options.FixedFrame && options.SoundFile is null)
            device = SoundDevice.TryOpen(host.Mixer);

        if (device is null)
            frameSound = new FrameSound(host.Mixer, host.World.Clock, options.SoundFile is { } path ? Folders.CreateFile(path) : null);

        SetIcon();
        host.Application.Clipboard = new SystemClipboard();
        host.Application.OpenAddress = static address => SDL3.SDL_OpenURL(address);
        host.Application.PauseChanged += paused => device?.Hold(paused);
        QuitOn(PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP);
        // Here the saving happens within the callback, through EndNow, because no further frame
        // can be counted on.
        if (OperatingSystem.IsWindows())
            sessionEnd = new WindowsSessionEnd(window.SystemHandle, () => host.World.Run(host.Application.EndNow));
    }

    /// <summary>False when an unattended run did not do what it was asked for, or when the saved game could not be reached.</summary>
    public bool Run()
    {
        // A UsageException passes through, since the caller answers it with its own exit code.
        // Other failures are written as a crash here, while the window is still open; the player
        // is told after Dispose.
        try
        {
            renderer = host.Game.CreateRenderer(host, window.Context);
            host.Start();
            while (!host.Application.IsQuitting)
                Frame();

            if (options.StatsFile is { } path)
                statistics.Write(path, virtualController?.Describe());

            return screenshots.AreComplete() && preferences.Condition != PreferenceCondition.Unreachable;
        }
        catch (Exception exception) when (exception is not UsageException)
        {
            crashReport.Write(exception);
            return false;
        }
    }

    public void Dispose()
    {
        // The window's state goes into the preferences, so this must come before the host is
        // disposed, which saves them, and while the window still exists.
        memory?.Keep(window);
        // Before all else that ends, because it saves what the player has reached.
        host.Dispose();
        // Known only after the host has tried to save. The added message also turns the exit code
        // into a failure, even if Run returned true.
        if (preferences.HasLostChanges)
        {
            crashReport.Add(
                "Sorry, your latest progress could not be saved.\n\n"
                    + $"The disk may be full, or this folder write-protected:\n{host.Application.DataFolder}");
        }

        controllers.Dispose();
        virtualController?.Dispose();
        device?.Dispose();
        frameSound?.Dispose();
        // The renderer draws with the window's context, so it goes before the window.
        renderer?.Dispose();
        sessionEnd?.Dispose();
        window.Dispose();
        ended.Set();
        // Last, because a second Ctrl+C must not cut the saving short.
        signals.ForEach(static signal => signal.Dispose());
    }

    private void Frame()
    {
        var began = Stopwatch.GetTimestamp();
        var elapsed = WaitForFrame();
        HeavyWork.Report("waiting for the next frame", began);
        events.Pump();
        // A hidden window blocks the loop here. The time measured above is dropped and the pacer
        // restarted, so that the game doesn't get the hidden time as one huge frame.
        if (host.Application.IsPaused)
        {
            events.WaitUntilShown();
            pacer.Restart();
            return;
        }

        statistics.BeginFrame();
        host.Frame(elapsed);
        haptics.EndFrame();
        frameSound?.EndFrame();
        statistics.EndUpdate();
        // The update above has run in any case. While an unattended run with fixed frames is still
        // covered, only frames 0, 8, 16 and so on are drawn; screenshots and drawing figures are
        // left out along with the others.
        if (IsWorthDrawing())
            Draw();

        // An unattended run opens controllers only if its input plays a virtual one. IsOpen keeps
        // the search from being repeated in each frame.
        if (host.HasBeenIdle && !controllers.IsOpen && (!options.IsUnattended || virtualController is not null))
            OpenControllers();

        if (host.FramesSinceIdle >= options.Frames || (options.EndsWithLastShot && screenshots.AreAllTaken))
            host.Application.Quit();

        // Keeps an unattended run from hanging forever in loading. The exception ends up in Run,
        // which writes a crash report and returns false.
        if (options.IsUnattended && !host.HasBeenIdle
            && Stopwatch.GetElapsedTime(options.StartedAt).TotalSeconds > LongestStartSeconds)
            throw new TimeoutException($"The idle screen did not stand after {LongestStartSeconds} s.");
    }

    private void Draw()
    {
        var began = Stopwatch.GetTimestamp();
        renderer!.Draw();
        HeavyWork.Report("drawing", began);
        // Shots are taken after drawing and before showing. They cost time, so the statistics are
        // told that such a frame is not ordinary.
        var tookShot = screenshots.TakeDue(renderer);
        began = Stopwatch.GetTimestamp();
        renderer.Show(atOnce: pacer.HasTime);
        HeavyWork.Report("waiting for the picture", began);
        statistics.EndFrame(renderer.Figures, isOrdinary: !tookShot);
    }

    /// <summary>Once the idle screen is to be seen, so that no start takes longer.</summary>
    private void OpenControllers()
    {
        var began = Stopwatch.GetTimestamp();
        controllers.Open();
        HeavyWork.Report("looking for game controllers", began);
        // The search may take long, and without a restart its time would count towards the next
        // frame.
        pacer.Restart();
    }

    /// <summary>While an unattended run loads, a picture now and then is enough to prepare what the idle screen shows.</summary>
    private bool IsWorthDrawing() =>
        host.HasBeenIdle || options is not { FixedFrame: true, IsUnattended: true } || !RenderScene.Of(host.World).IsCovered
        || host.World.Clock.FrameCount % 8 == 0;

    private double WaitForFrame()
    {
        // Nobody watches an unattended run of fixed frames, so it goes as fast as it can.
        if (options is { FixedFrame: true, IsUnattended: true })
            return FixedFrameSeconds;

        // Fixed frames that someone watches are still paced in real time, but the game gets 1/60 s
        // however long the wait was.
        var elapsed = pacer.WaitForFrame(host.Application.TargetFrameRate);
        return options.FixedFrame ? FixedFrameSeconds : elapsed;
    }

    private void SetIcon()
    {
        if (host.World.Get<ContentStore>().Index.Find(host.Game.Icon) is not { } file)
            return;

        // Reads only size and format first, then has the decoder convert to 8-bit RGBA with
        // straight alpha, whatever the file holds.
        var format = SKBitmap.DecodeBounds(file.Path) with { ColorType = SKColorType.Rgba8888, AlphaType = SKAlphaType.Unpremul };
        using var picture = SKBitmap.Decode(file.Path, format);
        if (picture is null)
            Log.Warning($"{file.Name} is damaged, so the window has no icon.");
        else
            window.SetIcon(picture);
    }

    /// <summary>Ctrl+C, a logout or a closed terminal end the program as its window's cross does.</summary>
    private void QuitOn(params ReadOnlySpan<PosixSignal> reasons)
    {
        foreach (var reason in reasons)
        {
            signals.Add(PosixSignalRegistration.Create(reason, context =>
            {
                // Keeps the runtime from ending the process at once. The handler runs on another
                // thread, so it only sets the flag; the loop finishes its frame and Dispose does
                // the saving.
                context.Cancel = true;
                host.Application.Quit();
                // Windows ends the program as soon as this returns, or after 5 s.
                if (OperatingSystem.IsWindows())
                    ended.Wait();
            }));
        }
    }
}
