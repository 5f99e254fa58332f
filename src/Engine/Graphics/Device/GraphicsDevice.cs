using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>
/// A thin layer over OpenGL: it remembers what is set, so that nothing is set twice. All calls belong to the
/// thread on which the window's context is current.
/// </summary>
/// <remarks>
/// To draw something of your own: set <see cref="State"/>, <see cref="Use(ShaderProgram)"/> a program with its
/// values, and <see cref="Draw(Geometry, int)"/>.
/// </remarks>
public sealed class GraphicsDevice : IDisposable
{
    private readonly DeletionQueue condemned;
    private RenderState state;
    private bool stateKnown;
    private RenderTarget? target;
    private uint framebuffer;
    private PixelRect viewport;
    private PixelRect? scissor;
    private ShaderProgram? program;
    private VertexInput? vertexInput;
    private int heldBack;

    /// <param name="getFunction">Finds a driver function by its name; the window has one for its context.</param>
    public GraphicsDevice(Func<string, nint> getFunction)
    {
        Gl = GL.GetApi(getFunction);
        Capabilities = GraphicsCapabilities.Read(Gl);
        condemned = new DeletionQueue(Gl);
        Textures = new TextureBindings(Gl);
        Meshes = new MeshStore(this, Mesh.Layout);
        Gl.FrontFace(FrontFaceDirection.CW);
        Gl.Enable(EnableCap.Multisample);
        Gl.PolygonOffset(1.5f, 2);
        if (Capabilities.IsSoftware)
            SoftwareDriver.KeepMemory();
    }

    public GraphicsCapabilities Capabilities { get; }

    /// <summary>The window's size in pixels; whoever owns the window keeps it up to date.</summary>
    public (int Width, int Height) ScreenSize { get; set; }

    /// <summary>Reads textures at half their size this many times over.</summary>
    public int TextureMipLimit { get; set; }

    public DrawStatistics Statistics { get; } = new();

    /// <summary>Where draws go: a render target, or null for the window. Sets the viewport to all of it.</summary>
    public RenderTarget? Target
    {
        get => target;
        set
        {
            target = value;
            framebuffer = value?.BeginDrawing(this) ?? 0;
            RestoreTarget();
            // A little farther from the light than it is, nothing casts a shadow on itself.
            Switch(EnableCap.PolygonOffsetFill, value is { IsShadowMap: true });
            Scissor = null;
            Viewport = value is null
                ? new PixelRect(0, 0, ScreenSize.Width, ScreenSize.Height)
                : new PixelRect(0, 0, value.Width, value.Height);
        }
    }

    public PixelRect Viewport
    {
        get => viewport;
        set
        {
            viewport = value;
            Gl.Viewport(value.X, value.Y, (uint)value.Width, (uint)value.Height);
        }
    }

    /// <summary>Pixels outside stay as they are.</summary>
    public PixelRect? Scissor
    {
        get => scissor;
        set
        {
            if (scissor == value)
                return;

            scissor = value;
            Switch(EnableCap.ScissorTest, value is not null);
            if (value is { } area)
                Gl.Scissor(area.X, area.Y, (uint)Math.Max(area.Width, 0), (uint)Math.Max(area.Height, 0));
        }
    }

    public RenderState State
    {
        get => state;
        set
        {
            if (stateKnown && state == value)
                return;

            ApplyState(value);
            state = value;
            stateKnown = true;
        }
    }

    internal GL Gl { get; }

    /// <summary>Null unless a developer wants to know how things are drawn.</summary>
    internal StateRecorder? Recorder { get; set; }

    internal TextureBindings Textures { get; }

    /// <summary>One call should not draw many more, or other cores would wait for it.</summary>
    internal int TrianglesAtOnce => Capabilities.IsSoftware ? SoftwareDriver.Portion : int.MaxValue;

    internal MeshStore Meshes { get; }

    /// <summary>Clears what the scissor allows. The colour goes to the target as it is.</summary>
    public void Clear(Color? color, bool depth = true)
    {
        State = RenderState.Solid;
        ClearBufferMask mask = 0;
        if (color is { } value)
        {
            Gl.ClearColor(value.R, value.G, value.B, value.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }

        if (depth)
            mask |= ClearBufferMask.DepthBufferBit;

        if (mask != 0)
            Gl.Clear(mask);
    }

    /// <summary>Makes a program current and gives it its values; of several sets the first that has a value counts.</summary>
    public void Use(ShaderProgram shader, ShaderValues values, ShaderValues? otherwise = null, ShaderValues? last = null)
    {
        Use(shader);
        shader.Apply(values, otherwise, last);
        Recorder?.Use(shader, values, otherwise, last);
    }

    public void Use(ShaderProgram shader)
    {
        if (program == shader)
            return;

        program = shader;
        Gl.UseProgram(shader.Handle);
    }

    /// <summary>Draws one part of a geometry with the current program and state.</summary>
    public void Draw(Geometry geometry, int subMesh = 0) => Draw(geometry, geometry.GetSubMesh(subMesh));

    /// <summary>Draws some of the indices of a geometry with the current program and state.</summary>
    public void Draw(Geometry geometry, SubMesh range)
    {
        if (geometry.Prepare(this) is not { } input)
            return;

        BindVertexInput(input);
        DrawIndexed(input, range, instances: 1);
    }

    /// <summary>To be called once a frame before anything is drawn.</summary>
    public void BeginFrame()
    {
        // The driver gives the names of deleted things to new ones, which would then seem to be bound already.
        if (condemned.Run())
            ForgetState();

        Statistics.Reset();
        Target = null;
    }

    /// <summary>Forgets what is set, after code that talks to OpenGL itself.</summary>
    public void ForgetState()
    {
        stateKnown = false;
        (program, vertexInput) = (null, null);
        Gl.BindVertexArray(0);
        Textures.Forget();
        Gl.FrontFace(FrontFaceDirection.CW);
    }

    public void Dispose()
    {
        condemned.Run();
        Gl.Dispose();
    }

    /// <summary>Lets the driver begin with all that it was given.</summary>
    internal void Flush()
    {
        heldBack = 0;
        Gl.Flush();
    }

    /// <summary>Runs a compute shader; whatever is drawn after it sees what it wrote.</summary>
    internal void Compute(ShaderProgram shader, ShaderValues values, ShaderValues otherwise, int groups)
    {
        Use(shader, values, otherwise);
        Gl.DispatchCompute((uint)groups, 1, 1);
        Gl.MemoryBarrier(MemoryBarrierMask.AllBarrierBits);
    }

    /// <summary>Draws as many copies as the buffer says, for each set of <see cref="DrawArguments"/> in it.</summary>
    internal unsafe void DrawIndirect(VertexInput input, ShaderBuffer arguments)
    {
        Gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, arguments.Prepare(this).Handle);
        Recorder?.Draw(program!, input);
        Statistics.Count(0, 0);
        Gl.MultiDrawElementsIndirect(PrimitiveType.Triangles, input.IndexType, null, (uint)(arguments.Size / DrawArguments.Size), DrawArguments.Size);
    }

    /// <summary>Draws several meshes of a <see cref="MeshStore"/>, each as often as its command says.</summary>
    internal unsafe void DrawMany(VertexInput input, GpuBuffer commands, int first, int count, int triangles)
    {
        Recorder?.Draw(program!, input);
        commands.Bind();
        Statistics.Count(triangles, instances: 1);
        Gl.MultiDrawElementsIndirect(
            PrimitiveType.Triangles, input.IndexType, (void*)(first * DrawArguments.Size), (uint)count, stride: 0);
        if (Capabilities.IsSoftware)
            HandOver(triangles);
    }

    /// <summary>The same without a buffer of commands. Several of them can only draw meshes that stand at one place.</summary>
    internal unsafe void DrawMany(VertexInput input, ReadOnlySpan<DrawArguments> commands, int triangles)
    {
        Recorder?.Draw(program!, input);
        Statistics.Count(triangles, instances: 1);
        if (commands is [var only])
        {
            Gl.DrawElementsInstancedBaseVertex(
                PrimitiveType.Triangles, only.IndexCount, input.IndexType,
                (void*)(only.FirstIndex * input.IndexSize), only.InstanceCount, only.BaseVertex);
        }
        else
        {
            DrawSeveral(input, commands);
        }

        if (Capabilities.IsSoftware)
            HandOver(triangles);
    }

    private unsafe void DrawSeveral(VertexInput input, ReadOnlySpan<DrawArguments> commands)
    {
        var counts = stackalloc uint[commands.Length];
        var starts = stackalloc void*[commands.Length];
        var vertices = stackalloc int[commands.Length];
        for (var i = 0; i < commands.Length; i++)
        {
            (counts[i], vertices[i]) = (commands[i].IndexCount, commands[i].BaseVertex);
            starts[i] = (void*)(commands[i].FirstIndex * input.IndexSize);
        }

        Gl.MultiDrawElementsBaseVertex(PrimitiveType.Triangles, counts, input.IndexType, starts, (uint)commands.Length, vertices);
    }

    internal void DrawIndexed(VertexInput input, SubMesh range, int instances)
    {
        if (instances == 0 || range.IndexCount == 0)
            return;

        Recorder?.Draw(program!, input);
        Statistics.Count(range.IndexCount / 3, instances);
        unsafe
        {
            var first = (void*)(range.FirstIndex * input.IndexSize);
            if (instances == 1)
                Gl.DrawElements(PrimitiveType.Triangles, (uint)range.IndexCount, input.IndexType, first);
            else
                Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)range.IndexCount, input.IndexType, first, (uint)instances);
        }

        if (Capabilities.IsSoftware)
            HandOver(range.IndexCount / 3 * instances);
    }

    /// <summary>
    /// The driver holds triangles back until it must show them. Handed over in portions, they are painted on the other
    /// cores while this one prepares the next.
    /// </summary>
    private void HandOver(int triangles)
    {
        heldBack += triangles;
        if (heldBack < SoftwareDriver.Portion)
            return;

        Flush();
    }

    internal void BindVertexInput(VertexInput input)
    {
        if (vertexInput == input)
            return;

        vertexInput = input;
        Gl.BindVertexArray(input.Handle);
    }

    /// <summary>Copies pixels between framebuffers, all of them whatever the scissor says.</summary>
    internal void Copy(uint source, PixelRect from, uint destination, PixelRect to, ClearBufferMask what)
    {
        var kept = Scissor;
        Scissor = null;
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, destination);
        Gl.BlitFramebuffer(
            from.X, from.Y, from.Right, from.Top, to.X, to.Y, to.Right, to.Top, what,
            from == to ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
        RestoreTarget();
        Scissor = kept;
    }

    /// <summary>Binds the current target again after its buffers were needed for something else.</summary>
    internal void RestoreTarget() => Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);

    internal void DeleteLater(GpuKind kind, uint handle) => condemned.Add(kind, handle);

    private void ApplyState(RenderState value)
    {
        Switch(EnableCap.DepthTest, value.DepthTest || value.DepthWrite);
        Gl.DepthFunc(value.DepthTest ? DepthFunction.Lequal : DepthFunction.Always);
        Gl.DepthMask(value.DepthWrite);
        Gl.ColorMask(value.ColorWrite, value.ColorWrite, value.ColorWrite, value.ColorWrite);
        Switch(EnableCap.CullFace, value.Cull != CullMode.None);
        Gl.CullFace(value.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        Switch(EnableCap.Blend, value.Blend != BlendMode.Opaque);
        var (source, kept) = value.Blend switch
        {
            BlendMode.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
            BlendMode.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
            BlendMode.Additive => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            BlendMode.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.One, BlendingFactor.Zero),
        };
        Gl.BlendFuncSeparate(source, kept, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void Switch(EnableCap capability, bool on)
    {
        if (on)
            Gl.Enable(capability);
        else
            Gl.Disable(capability);
    }
}
