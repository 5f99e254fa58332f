namespace Engine.Graphics;

public enum BlendMode
{
    Opaque,

    /// <summary>Colour mixed in by its alpha.</summary>
    Alpha,

    /// <summary>For colours that were multiplied by their alpha before.</summary>
    Premultiplied,

    /// <summary>Colour times alpha is added: sparks and glows.</summary>
    Additive,

    /// <summary>What is there is multiplied by the colour: soft shadows painted on the ground.</summary>
    Multiply,
}

/// <summary>Which side of a triangle stays undrawn. Front faces wind clockwise on the screen.</summary>
public enum CullMode
{
    None,
    Front,
    Back,
}

/// <summary>The fixed parts of drawing that may change from draw to draw.</summary>
public readonly record struct RenderState(BlendMode Blend, CullMode Cull, bool DepthTest, bool DepthWrite, bool ColorWrite = true)
{
    public static readonly RenderState Solid = new(BlendMode.Opaque, CullMode.Back, DepthTest: true, DepthWrite: true);

    /// <summary>Flat pictures in the order in which they come: interface, full-screen passes.</summary>
    public static readonly RenderState Interface = new(BlendMode.Premultiplied, CullMode.None, DepthTest: false, DepthWrite: false);
}
