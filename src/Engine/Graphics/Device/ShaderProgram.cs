/*
 * Builds an OpenGL program from a shader's text, or loads the binary that the driver gave at an
 * earlier start, and then asks the driver which values the program reads. The constructor fills
 * three lists from that answer: plain uniforms, textures with their units, and storage buffers
 * with their slots. For each use, Apply walks these lists and looks every property up in up to
 * three sets of values. Uniform calls write to whichever program is current, so the device has to
 * be using this one before Apply is called.
 */
using System.Text;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>A compiled shader with the list of values that it reads.</summary>
public sealed class ShaderProgram : GpuObject
{
    /// <summary>Where shaders find the <see cref="FrameValues"/>.</summary>
    internal const int FrameBlock = 0;

    /// <summary>
    /// Takes in active uniforms of types that Set refuses, too: such a shader is built without
    /// complaint and throws at its first Apply.
    /// </summary>
    private readonly List<Uniform> numbers = [];
    /// <summary>
    /// The unit is also the entry's index in the list. Samplers are told their unit once, in
    /// ReadUniforms; after that only the texture bound to the unit changes.
    /// </summary>
    private readonly List<(int PropertyId, int Unit)> textures = [];
    private readonly List<(int PropertyId, int Slot)> buffers = [];
    /// <summary>
    /// Begins with null for Values, which no call of Apply passes, so the first one sets every
    /// uniform.
    /// </summary>
    private Applied applied;

    internal ShaderProgram(GraphicsDevice device, string name, ShaderSource source, string[] keywords, ProgramCache? kept)
        : base(device, GpuKind.Program, device.Gl.CreateProgram())
    {
        Name = name;
        // Must be set before the stages are put together, because TextFor reads it.
        Keywords = keywords;
        IsCompute = source.Text.Contains("#ifdef COMPUTE");
        if (IsCompute && !device.Capabilities.Compute)
            throw new GraphicsException($"Shader '{name}' computes, which needs OpenGL 4.3; this is {device.Capabilities.Version}.");

        (ShaderType Type, string Text)[] stages = IsCompute
            ? [(ShaderType.ComputeShader, TextFor("COMPUTE", source))]
            : [(ShaderType.VertexShader, TextFor("VERTEX", source)), (ShaderType.FragmentShader, TextFor("FRAGMENT", source))];

        // Made from the finished text with version line and defines, so each variant of keywords
        // has a key of its own.
        var key = kept is null ? "" : ProgramCache.KeyOf(device, stages.Select(static stage => stage.Text));
        // Without a cache the left side is null, which is not true either, so the program counts
        // as new and is compiled.
        IsNew = kept?.TryLoad(device.Gl, Handle, key) != true;
        if (IsNew)
        {
            Link(stages, source, isKept: kept is not null);
            kept?.Keep(device.Gl, Handle, key);
        }

        // Needed after loading as well as after linking: locations and defaults are asked of the
        // finished program, and units are set in it.
        ReadUniforms();
        if (device.Capabilities.Compute)
            ReadBuffers();
    }

    public string Name { get; }

    public IReadOnlyList<string> Keywords { get; }

    /// <summary>It had to be compiled.</summary>
    internal bool IsNew { get; }

    /// <summary>It computes instead of drawing.</summary>
    public bool IsCompute { get; }

    /// <summary>
    /// A sampler that the text declares but never uses may be dropped by the compiler, and then
    /// this is false.
    /// </summary>
    internal bool ReadsTexture(ShaderProperty property) => textures.Exists(texture => texture.PropertyId == property.Id);

    /// <summary>Sets every value that the shader reads, each from the first set that has it. The program must be current.</summary>
    internal void Apply(ShaderValues values, ShaderValues? otherwise, ShaderValues? last)
    {
        // Bound on every call, before the check for equal values: units and slots are shared by
        // all programs, so another one may have changed them since.
        foreach (var (property, unit) in textures)
        {
            // The search ends at the first set that has the property. If its value is no texture,
            // white is bound, even if a later set has one.
            var texture = Find(property, values, otherwise, last)?.Reference as Texture;
            Device.Textures.Bind(unit, (texture ?? Texture2D.White).Prepare(Device));
        }

        foreach (var (property, slot) in buffers)
        {
            if (Find(property, values, otherwise, last)?.Reference is ShaderBuffer buffer)
                buffer.Prepare(Device).BindToBlock(slot);
        }

        // Uniforms stay in the program while others are in use, so equal sets with equal versions
        // need no new calls. This relies on a set's Version changing with its contents; an array
        // altered in place under the same version is not sent.
        var now = new Applied(values, values.Version, otherwise, otherwise?.Version ?? 0, last, last?.Version ?? 0);
        if (now == applied)
            return;

        applied = now;
        // The default wipes out what an earlier set left: if one material gave 0.5 and the next
        // gives nothing, a value that the text starts at 1 is 1 again.
        foreach (var uniform in numbers)
            Set(uniform, Find(uniform.PropertyId, values, otherwise, last) ?? uniform.Default);
    }

    /// <summary>Chooses textures by their names instead of by values.</summary>
    internal void BindTextures(Func<string, Texture> choose)
    {
        foreach (var (property, unit) in textures)
            Device.Textures.Bind(unit, choose(ShaderProperty.NameOf(property)).Prepare(Device));
    }

    /// <summary>Those it would read, as <see cref="GraphicsState"/> tells them.</summary>
    internal string DescribeTextures(params ReadOnlySpan<ShaderValues?> values)
    {
        var found = new List<string>();
        foreach (var (property, _) in textures)
        {
            foreach (var set in values)
            {
                if (set?.Find(property) is not { } value)
                    continue;

                if (value.Reference is Texture texture)
                    found.Add($"{ShaderProperty.NameOf(property)} {Placeholders.Describe(texture)}");

                // Stops at the first set that has the property, texture or not, just as Apply
                // does.
                break;
            }
        }

        // Makes the text independent of the order in which the driver lists uniforms.
        found.Sort(StringComparer.Ordinal);
        return string.Join(", ", found);
    }

    private static ShaderValue? Find(int property, ShaderValues values, ShaderValues? otherwise, ShaderValues? last) =>
        values.Find(property) ?? otherwise?.Find(property) ?? last?.Find(property);

    private string TextFor(string stage, ShaderSource source)
    {
        // GLSL wants the version before all else, so it is written here and not in the shader's
        // file. With a keyword FOG, a vertex stage begins with the version, then VERTEX and FOG
        // defined as 1, then the file's text.
        var text = new StringBuilder(Device.Capabilities.Compute ? "#version 430 core\n" : "#version 330 core\n");
        text.Append("#define ").Append(stage).Append(" 1\n");
        foreach (var keyword in Keywords)
            text.Append("#define ").Append(keyword).Append(" 1\n");

        return text.Append(source.Text).ToString();
    }

    private void Link((ShaderType Type, string Text)[] stages, ShaderSource source, bool isKept)
    {
        var gl = Device.Gl;
        var compiled = Array.ConvertAll(stages, stage => Compile(stage.Type, stage.Text, source));
        foreach (var stage in compiled)
            gl.AttachShader(Handle, stage);

        // The hint only counts for a link that comes after it.
        if (isKept)
            gl.ProgramParameter(Handle, ProgramParameterPName.BinaryRetrievableHint, 1);

        gl.LinkProgram(Handle);
        // Attached shaders are only marked here; they live on until the program lets go of them.
        foreach (var stage in compiled)
            gl.DeleteShader(stage);

        if (gl.GetProgram(Handle, ProgramPropertyARB.LinkStatus) == 0)
            throw new GraphicsException($"Shader '{Name}' does not link: {source.Explain(gl.GetProgramInfoLog(Handle))}");
    }

    private uint Compile(ShaderType type, string text, ShaderSource source)
    {
        var gl = Device.Gl;
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0)
            return shader;

        // Read before the shader is deleted, since the log goes with it.
        var log = source.Explain(gl.GetShaderInfoLog(shader));
        gl.DeleteShader(shader);
        throw new GraphicsException($"Shader '{Name}' [{string.Join(' ', Keywords)}] does not compile:\n{log}");
    }

    private void ReadUniforms()
    {
        var gl = Device.Gl;
        // Uniform1 below writes to the current program. Going through the device keeps its memory
        // of the current program right.
        Device.Use(this);
        var count = gl.GetProgram(Handle, ProgramPropertyARB.ActiveUniforms);
        for (var i = 0u; i < count; i++)
        {
            var name = gl.GetActiveUniform(Handle, i, out var size, out var type);
            var location = gl.GetUniformLocation(Handle, name);
            // Members of uniform blocks are listed as active, too, but have no location; they get
            // their values from a buffer.
            if (location < 0)
                continue;

            // Arrays are listed by their first element: "Lights[0]" with size 8 becomes the
            // property "Lights" with length 8.
            ShaderProperty property = name.Replace("[0]", "");
            if (type is UniformType.Sampler2D or UniformType.Sampler2DShadow)
            {
                // The count before adding is the next free unit: 0 for the first sampler, 1 for
                // the second.
                gl.Uniform1(location, textures.Count);
                textures.Add((property.Id, textures.Count));
            }
            else
            {
                numbers.Add(new Uniform(property.Id, location, type, size, ReadDefault(location, type)));
            }
        }

        var frame = gl.GetUniformBlockIndex(Handle, "Frame");
        // The largest uint is OpenGL's answer for a block that the program doesn't have.
        if (frame != uint.MaxValue)
            gl.UniformBlockBinding(Handle, frame, FrameBlock);
    }

    private void ReadBuffers()
    {
        var gl = Device.Gl;
        gl.GetProgramInterface(Handle, ProgramInterface.ShaderStorageBlock, ProgramInterfacePName.ActiveResources, out var count);
        for (var i = 0u; i < count; i++)
        {
            gl.GetProgramResourceName(Handle, ProgramInterface.ShaderStorageBlock, i, 256, out _, out string name);
            // Each block's index serves as its slot, so no two blocks of a program share one.
            gl.ShaderStorageBlockBinding(Handle, i, i);
            ShaderProperty property = name;
            buffers.Add((property.Id, (int)i));
        }
    }

    /// <summary>What the shader's text gives the value when nobody sets it.</summary>
    private ShaderValue ReadDefault(int location, UniformType type)
    {
        Span<float> read = stackalloc float[16];
        // Other types are not asked for. A matrix thus has no array as its default, which
        // SetMatrix turns into the identity.
        if (type is UniformType.Float or UniformType.FloatVec2 or UniformType.FloatVec3 or UniformType.FloatVec4)
            Device.Gl.GetUniform(Handle, location, read);

        return new ShaderValue(0, new Vector4(read), null);
    }

    private void Set(Uniform uniform, ShaderValue value)
    {
        var (gl, location, vector) = (Device.Gl, uniform.Location, value.Vector);
        switch (uniform.Type)
        {
            case UniformType.Float: gl.Uniform1(location, vector.X); break;
            case UniformType.FloatVec2: gl.Uniform2(location, vector.X, vector.Y); break;
            case UniformType.FloatVec3: gl.Uniform3(location, vector.X, vector.Y, vector.Z); break;
            // The fraction is cut off: 2.7 becomes 2, and 0.5 makes a bool false.
            case UniformType.Int or UniformType.Bool: gl.Uniform1(location, (int)vector.X); break;
            case UniformType.FloatVec4: SetVectors(uniform, value); break;
            case UniformType.FloatMat4: SetMatrix(location, value); break;
            default: throw new GraphicsException($"Shader '{Name}' reads a value of type {uniform.Type}, which materials can't hold.");
        }
    }

    private unsafe void SetVectors(Uniform uniform, ShaderValue value)
    {
        // Without an array only one vector is written, which for an array uniform is its first
        // element.
        if (value.Reference is not Vector4[] array)
        {
            Device.Gl.Uniform4(uniform.Location, value.Vector);
            return;
        }

        // The shorter length counts: 3 vectors for a uniform of 8 set the first 3 and leave the
        // other 5 as they were; of 20 vectors, 8 are sent.
        fixed (Vector4* first = array)
            Device.Gl.Uniform4(uniform.Location, (uint)Math.Min(uniform.Length, array.Length), (float*)first);
    }

    private unsafe void SetMatrix(int location, ShaderValue value)
    {
        var matrix = Matrix4x4.Identity;
        // Fixing a null or empty array gives a null pointer, which chooses the identity. Any other
        // array must hold at least four vectors, since 16 floats are read; each vector becomes a
        // column in GLSL.
        fixed (Vector4* rows = value.Reference as Vector4[])
            Device.Gl.UniformMatrix4(location, 1, transpose: false, rows is null ? (float*)&matrix : (float*)rows);
    }

    /// <summary>
    /// Length counts array elements and is 1 for a value that is no array.
    /// </summary>
    private readonly record struct Uniform(
        int PropertyId, int Location, UniformType Type, int Length, ShaderValue Default);

    /// <summary>What the program was last given; the same again needs no calls.</summary>
    private readonly record struct Applied(
        ShaderValues? Values, int Version, ShaderValues? Otherwise, int OtherwiseVersion, ShaderValues? Last, int LastVersion);
}
