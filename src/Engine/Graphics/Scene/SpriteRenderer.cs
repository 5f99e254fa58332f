/*
 * Draws every sprite with one shared quad. Picture and colour are kept in the renderer's overrides
 * and the size goes into the matrix, so sprites differ without meshes of their own.
 */
namespace Engine.Graphics;

/// <summary>A flat picture standing in the world, as wide and high as <see cref="Size"/>, its centre at the object.</summary>
public sealed class SpriteRenderer : Renderer
{
    private static readonly Mesh Quad = MakeQuad();

    public SpriteRenderer()
    {
        Material = new Material("sprite") { Cull = CullMode.None }.MakeTransparent();
        ShadowCasting = ShadowCasting.Off;
    }

    public Texture? Sprite
    {
        get => Overrides.GetTexture("_MainTex");
        set => Overrides.Set("_MainTex", value);
    }

    public Color Color
    {
        get => Overrides.GetColor("_Color");
        set => Overrides.Set("_Color", value);
    }

    /// <summary>In metres, before the object's own scale.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    public override Bounds Bounds => Quad.Bounds.Transform(LocalToWorld);

    /// <summary>
    /// The size comes first, along the object's own axes: at size 2 by 1 the corner (0.5, 0.5)
    /// becomes (1, 0.5) before the object turns or moves it.
    /// </summary>
    private Matrix4x4 LocalToWorld => Matrix4x4.CreateScale(Size.X, Size.Y, 1) * Transform.LocalToWorld;

    protected internal override void Submit(DrawList draws)
    {
        if (Material is { } material)
            draws.Add(Quad, 0, material, LocalToWorld, UsedOverrides);
    }

    private static Mesh MakeQuad()
    {
        // Corners run clockwise as seen from -z, where the normals point. V is 1 at the bottom and
        // 0 at the top.
        var quad = new Mesh("Sprite")
        {
            Positions = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
            Normals = [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ],
            Uv = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)],
        };
        quad.SetTriangles([0, 1, 2, 0, 2, 3]);
        return quad;
    }
}
