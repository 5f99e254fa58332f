namespace Engine.Graphics;

/// <summary>The depth of the scene as the sun sees it. Several cascades share one texture.</summary>
internal sealed class ShadowMap
{
    private static readonly ShaderProperty MapProperty = "_ShadowMap";

    private readonly ShadowCascade[] cascades = new ShadowCascade[4];

    /// <summary>What to draw into; null before the first <see cref="Fit"/>.</summary>
    public RenderTarget? Target { get; private set; }

    public int Count { get; private set; }

    public ref readonly ShadowCascade this[int index] => ref cascades[index];

    /// <summary>Makes the texture fit the settings.</summary>
    [MemberNotNull(nameof(Target))]
    public void Fit(PipelineSettings settings)
    {
        Count = settings.UsedShadowCascades;
        var size = Math.Clamp(settings.ShadowMapSize, 128, 8192);
        var (width, height) = Count == 2 ? (size, size / 2) : (size, size);
        if (Target?.Width != width || Target.Height != height)
        {
            Target?.Dispose();
            Target = new RenderTarget(width, height, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = true, IsReadOften = true };
        }
    }

    /// <summary>Places the cascades for a camera.</summary>
    /// <param name="standIns">Where all is that casts, if not everything does.</param>
    public void Place(Camera camera, Light sun, PipelineSettings settings, ShaderValues globals, in Bounds standIns)
    {
        Fit(settings);
        globals.Set(MapProperty, Target.Depth);
        var sunView = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, sun.Transform.Forward, UpOf(sun.Transform));
        if (!settings.MainLightShadows)
        {
            cascades[0] = new ShadowCascade(standIns, sunView, settings.ShadowDistance, TilePixels);
            return;
        }

        var start = camera.Near;
        for (var i = 0; i < Count; i++)
        {
            var end = EndOf(i, camera.Near, settings.ShadowDistance);
            cascades[i] = new ShadowCascade(camera, sunView, start, end, TilePixels);
            start = end;
        }
    }

    public void BeginCascade(GraphicsDevice device, int index) => device.Viewport = Tile(index);

    /// <summary>All is in it. Read for the first time in the midst of the picture, it would hold that up.</summary>
    public void Finish(GraphicsDevice device) => Target!.Depth!.Prepare(device);

    /// <summary>Tells the shaders where to look for the shadow at a point.</summary>
    public void Describe(ref FrameValues values, PipelineSettings settings)
    {
        var fade = MathF.Max(settings.ShadowDistance * Numbers.Clamp01(settings.CascadeBorder), 0.01f);
        values.ShadowFade = new Vector4(settings.ShadowDistance - fade, 1 / fade, 1f / Target!.Width, 1f / Target.Height);
        values.CascadeEnds = new Vector4(End(0), End(1), End(2), End(3));
        values.ShadowTexels = new Vector4(cascades[0].TexelSize, cascades[1].TexelSize, cascades[2].TexelSize, cascades[3].TexelSize);
        values.ShadowMatrix = ToTexture(0);
        for (var i = 0; i < Count; i++)
            (values.ShadowScales[i], values.ShadowOffsets[i]) = Step(values.ShadowMatrix, ToTexture(i));
    }

    /// <summary>
    /// Edges that run along the texture stay straight, all others show its steps. So it lies along the world's axis, as roads and rails do.
    /// </summary>
    private static Vector3 UpOf(Transform sun) => MathF.Abs(sun.Forward.Z) < 0.99f ? Vector3.UnitZ : sun.Up;

    private int TilePixels => Count == 1 ? Target!.Width : Target!.Width / 2;

    private float End(int index) => cascades[Math.Min(index, Count - 1)].End;

    /// <summary>Each cascade reaches a few times as far as the one before, so near shadows are the sharpest.</summary>
    private float EndOf(int index, float near, float distance) =>
        MathF.Max(distance / MathF.Pow(Count == 2 ? 3 : 2.2f, Count - 1 - index), near + 0.1f);

    private PixelRect Tile(int index) => new(index % 2 * TilePixels, index / 2 * TilePixels, TilePixels, TilePixels);

    /// <summary>All cascades look the same way, so that a place in one differs from that in another only by size and offset.</summary>
    private static (Vector4 Scale, Vector4 Offset) Step(in Matrix4x4 first, in Matrix4x4 other)
    {
        var scale = Vector4.SquareRoot(Lengths(other) / Lengths(first));
        return (scale, other[3] - (first[3] * scale));

        static Vector4 Lengths(in Matrix4x4 m) => ((m[0] * m[0]) + (m[1] * m[1]) + (m[2] * m[2])) with { W = 1 };
    }

    private Matrix4x4 ToTexture(int index)
    {
        var tile = Tile(index);
        var (width, height) = ((float)Target!.Width, (float)Target.Height);
        var scale = new Vector3(tile.Width / width, tile.Height / height, 1) * 0.5f;
        return cascades[index].ViewProjection * Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateTranslation(scale + new Vector3(tile.X / width, tile.Y / height, 0));
    }
}
