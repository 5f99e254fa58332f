/*
 * Collects facts about the machine in two steps: Read needs no graphics, and AddGraphics completes
 * the same SystemInfo once an OpenGL context is current.
 */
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
        // OpenGL 4.3 and later give 50, so 4.6 does too, while 4.2 and 3.3 give 40.
        system.ShaderLevel = context is { Major: > 4 } or { Major: 4, Minor: >= 3 } ? 50 : 40;
        system.HasAstc = SDL3.SDL_GL_ExtensionSupported("GL_KHR_texture_compression_astc_ldr"u8);
    }

    private static (string Language, string Region) PreferredLocale()
    {
        using var locales = SDL3.SDL_GetPreferredLocales();
        // Without a list both pointers are null, giving "en" and "US"; a language without a
        // country also gets "US".
        var first = locales is { Count: > 0 } ? locales[0] : default;
        return (SDL3.PtrToStringUTF8(first.language) ?? "en", SDL3.PtrToStringUTF8(first.country) ?? "US");
    }
}
