namespace Engine.Graphics;

/// <summary>The less usual wishes of a draw that has no renderer; the default is one for everybody to see.</summary>
public readonly record struct DrawOptions
{
    public int SubMesh { get; init; }

    /// <summary>0 to 31; cameras choose by it.</summary>
    public int Layer { get; init; }

    public ShaderValues? Overrides { get; init; }

    public ShadowCasting ShadowCasting { get; init; }

    /// <summary>In the world. Without it a mesh uses its own, and instances are always drawn.</summary>
    public Bounds? Bounds { get; init; }
}

internal readonly record struct FrameDraw(
    Geometry Geometry, Material Material, Matrix4x4 LocalToWorld, InstanceData? Instances, DrawOptions Options);

internal readonly record struct TargetDraw(
    RenderTarget Target, Material Material, Geometry? Geometry, Matrix4x4 ToTarget, Color? Clear);
