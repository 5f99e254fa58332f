using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>The system's window with its OpenGL context.</summary>
internal sealed unsafe class Window : IDisposable
{
    private readonly SDL_Window* handle;
    private readonly SDL_GLContextState* context;
    private (int Width, int Height) ownSize;

    /// <param name="exactSize">Null for one that grows with what the player has set for all programs.</param>
    /// <param name="ownSize">What grows so; null for the usual size.</param>
    /// <param name="isHidden">For pictures that nobody looks at.</param>
    public Window(string title, (int Width, int Height)? exactSize = null, (int Width, int Height)? ownSize = null, bool isHidden = false)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO).Require();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var wanted = exactSize ?? Scaled(ownSize ?? Screen.UsualSize, ScaleOf(SDL_GetPrimaryDisplay()));
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (isHidden)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;

        if (!TryCreate(title, wanted, flags, 4, 3, out handle, out context) && !TryCreate(title, wanted, flags, 3, 3, out handle, out context))
            throw new PlatformException($"{title} needs a graphics driver with OpenGL 3.3, and this computer offers none ({SDL_GetError()}).");

        if (!isHidden)
            PutOnDisplay(wanted);

        FirstSize = MeasureSize();
        Context = new GraphicsContext(static name => SDL_GL_GetProcAddress(name), Version(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION),
            Version(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION)) { Show = () => SDL_GL_SwapWindow(handle).Require(), OpenSide = SideContext.TryOpen };
        SDL_DisableScreenSaver();
    }

    public GraphicsContext Context { get; }

    /// <summary>Frames a second that the display shows; 0 when unknown.</summary>
    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(handle));
            return mode is null ? 0 : mode->refresh_rate;
        }
    }

    /// <summary>Pixels per point; events count in points.</summary>
    public float Density => SDL_GetWindowPixelDensity(handle);

    /// <summary>What <see cref="MeasureSize"/> gave before the player could change it.</summary>
    public (int Width, int Height) FirstSize { get; }

    public bool IsMaximized => Is(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED);

    public bool FillsScreen => Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    /// <summary>By which Windows knows the window; 0 on other systems.</summary>
    public nint SystemHandle => SDL_GetPointerProperty(SDL_GetWindowProperties(handle), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);

    /// <summary>Only while it does, the system sends text.</summary>
    public void TakeText(bool takes)
    {
        if (takes)
            SDL_StartTextInput(handle);
        else
            SDL_StopTextInput(handle);
    }

    /// <summary>Without the frame, as it would be on a display without scaling. While the window fills the display, what it was before.</summary>
    public (int Width, int Height) MeasureSize()
    {
        const SDL_WindowFlags filling = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        int width, height;
        SDL_GetWindowSize(handle, &width, &height).Require();
        if (!Is(filling | SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            ownSize = Scaled((width, height), 1 / ScaleOf(SDL_GetDisplayForWindow(handle)));

        return ownSize;
    }

    public void Maximize()
    {
        SDL_MaximizeWindow(handle);
        SDL_SyncWindow(handle);
    }

    /// <summary>Covers the whole display, or goes back to the size and place from before.</summary>
    public void ToggleFullScreen()
    {
        MeasureSize();
        // A system that refuses leaves a window that one can play in.
        if (!SDL_SetWindowFullscreen(handle, !FillsScreen))
            Log.Warning($"The window can't {(FillsScreen ? "leave" : "fill")} the screen: {SDL_GetError()}");
    }

    public void SetIcon(SKBitmap picture)
    {
        var surface = SDL_CreateSurfaceFrom(
            picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(handle, surface);
        SDL_DestroySurface(surface);
    }

    public void ApplyTo(Screen screen)
    {
        int width, height;
        SDL_Rect safe;
        SDL_GetWindowSizeInPixels(handle, &width, &height).Require();
        SDL_GetWindowSafeArea(handle, &safe).Require();
        var density = Density;
        var area = new Rect(safe.x * density, height - ((safe.y + safe.h) * density), safe.w * density, safe.h * density);
        screen.Resize(width, height, area, density);
    }

    /// <summary>0 shows frames at once; higher numbers wait for as many refreshes of the display.</summary>
    public bool SetSwapInterval(int interval) => SDL_GL_SetSwapInterval(interval);

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(handle);
        SDL_Quit();
    }

    private static (int Width, int Height) Scaled((int Width, int Height) size, float scale) =>
        ((int)MathF.Round(size.Width * scale), (int)MathF.Round(size.Height * scale));

    /// <summary>How much larger a window has to be there. Some systems count in points, which grow by themselves, others in pixels.</summary>
    private static float ScaleOf(SDL_DisplayID display)
    {
        var mode = SDL_GetDesktopDisplayMode(display);
        return Math.Max(1, SDL_GetDisplayContentScale(display) / (mode is null ? 1 : mode->pixel_density));
    }

    /// <summary>
    /// Shrinks the window, in proportion, to what fits between the bars of the system, and puts it there with its whole
    /// frame. How wide that is, the system tells only when the window stands.
    /// </summary>
    private void PutOnDisplay((int Width, int Height) wanted)
    {
        int top, left, bottom, right;
        SDL_Rect free;
        SDL_SyncWindow(handle);
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(handle), &free))
            return;

        // Systems without frames don't tell any.
        if (!SDL_GetWindowBordersSize(handle, &top, &left, &bottom, &right))
            (top, left, bottom, right) = (0, 0, 0, 0);

        var (width, height) = (free.w - left - right, free.h - top - bottom);
        var scale = Math.Min(1, Math.Min((float)width / wanted.Width, (float)height / wanted.Height));
        var size = (Width: (int)(wanted.Width * scale), Height: (int)(wanted.Height * scale));
        SDL_SetWindowSize(handle, size.Width, size.Height);
        SDL_SetWindowPosition(handle, free.x + left + ((width - size.Width) / 2), free.y + top + ((height - size.Height) / 2));
        SDL_SyncWindow(handle);
    }

    /// <summary>The version is part of the window's pixel format on some systems, so each try needs a new window.</summary>
    private static bool TryCreate(string title, (int Width, int Height) size, SDL_WindowFlags flags, int major, int minor,
        out SDL_Window* window, out SDL_GLContextState* context)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        window = SDL_CreateWindow(title, size.Width, size.Height, flags);
        context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null && window is not null)
            SDL_DestroyWindow(window);

        return context is not null;
    }

    private bool Is(SDL_WindowFlags any) => (SDL_GetWindowFlags(handle) & any) != 0;

    private static int Version(SDL_GLAttr part)
    {
        int value;
        SDL_GL_GetAttribute(part, &value).Require();
        return value;
    }
}
