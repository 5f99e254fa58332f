namespace Engine.Graphics;

/// <summary>Who finds out which tufts of a meadow a camera sees.</summary>
public enum GrassRendererType
{
    /// <summary>The graphics card where there is one that can compute.</summary>
    Auto,
    ComputeShader,

    /// <summary>The processor. Works everywhere.</summary>
    Universal,
}

/// <summary>Draws a meadow of one kind in one degree of detail. Both ways lead to the same picture.</summary>
internal interface IGrassRenderer
{
    void Render(DrawList draws, Material material, ShaderValues overrides);

    /// <summary>Gives back all memory; it can't be used any more.</summary>
    void Release();
}
