using SDL;
using Silk.NET.OpenGL;

namespace Engine.Platform.Desktop;

/// <summary>Asks the driver and the system what <see cref="SystemInfo"/> tells.</summary>
internal static unsafe class MachineInfo
{
    public static SystemInfo Read()
    {
        var (language, region) = PreferredLocale();
        return new SystemInfo { MemoryMb = SDL3.SDL_GetSystemRAM(), Region = region, Language = language };
    }

    public static void AddGraphics(SystemInfo system, GraphicsContext context)
    {
        var gl = GL.GetApi(context.GetProcAddress);
        system.GraphicsName = gl.GetStringS(StringName.Renderer) ?? "";
        system.GraphicsMemoryMb = GraphicsMemory(gl);
        system.HasComputeShaders = context is { Major: > 4 } or { Major: 4, Minor: >= 3 };
        system.ShaderLevel = system.HasComputeShaders ? 50 : 40;
        system.HasAstc = SDL3.SDL_GL_ExtensionSupported("GL_KHR_texture_compression_astc_ldr"u8);
    }

    /// <summary>Only two makers' drivers tell it, each in its own way.</summary>
    private static int GraphicsMemory(GL gl)
    {
        const GetPName totalKb = (GetPName)0x9048;
        const GetPName freeKb = (GetPName)0x87FC;
        if (SDL3.SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info"u8))
            return gl.GetInteger(totalKb) / 1024;

        if (!SDL3.SDL_GL_ExtensionSupported("GL_ATI_meminfo"u8))
            return 0;

        var free = stackalloc int[4];
        gl.GetInteger(freeKb, free);
        return free[0] / 1024;
    }

    private static (string Language, string Region) PreferredLocale()
    {
        using var locales = SDL3.SDL_GetPreferredLocales();
        var first = locales is { Count: > 0 } ? locales[0] : default;
        return (SDL3.PtrToStringUTF8(first.language) ?? "en", SDL3.PtrToStringUTF8(first.country) ?? "US");
    }
}
