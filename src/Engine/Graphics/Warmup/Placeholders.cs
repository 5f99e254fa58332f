using System.Globalization;

namespace Engine.Graphics;

/// <summary>
/// Draws a triangle of no size in a given way, with the smallest targets, vertices and textures that look the same to the driver. It
/// then has the shader ready when something is first seen that way.
/// </summary>
internal sealed class Placeholders
{
    public const string Window = "Window";
    public const string Screen = "Screen";
    public const string ShadowMap = "ShadowMap";

    private const string PerCopy = "each ";
    private const int ChangesOfBusy = 16;

    /// <summary>More than any vertex, copy or block of values has.</summary>
    private static readonly byte[] Nothing = new byte[4096];

    private readonly GraphicsDevice device;
    private readonly GpuBuffer values;
    private readonly GpuBuffer copies;
    private readonly Dictionary<string, RenderTarget> targets = [];
    private readonly Dictionary<string, VertexInput[]> inputs = [];
    private readonly Dictionary<string, Texture> textures = [];

    public Placeholders(GraphicsDevice device)
    {
        this.device = device;
        values = new GpuBuffer(device, GpuBufferKind.Values, stream: false);
        values.SetData<byte>(Nothing);
        copies = new GpuBuffer(device, GpuBufferKind.Vertices, stream: false);
        copies.SetData<byte>(Nothing);
    }

    /// <param name="samples">Of the picture that cameras draw; 0 when they draw on the window itself.</param>
    public void Draw(ShaderProgram program, GraphicsState state, int samples)
    {
        // Nothing is shown here.
        var recorder = device.Recorder;
        device.Recorder = null;
        device.Target = TargetFor(state.Target, samples);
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

    public static string Describe(RenderTarget? target) =>
        target is null ? Window
        : target.IsShadowMap ? ShadowMap
        : target.IsScreen ? Screen
        : string.Join(' ', target.Colors.Select(static color => color.Format)) + (target.Depth is null ? "" : " Depth");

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

    private static int SideLike(int side) => BitOperations.IsPow2(side) ? 4 : 3;

    private RenderTarget? TargetFor(string kind, int samples)
    {
        if (kind == Window || (kind == Screen && samples == 0))
            return null;

        if (kind == Screen)
            kind += samples.ToString(CultureInfo.InvariantCulture);

        return targets.GetValueOrDefault(kind) ?? (targets[kind] = Make());

        RenderTarget Make()
        {
            if (kind == ShadowMap)
                return new RenderTarget(4, 4, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = true };

            if (kind.StartsWith(Screen, StringComparison.Ordinal))
                return new RenderTarget(4, 4, samples: samples);

            var formats = kind.Split(' ').Select(Enum.Parse<TextureFormat>).ToArray();
            return new RenderTarget(4, 4, [.. formats.Where(static format => format != TextureFormat.Depth)], formats.Contains(TextureFormat.Depth));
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
    /// One that stays as it is, and one that has often changed, as most do while a game runs: some drivers then see another order of
    /// buffers in it.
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
        VertexInput? input = null;
        foreach (var buffer in vertices.Split(", "))
        {
            var perCopy = buffer.StartsWith(PerCopy, StringComparison.Ordinal);
            var layout = Parse(perCopy ? buffer[PerCopy.Length..] : buffer);
            if (input is null)
            {
                input = new VertexInput(device, layout, stream: false);
                input.SetVertices<byte>(Nothing);
                input.SetIndices((ReadOnlySpan<ushort>)[0, 0, 0]);
            }
            else if (perCopy)
            {
                input.PointInstances(copies, layout, 0);
            }
            else
            {
                input.AddVertexBuffer(layout).SetData<byte>(Nothing);
            }
        }

        return input!;
    }

    private static VertexLayout Parse(string elements) => new([.. elements.Split(' ').Select(static element =>
    {
        var colon = element.IndexOf(':', StringComparison.Ordinal);
        return new VertexElement(int.Parse(element[..colon], CultureInfo.InvariantCulture), Enum.Parse<VertexFormat>(element[(colon + 1)..]));
    })]);
}
