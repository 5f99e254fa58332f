namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Tells players apart, and nothing else about them.</summary>
    public static string InstallationId => Mono?.Installation.Id ?? "";

    public static bool IsFirstSession => Mono is { Installation.IsFirstSession: true };

    /// <summary>Starts of the game, this one included.</summary>
    public static int SessionCount => Mono?.Installation.SessionCount ?? 0;

    /// <summary>Seconds of this session.</summary>
    public static int SessionPlaytime => Mono?.Platforms.Korvane.SessionPlaytime ?? 0;

    /// <summary>The maker's own analytics have started, and so know this installation.</summary>
    public static bool DeviceCheckSuccess => Mono is { } mono && mono.IsReady(mono.Platforms.Korvane);
}
