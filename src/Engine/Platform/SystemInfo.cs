using System.Runtime.InteropServices;

namespace Engine.Platform;

/// <summary>What is known of the machine. The quality tier is chosen by it, so tests may write their own.</summary>
public sealed record SystemInfo
{
    public int MemoryMb { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public string DeviceModel { get; init; } = "Desktop";

    public string DeviceType { get; init; } = "Desktop";

    public string OperatingSystem { get; init; } = RuntimeInformation.OSDescription;

    /// <summary>Two letters, such as "DE".</summary>
    public string Region { get; init; } = "US";

    /// <summary>The code of the language that the user set for the system, such as "de".</summary>
    public string Language { get; init; } = "en";

    /// <summary>This and what follows is known once there is a window, before the first start-up hook.</summary>
    public string GraphicsName { get; set; } = "";

    /// <summary>50 with compute shaders, 40 without.</summary>
    public int ShaderLevel { get; set; } = 50;

    public bool HasInstancing { get; set; } = true;

    public bool HasAstc { get; set; }
}
