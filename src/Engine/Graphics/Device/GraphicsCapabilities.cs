using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>What the machine's graphics can do.</summary>
public sealed record GraphicsCapabilities
{
    public required Version Version { get; init; }

    /// <summary>Says all that tells this driver from others, and from its own later versions.</summary>
    public required string Driver { get; init; }

    /// <summary>Compiled shaders can be kept.</summary>
    public required bool GivesPrograms { get; init; }

    /// <summary>Compute shaders, storage buffers and draws whose counts a shader wrote.</summary>
    public required bool Compute { get; init; }

    /// <summary>One texture can be copied into another.</summary>
    public required bool CopiesTextures { get; init; }

    /// <summary>Drawing is done by the processor: every pixel counts.</summary>
    public required bool IsSoftware { get; init; }

    public required int MaxSamples { get; init; }

    internal static GraphicsCapabilities Read(GL gl)
    {
        var name = gl.GetStringS(StringName.Renderer);
        var version = new Version(gl.GetInteger(GetPName.MajorVersion), gl.GetInteger(GetPName.MinorVersion));
        return new GraphicsCapabilities
        {
            Version = version,
            Driver = $"{gl.GetStringS(StringName.Vendor)}, {name}, {gl.GetStringS(StringName.Version)}",
            GivesPrograms = version >= new Version(4, 1) && gl.GetInteger(GetPName.NumProgramBinaryFormats) > 0,
            CopiesTextures = version >= new Version(4, 3),
            Compute = version >= new Version(4, 3),
            IsSoftware = name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"),
            MaxSamples = gl.GetInteger((GetPName)GLEnum.MaxSamples),
        };
    }
}
