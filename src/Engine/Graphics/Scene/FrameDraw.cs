namespace Engine.Graphics;

/// <summary>The less usual wishes of a draw that has no renderer; the default is one for everybody to see.</summary>
public readonly record struct DrawOptions
{
    public int SubMesh { get; init; }

    /// <summary>0 to 31; cameras choose by it.</summary>
    public int Layer { get; init; }

    public ShaderValues? Overrides { get; init; }

    public ShadowCasting ShadowCasting { get; init; }

    /// <summary>In the world. Without it a mesh uses its own, and copies that a shader has placed are always drawn.</summary>
    public Bounds? Bounds { get; init; }

    /// <summary>Holds <see cref="DrawArguments"/> that a shader has written. The drawing shader places the copies itself.</summary>
    public ShaderBuffer? Arguments { get; init; }
}

internal readonly record struct FrameDraw(
    Geometry Geometry, Material Material, Matrix4x4 LocalToWorld, DrawOptions Options)
{
    /// <summary>Only known for a single mesh; copies may be anywhere.</summary>
    public Bounds? Bounds =>
        Options.Arguments is null && Geometry is Mesh mesh ? mesh.Bounds.Transform(LocalToWorld) : null;
}

/// <summary>Work for the graphics card before any camera draws: painting into a target, or without one computing.</summary>
internal readonly record struct Preparation(
    Material Material, RenderTarget? Target, Geometry? Geometry, Matrix4x4 ToTarget, Color? Clear, (int X, int Y, int Z) Groups);
