namespace Engine.Platform;

/// <summary>The running program as the system sees it: pause, quit, and where its files are.</summary>
public sealed class Application
{
    /// <summary>The window was hidden or shown again. What listeners save when it hides is on the disk right after it.</summary>
    public event Action<bool>? PauseChanged;

    /// <summary>The program ends: scenes are still complete, and what must be kept is saved now.</summary>
    public event Action? Quitting;

    public required string Name { get; init; }

    public required string Version { get; init; }

    /// <summary>Where preferences and everything else that lasts is written.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The game's own files, which are only read.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Whether developers have started it with <c>--debug</c>.</summary>
    public bool IsDebugging { get; init; }

    /// <summary>Whether the window is hidden; no frames run then.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>Whether keys go to this window. Without it frames go on, since it may still be seen.</summary>
    public bool HasFocus { get; set; } = true;

    public bool IsQuitting { get; private set; }

    /// <summary>See <see cref="Fail"/>.</summary>
    public Exception? Failure { get; private set; }

    public Clipboard Clipboard { get; internal set; } = new();

    /// <summary>How the system opens an address. It would also start a program that one names, so ask <see cref="OpenPage"/>.</summary>
    public Func<string, bool> OpenAddress { private get; set; } = static _ => false;

    /// <summary>Frames a second; the display's own rate is never exceeded.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>Brings stored data to the disk: the system may end a program that nobody looks at.</summary>
    internal Action? Flush { get; set; }

    /// <summary>Shows a page of the web in the player's browser. False when that fails, as without a window, or for what is no such page.</summary>
    public bool OpenPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page)
            && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp)
            && OpenAddress(address);

    /// <summary>Ends the program after this frame.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>
    /// Ends the program because it can't go on, as when the game's world can't be built. The player reads the reason, so
    /// its message should say what is wrong and where.
    /// </summary>
    public void Fail(Exception reason) => Failure ??= reason;

    /// <summary>Saves everything at once: the system ends the program before another frame runs.</summary>
    internal void EndNow()
    {
        RaiseQuitting();
        Flush?.Invoke();
    }

    internal void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;

        IsPaused = paused;
        PauseChanged?.Invoke(paused);
        if (paused)
            Flush?.Invoke();
    }

    internal void RaiseQuitting()
    {
        IsQuitting = true;
        // Only once: after EndNow the program may still come to its ordinary end.
        var listeners = Quitting;
        Quitting = null;
        // One that fails must not keep the others from saving.
        listeners.Raise(nameof(Quitting));
    }
}
