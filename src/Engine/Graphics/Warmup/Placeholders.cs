using System.Globalization;

namespace Engine.Graphics;

/// <summary>
/// Draws a triangle of no size in a given way, with the smallest targets, vertices and textures that look the same to the driver. It
/// then has the shader ready when something is first seen that way.
/// </summary>
internal sealed class Placeholders
{
    private const string Window = "Window";
    private const string ShadowMap = "ShadowMap";
    private const string Depth = " Depth";
    private const string PerCopy = "each ";
    private const int ChangesOfBusy = 16;

    /// <summary>More than any vertex, copy or block of values has.</summary>
    private static readonly byte[] Nothing = new byte[4096];

    private readonly GraphicsDevice device;
    private readonly ShaderLibrary shaders;
    private readonly GpuBuffer values;
    private readonly GpuBuffer copies;
    private readonly Dictionary<string, RenderTarget> targets = [];
    private readonly Dictionary<string, VertexInput[]> inputs = [];
    private readonly Dictionary<string, Texture> textures = [];

    public Placeholders(GraphicsDevice device, ShaderLibrary shaders)
    {
        (this.device, this.shaders) = (device, shaders);
        values = new GpuBuffer(device, GpuBufferKind.Values, stream: false);
        values.SetData<byte>(Nothing);
        copies = new GpuBuffer(device, GpuBufferKind.Vertices, stream: false);
        copies.SetData<byte>(Nothing);
    }

    public void Draw(GraphicsState state)
    {
        try
        {
            Draw(shaders.Get(state.Shader, state.Keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries)), state);
        }
        catch (GraphicsException)
        {
            // Whoever draws something with it reports that.
        }
    }

    public static string Describe(RenderTarget? target) =>
        target is null ? Window
        : target.IsShadowMap ? ShadowMap
        : $"{target.Color.Format}{(target.Depth is null ? "" : Depth)} x{target.Samples}";

    /// <summary>Drivers tell sides that are powers of two from others.</summary>
    public static string Describe(Texture texture)
    {
        var kind = $"{texture.Format} {SideLike(texture.Width)}x{SideLike(texture.Height)} {texture.Wrap}";
        return texture is Texture2D { HasMipmaps: true } ? kind + " Mipmaps"
            : texture is TargetTexture { IsShadowMap: true } ? kind + " Compare"
            : kind;
    }

    public static string Describe(VertexLayout layout, bool perCopy) =>
        (perCopy ? PerCopy : "") + string.Join(' ', layout.Elements.ToArray().Select(static element => $"{element.Location}:{element.Format}"));

    private void Draw(ShaderProgram program, GraphicsState state)
    {
        // Nothing is shown here.
        var recorder = device.Recorder;
        device.Recorder = null;
        device.Target = TargetFor(state.Target);
        device.State = state.Render;
        device.Use(program);
        values.BindToBlock(ShaderProgram.FrameBlock);
        var kinds = state.Textures.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static texture => texture.Split(' ', 2)).ToArray();
        program.BindTextures(name => TextureFor(Array.Find(kinds, kind => kind[0] == name)?[1] ?? Describe(Texture2D.White)));
        foreach (var input in InputsFor(state.Vertices))
        {
            device.BindVertexInput(input);
            device.DrawIndexed(input, new SubMesh(0, 3), instances: 1);
        }

        device.Recorder = recorder;
    }

    private static int SideLike(int side) => BitOperations.IsPow2(side) ? 4 : 3;

    private RenderTarget? TargetFor(string kind)
    {
        return kind == Window ? null : targets.GetValueOrDefault(kind) ?? (targets[kind] = Make());

        RenderTarget Make()
        {
            if (kind == ShadowMap)
                return new RenderTarget(4, 4, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = true };

            var samples = int.Parse(kind.AsSpan(kind.IndexOf('x', StringComparison.Ordinal) + 1), CultureInfo.InvariantCulture);
            return new RenderTarget(
                4, 4, Enum.Parse<TextureFormat>(kind.AsSpan(0, kind.IndexOf(' ', StringComparison.Ordinal))), kind.Contains(Depth),
                Math.Min(samples, device.Capabilities.MaxSamples));
        }
    }

    private Texture TextureFor(string kind)
    {
        return textures.GetValueOrDefault(kind) ?? (textures[kind] = Make());

        Texture Make()
        {
            var parts = kind.Split(' ');
            var format = Enum.Parse<TextureFormat>(parts[0]);
            var (width, height) = (parts[1][0] - '0', parts[1][2] - '0');
            return format == TextureFormat.Depth
                ? new RenderTarget(width, height, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = parts.Contains("Compare") }.Depth!
                : new Texture2D(width, height, format, mipmaps: parts.Contains("Mipmaps")) { Wrap = Enum.Parse<TextureWrap>(parts[2]) };
        }
    }

    /// <summary>
    /// One that stays as it is, and one that has often changed, as most do while a game runs: for those, some drivers compile once more.
    /// </summary>
    private VertexInput[] InputsFor(string vertices)
    {
        if (inputs.TryGetValue(vertices, out var known))
            return known;

        var (still, busy) = (MakeInput(vertices), MakeInput(vertices));
        device.BindVertexInput(busy);
        for (var i = 1; i <= ChangesOfBusy; i++)
        {
            busy.MoveInstances(copies, i % 2 * 4);
            device.DrawIndexed(busy, new SubMesh(0, 3), instances: 1);
        }

        return inputs[vertices] = [still, busy];
    }

    private VertexInput MakeInput(string vertices)
    {
        var buffers = vertices.Split($", {PerCopy}");
        var input = new VertexInput(device, Parse(buffers[0]), stream: false);
        input.SetVertices<byte>(Nothing);
        input.SetIndices((ReadOnlySpan<ushort>)[0, 0, 0]);
        if (buffers.Length > 1)
            input.PointInstances(copies, Parse(buffers[1]), 0);

        return input;
    }

    private static VertexLayout Parse(string elements) => new([.. elements.Split(' ').Select(static element =>
    {
        var colon = element.IndexOf(':', StringComparison.Ordinal);
        return new VertexElement(int.Parse(element[..colon], CultureInfo.InvariantCulture), Enum.Parse<VertexFormat>(element[(colon + 1)..]));
    })]);
}
