namespace Engine.Platform;

/// <summary>What draws the finished frame. The host calls it once a frame, after everything else of the frame.</summary>
public interface IFrameRenderer : IDisposable
{
    /// <summary>Draw calls and triangles of the last frame.</summary>
    DrawFigures Figures { get; }

    /// <summary>Draws the world. Where the processor does that, it may still be painting when this returns.</summary>
    void Draw();

    /// <summary>Waits until the whole picture is in the window's back buffer, to be read from there.</summary>
    void Finish();

    /// <summary>Lets the window show the picture.</summary>
    /// <param name="atOnce">Or, if it isn't ready, while the next one is drawn.</param>
    void Show(bool atOnce);
}

public readonly record struct DrawFigures(int DrawCalls, int Triangles);

/// <summary>The OpenGL context that is current on the main thread.</summary>
/// <param name="GetProcAddress">Finds a function by name; 0 when the driver lacks it.</param>
/// <param name="Major">4 with <paramref name="Minor"/> 3 where there are compute shaders, else 3.3.</param>
public sealed record GraphicsContext(Func<string, nint> GetProcAddress, int Major, int Minor)
{
    /// <summary>Lets the window show its back buffer.</summary>
    public required Action Show { get; init; }

    /// <summary>Makes a further one for another thread, or null where the system gives none. To be called on the main thread.</summary>
    public Func<ISideContext?>? OpenSide { get; init; }
}

/// <summary>A further context with nothing to be seen, for another thread than the window's.</summary>
public interface ISideContext : IDisposable
{
    Func<string, nint> GetProcAddress { get; }

    /// <summary>From now on the calling thread draws on it. False when the system doesn't let it.</summary>
    bool Enter();

    /// <summary>To be called there at the end.</summary>
    void Leave();
}
