/*
 * Creates the textures and framebuffers of a render target and brings finished pictures to where
 * they are read. Draws go to DrawInto, while others read Colors and Depth. The constructor picks
 * one of three set-ups: drawing straight into the readable textures, into multisampled
 * renderbuffers, or into a second set of textures. In the last two, Publish must run after drawing
 * and before Colors or Depth are read or CopyToWindow is called. The GL objects made here pass
 * through Own, so that Dispose can release them together.
 */
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>The graphics driver's side of a <see cref="RenderTarget"/>.</summary>
internal sealed class TargetBuffers : IDisposable
{
    private readonly GraphicsDevice device;
    private readonly List<GpuObject> owned = [];
    private readonly PixelRect area;
    private readonly uint textures;
    private readonly int samples;

    /// <summary>Where others read copies, what is drawn into and what is read.</summary>
    private readonly (GpuTexture Original, GpuTexture Copy)[] copied = [];

    public TargetBuffers(GraphicsDevice device, RenderTarget target)
    {
        this.device = device;
        area = new PixelRect(0, 0, target.Width, target.Height);
        samples = target.Samples;
        (Colors, Depth) = MakeTextures(target);
        // Attaching and choosing outputs read Colors and Depth, so both must be assigned before
        // the first framebuffer is made.
        textures = MakeFramebuffer(target, () => AttachTextures(Colors, Depth));
        DrawInto = textures;
        if (samples > 1)
        {
            DrawInto = MakeFramebuffer(target, () => AttachSamples(target));
        }
        else if (target.IsReadOften && device.Capabilities is { IsSoftware: true, CopiesTextures: true })
        {
            var (colors, depth) = MakeTextures(target);
            // Zip puts the texture drawn into first and the readable one second, the order in
            // which Publish copies. Both sets come from the same target, so they have depth
            // together or not at all.
            copied = depth is null ? [.. colors.Zip(Colors)] : [.. colors.Zip(Colors), (depth, Depth!)];
            DrawInto = MakeFramebuffer(target, () => AttachTextures(colors, depth));
        }
    }

    public GpuTexture[] Colors { get; }

    public GpuTexture? Depth { get; }

    /// <summary>The framebuffer that draws go to.</summary>
    public uint DrawInto { get; }

    /// <summary>Brings what was drawn into the textures that are read, if those are others.</summary>
    public void Publish()
    {
        // A multisampled target leaves the list of copies empty, so a call does either the resolve
        // or the loop below, or nothing if draws already went to the readable textures.
        if (samples > 1)
            Resolve();

        foreach (var (original, copy) in copied)
        {
            // Copies level 0 whole, without binding a framebuffer. One level is enough, as
            // MakeTextures asks for no mipmaps.
            device.Gl.CopyImageSubData(
                original.Handle, CopyImageSubDataTarget.Texture2D, 0, 0, 0, 0, copy.Handle, CopyImageSubDataTarget.Texture2D, 0, 0, 0, 0,
                (uint)area.Width, (uint)area.Height, 1);
        }
    }

    /// <summary>Averages the samples of each pixel.</summary>
    private void Resolve()
    {
        var gl = device.Gl;
        for (var i = 0; i < Colors.Length; i++)
        {
            // The choice of read and draw buffer belongs to the framebuffer bound at the time, so
            // each bind must come first. A blit reads a single colour attachment, hence one round
            // for each. The readable framebuffer changes only its draw buffer here; its read
            // buffer stays at attachment 0, from which CopyToWindow takes its picture.
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, DrawInto);
            gl.ReadBuffer(ReadBufferMode.ColorAttachment0 + i);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, textures);
            gl.DrawBuffer(DrawBufferMode.ColorAttachment0 + i);
            device.Copy(DrawInto, area, textures, area, ClearBufferMask.ColorBufferBit);
        }

        if (Depth is not null)
            device.Copy(DrawInto, area, textures, area, ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Copies the first texture onto the window, stretched to fit.</summary>
    public void CopyToWindow() => device.Copy(
        textures, area, 0, new PixelRect(0, 0, device.ScreenSize.Width, device.ScreenSize.Height), ClearBufferMask.ColorBufferBit);

    /// <summary>
    /// Writes to where the other target draws, so if that one keeps separate textures for reading,
    /// they get the depth only with its own Publish. This target's area serves for both sides, and
    /// GL demands equal depth formats.
    /// </summary>
    public void CopyDepth(TargetBuffers copy) => device.Copy(DrawInto, area, copy.DrawInto, area, ClearBufferMask.DepthBufferBit);

    public void Dispose()
    {
        foreach (var part in owned)
            part.Dispose();
    }

    /// <summary>
    /// Hands the part back, so that it can be created and noted for Dispose in one expression.
    /// </summary>
    private T Own<T>(T part) where T : GpuObject
    {
        owned.Add(part);
        return part;
    }

    private uint MakeFramebuffer(RenderTarget target, Action attach)
    {
        var gl = device.Gl;
        var framebuffer = Own(new GpuName(device, GpuKind.Framebuffer, gl.GenFramebuffer()));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer.Handle);
        attach();
        ChooseOutputs(Colors.Length);
        // The check looks at the framebuffer bound now, so it must come before RestoreTarget.
        // Restoring before the throw undoes the bind on failure too.
        var status = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        device.RestoreTarget();
        if (status != GLEnum.FramebufferComplete)
            throw new GraphicsException($"A render target of {target.Width} x {target.Height} with {target.Samples} samples failed: {status}.");

        return framebuffer.Handle;
    }

    private (GpuTexture[] Colors, GpuTexture? Depth) MakeTextures(RenderTarget target) =>
        (target.Colors.Select(color => Own(new GpuTexture(device, color, mipmaps: false))).ToArray(),
        target.Depth is { } depth ? Own(new GpuTexture(device, depth, mipmaps: false)) : null);

    private void AttachTextures(GpuTexture[] colors, GpuTexture? depth)
    {
        for (var i = 0; i < colors.Length; i++)
            Attach(FramebufferAttachment.ColorAttachment0 + i, colors[i]);

        if (depth is not null)
            Attach(FramebufferAttachment.DepthAttachment, depth);
    }

    private void Attach(FramebufferAttachment place, GpuTexture texture) =>
        device.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture.Handle, 0);

    /// <summary>
    /// Follows the textures one by one, so that Resolve finds a partner for each attachment.
    /// Colours in Rgba16F keep that format, all others get Rgba8.
    /// </summary>
    private void AttachSamples(RenderTarget target)
    {
        for (var i = 0; i < Colors.Length; i++)
        {
            var format = target.Colors[i].Format == TextureFormat.Rgba16F ? InternalFormat.Rgba16f : InternalFormat.Rgba8;
            AttachRenderbuffer(target, FramebufferAttachment.ColorAttachment0 + i, format);
        }

        if (Depth is not null)
            AttachRenderbuffer(target, FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);
    }

    private void AttachRenderbuffer(RenderTarget target, FramebufferAttachment place, InternalFormat format)
    {
        var gl = device.Gl;
        var buffer = Own(new GpuName(device, GpuKind.Renderbuffer, gl.GenRenderbuffer()));
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Handle);
        gl.RenderbufferStorageMultisample(
            RenderbufferTarget.Renderbuffer, (uint)target.Samples, format, (uint)target.Width, (uint)target.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer.Handle);
    }

    private void ChooseOutputs(int count)
    {
        // Two colours give attachments 0 and 1. A target with depth alone still passes one entry,
        // None, since a new framebuffer otherwise has attachment 0 as its output.
        Span<DrawBufferMode> outputs = stackalloc DrawBufferMode[Math.Max(count, 1)];
        outputs[0] = DrawBufferMode.None;
        for (var i = 0; i < count; i++)
            outputs[i] = DrawBufferMode.ColorAttachment0 + i;

        device.Gl.DrawBuffers((uint)outputs.Length, outputs);
        device.Gl.ReadBuffer(count > 0 ? ReadBufferMode.ColorAttachment0 : ReadBufferMode.None);
    }

    private sealed class GpuName(GraphicsDevice device, GpuKind kind, uint handle) : GpuObject(device, kind, handle);
}
