/*
 * Checks that a compute shader can fill the buffers that an indirect draw then reads, so that the
 * graphics card itself decides on places and number of copies. The test writes both shaders into a
 * folder, gives that folder to a renderer of its own, and submits the compute step and the draw
 * from DotRenderer. Both materials share the same Places buffer.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class ComputeTests
{
    /// <summary>
    /// Of the four invocations, 0 and 2 pass and write x = -0.75 and x = 0.25. atomicAdd returns
    /// the old count, so each gets a slot of its own while the number of copies grows to 2.
    /// </summary>
    private const string Spread = """
        #ifdef COMPUTE
        layout(local_size_x = 4) in;
        layout(std430) buffer Places { vec4 places[]; };
        layout(std430) buffer Arguments { uint indices, copies, firstIndex; int baseVertex; uint firstCopy; };
        void main() {
          uint i = gl_GlobalInvocationID.x;
          if (i % 2u == 0u) places[atomicAdd(copies, 1u)] = vec4(float(i) * 0.5 - 0.75, 0.0, 0.0, 0.0);
        }
        #endif
        """;

    /// <summary>
    /// Each copy looks up its place by gl_InstanceID, so the slots must be filled without gaps from
    /// 0 on.
    /// </summary>
    private const string Dots = """
        #ifdef VERTEX
        layout(location = 0) in vec3 meshPosition;
        layout(std430) readonly buffer Places { vec4 places[]; };
        void main() { gl_Position = vec4(meshPosition * 0.3 + places[gl_InstanceID].xyz, 1.0); }
        #endif
        #ifdef FRAGMENT
        out vec4 color;
        void main() { color = vec4(1.0, 0.0, 0.0, 1.0); }
        #endif
        """;

    [Fact]
    public void A_shader_decides_where_and_how_often_a_mesh_is_drawn() => Studio.Run(studio =>
    {
        Assert.SkipUnless(studio.Renderer.Device.Capabilities.Compute, "This driver can't compute.");
        using var folder = new TestFolder().Write("spread.glsl", Spread).Write("dots.glsl", Dots);
        var renderer = new ForwardRenderer(studio.World, studio.Renderer.Device, folder);
        // Room for four places of 16 bytes, one for each invocation, though two are used.
        var (places, arguments) = (new ShaderBuffer(16 * 4), new ShaderBuffer(DrawArguments.Size));
        arguments.SetData<DrawArguments>([DrawArguments.For(Shapes.Wall())]);
        studio.Add<Camera>(default).Clear = CameraClear.Color;

        studio.Add<DotRenderer>(default).Submitted = draws =>
        {
            // One group of four invocations. It comes before the draw, which depends on what it
            // writes.
            draws.Compute(new Material("spread").Set("Places", places).Set("Arguments", arguments), 1);
            draws.AddIndirect(Shapes.Wall(), new Material("dots").Set("Places", places), arguments);
        };
        renderer.Draw();

        var picture = Picture.Read(studio.Renderer.Device.Gl);
        // The columns are the centres of four possible dots: x = -0.75 falls on column 8 and 0.25
        // on column 40. Invocations 1 and 3 would have filled 24 and 56.
        Assert.Equal([255, 0, 255, 0], new[] { 8, 24, 40, 56 }.Select(x => picture[x, 32].R));
    });

    private sealed class DotRenderer : Renderer
    {
        public Action<DrawList>? Submitted { get; set; }

        public override Bounds Bounds => new(new Vector3(-1), new Vector3(1));

        protected internal override void Submit(DrawList draws) => Submitted?.Invoke(draws);
    }
}
