/*
 * Turns the text of a graphics state back into objects and draws once with them. The Describe
 * methods write the descriptions of targets, textures and vertices; TargetFor, TextureFor and
 * InputFor read them, so both sides must change together. What they make is kept by its
 * description, and states that share a part share its object. All of it belongs to the one device
 * given at the start.
 */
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
    private const string Busy = "busy ";

    /// <summary>More than any vertex, copy or block of values has.</summary>
    private static readonly byte[] Nothing = new byte[4096];

    private readonly GraphicsDevice device;
    private readonly ShaderLibrary shaders;
    private readonly GpuBuffer values;
    private readonly GpuBuffer copies;
    private readonly Dictionary<string, RenderTarget> targets = [];
    private readonly Dictionary<string, VertexInput> inputs = [];
    private readonly Dictionary<string, Texture> textures = [];

    public Placeholders(GraphicsDevice device, ShaderLibrary shaders)
    {
        (this.device, this.shaders) = (device, shaders);
        values = new GpuBuffer(device, GpuBufferKind.Values, stream: false);
        values.SetData<byte>(Nothing);
        copies = new GpuBuffer(device, GpuBufferKind.Vertices, stream: false);
        copies.SetData<byte>(Nothing);
    }

    /// <summary>
    /// A shader that fails with a GraphicsException is skipped, so the caller can go on with its
    /// next state. Empty entries are removed because splitting a text without keywords would
    /// otherwise give one empty keyword.
    /// </summary>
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

    /// <summary>
    /// A target with depth and four samples gives its format, then " Depth x4". TargetFor reads the
    /// number from behind the first small x, so the name of a format must not contain one.
    /// </summary>
    public static string Describe(RenderTarget? target) =>
        target is null ? Window
        : target.IsShadowMap ? ShadowMap
        : $"{target.Color.Format}{(target.Depth is null ? "" : Depth)} x{target.Samples}";

    /// <summary>Drivers tell sides that are powers of two from others.</summary>
    public static string Describe(Texture texture)
    {
        // The order is fixed, since TextureFor reads format, sides and wrap by position; only the
        // last word is optional and searched for.
        var kind = $"{texture.Format} {SideLike(texture.Width)}x{SideLike(texture.Height)} {texture.Wrap}";
        return texture is Texture2D { HasMipmaps: true } ? kind + " Mipmaps"
            : texture is TargetTexture { IsShadowMap: true } ? kind + " Compare"
            : kind;
    }

    public static string Describe(VertexLayout layout, VertexLayout? perCopy, bool isBusy)
    {
        // With F for a format, a busy layout reads "busy 0:F 1:F, each 4:F": location and format
        // of each element, first per vertex, then per copy.
        return (isBusy ? Busy : "") + Describe(layout) + (perCopy is null ? "" : $", {PerCopy}{Describe(perCopy)}");

        static string Describe(VertexLayout layout) =>
            string.Join(' ', layout.Elements.ToArray().Select(static element => $"{element.Location}:{element.Format}"));
    }

    private void Draw(ShaderProgram program, GraphicsState state)
    {
        // Nothing is shown here.
        var recorder = device.Recorder;
        // Taken off until the draw is done, so that no recorder sees these calls, and put back at
        // the end.
        device.Recorder = null;
        device.Target = TargetFor(state.Target);
        device.State = state.Render;
        device.Use(program);
        values.BindToBlock(ShaderProgram.FrameBlock);
        // Each entry is a name and a description. It is split at the first space only, because the
        // description has spaces itself.
        var kinds = state.Textures.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static texture => texture.Split(' ', 2)).ToArray();
        // A texture that the shader has but the state does not list is treated like the plain
        // white one.
        program.BindTextures(name => TextureFor(Array.Find(kinds, kind => kind[0] == name)?[1] ?? Describe(Texture2D.White)));
        var input = InputFor(state.Vertices);
        device.BindVertexInput(input);
        device.DrawIndexed(input, new SubMesh(0, 3), instances: 1);
        device.Recorder = recorder;
    }

    /// <summary>
    /// Keeps only whether a side is a power of two: 256 becomes 4 and 100 becomes 3. One digit each
    /// is also what TextureFor relies on.
    /// </summary>
    private static int SideLike(int side) => BitOperations.IsPow2(side) ? 4 : 3;

    private RenderTarget? TargetFor(string kind)
    {
        // The window is null and is never stored; other targets are made on first use.
        return kind == Window ? null : targets.GetValueOrDefault(kind) ?? (targets[kind] = Make());

        RenderTarget Make()
        {
            if (kind == ShadowMap)
                return new RenderTarget(4, 4, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = true };

            var samples = int.Parse(kind.AsSpan(kind.IndexOf('x', StringComparison.Ordinal) + 1), CultureInfo.InvariantCulture);
            // The device may offer fewer samples than the state names: 8 become 4 where 4 is the
            // most. The target is still kept under the text with 8.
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
            // Reads the digits of a text such as "4x3" at places 0 and 2.
            var (width, height) = (parts[1][0] - '0', parts[1][2] - '0');
            // Depth comes as part of a target without colours, and its wrap is not taken from the
            // description.
            return format == TextureFormat.Depth
                ? new RenderTarget(width, height, ReadOnlySpan<TextureFormat>.Empty) { IsShadowMap = parts.Contains("Compare") }.Depth!
                : new Texture2D(width, height, format, mipmaps: parts.Contains("Mipmaps")) { Wrap = Enum.Parse<TextureWrap>(parts[2]) };
        }
    }

    private VertexInput InputFor(string vertices)
    {
        return inputs.GetValueOrDefault(vertices) ?? (inputs[vertices] = Make());

        VertexInput Make()
        {
            var isBusy = vertices.StartsWith(Busy, StringComparison.Ordinal);
            // The busy mark is cut off before the split, or the first element's location would not
            // parse as a number.
            var buffers = vertices[(isBusy ? Busy.Length : 0)..].Split($", {PerCopy}");
            var input = new VertexInput(device, Parse(buffers[0]), stream: false);
            input.SetVertices<byte>(Nothing);
            // Three equal indices make a triangle without area, so the draw fills no pixels.
            input.SetIndices((ReadOnlySpan<ushort>)[0, 0, 0]);
            if (buffers.Length > 1)
                MoveInstances(input, Parse(buffers[1]), isBusy);

            return input;
        }
    }

    /// <summary>Drivers only count the moves of what is drawn.</summary>
    private void MoveInstances(VertexInput input, VertexLayout layout, bool isBusy)
    {
        input.PointInstances(copies, layout, 0);
        // The offset swaps between 4 and 0, so each call moves the copies from where they were,
        // until the input counts as busy. Without the mark the loop is skipped and they stay at 0.
        for (var offset = 4; isBusy && !input.IsBusy; offset = 4 - offset)
        {
            device.DrawIndexed(input, new SubMesh(0, 3), instances: 1);
            input.PointInstances(copies, layout, offset);
        }
    }

    private static VertexLayout Parse(string elements) => new([.. elements.Split(' ').Select(static element =>
    {
        var colon = element.IndexOf(':', StringComparison.Ordinal);
        return new VertexElement(int.Parse(element[..colon], CultureInfo.InvariantCulture), Enum.Parse<VertexFormat>(element[(colon + 1)..]));
    })]);
}
