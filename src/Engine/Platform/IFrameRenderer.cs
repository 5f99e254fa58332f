namespace Engine.Platform;

/// <summary>What draws the finished frame. The host calls it once a frame, after everything else of the frame.</summary>
public interface IFrameRenderer : IDisposable
{
    /// <summary>Draw calls and triangles of the last frame.</summary>
    DrawFigures Figures { get; }

    /// <summary>Draws the world into the window's back buffer. The host then shows it.</summary>
    void Draw();
}

public readonly record struct DrawFigures(int DrawCalls, int Triangles);

/// <summary>The OpenGL context that is current on the main thread.</summary>
/// <param name="GetProcAddress">Finds a function by name; 0 when the driver lacks it.</param>
/// <param name="Major">4 with <paramref name="Minor"/> 3 where there are compute shaders, else 3.3.</param>
public sealed record GraphicsContext(Func<string, nint> GetProcAddress, int Major, int Minor)
{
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
