using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Remembers which textures the shaders' units hold.</summary>
internal sealed class TextureBindings(GL gl)
{
    private const int Units = 16;

    private readonly uint[] bound = new uint[Units];
    private int activeUnit = -1;

    public void Bind(int unit, uint texture)
    {
        if (bound[unit] == texture)
            return;

        Activate(unit);
        bound[unit] = texture;
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    /// <summary>Binds a texture to the last unit, which no shader uses, to change it.</summary>
    public void BindForChange(uint texture)
    {
        Activate(Units - 1);
        bound[Units - 1] = texture;
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Forget()
    {
        Array.Clear(bound);
        activeUnit = -1;
    }

    private void Activate(int unit)
    {
        if (activeUnit == unit)
            return;

        activeUnit = unit;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
    }
}
