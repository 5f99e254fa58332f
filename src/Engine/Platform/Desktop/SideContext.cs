using SDL;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>Belongs to a small window that never shows.</summary>
internal sealed unsafe class SideContext : ISideContext
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    /// <summary>To be made on the main thread, which keeps the context that it has.</summary>
    private SideContext()
    {
        var mainWindow = SDL_GL_GetCurrentWindow();
        var mainContext = SDL_GL_GetCurrentContext();
        window = SDL_CreateWindow("", 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        context = window is null ? null : SDL_GL_CreateContext(window);
        SDL_GL_MakeCurrent(mainWindow, mainContext).Require();
    }

    /// <summary>Null where the system gives no second one.</summary>
    public static SideContext? TryOpen()
    {
        var opened = new SideContext();
        if (opened.context is not null)
            return opened;

        opened.Dispose();
        return null;
    }

    public Func<string, nint> GetProcAddress { get; } = static name => SDL_GL_GetProcAddress(name);

    public bool Enter() => SDL_GL_MakeCurrent(window, context);

    public void Leave() => SDL_GL_MakeCurrent(null, null);

    public void Dispose()
    {
        if (context is not null)
            SDL_GL_DestroyContext(context);

        if (window is not null)
            SDL_DestroyWindow(window);
    }
}
