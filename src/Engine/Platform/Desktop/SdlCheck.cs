using System.Runtime.CompilerServices;
using SDL;

namespace Engine.Platform.Desktop;

/// <summary>The system refused something the program can't do without.</summary>
public sealed class PlatformException(string message) : Exception(message)
{
    internal const int AlreadyRunning = 3;

    /// <summary>What the program ends with.</summary>
    public int ExitCode { get; init; } = 1;
}

internal static class SdlCheck
{
    public static void Require(this SDLBool succeeded, [CallerArgumentExpression(nameof(succeeded))] string call = "")
    {
        if (!succeeded)
            throw Failure(call);
    }

    public static PlatformException Failure(string call) => new($"{call} failed: {SDL3.SDL_GetError()}");
}
