using Engine.Graphics;
using Engine.Platform;
using Engine.Tests.Content;

namespace Engine.Tests.Graphics;

public class WarmStartTests
{
    private const string Glow = """
        #include "mesh.glsl"
        #ifdef VERTEX
        void main() { gl_Position = vec4(meshPosition, 1.0); }
        #endif
        #ifdef FRAGMENT
        uniform vec4 _Glow = vec4(0.2, 0.4, 0.6, 1.0);
        out vec4 color;
        void main() { color = _Glow; }
        #endif
        """;

    /// <summary>When this fails, a shader has changed since: delete the lines that it names, or record again.</summary>
    [Fact]
    public void Every_recorded_way_to_draw_still_exists() => Studio.Run(studio =>
    {
        var placeholders = new Placeholders(studio.Renderer.Device);
        foreach (var line in File.ReadLines(Path.Combine(Studio.Shaders, "recorded-states.txt")))
        {
            var state = GraphicsState.Parse(line);
            var keywords = state.Keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            Assert.Equal(line, state.ToString());
            Assert.Equal(keywords, studio.Renderer.Shaders.FindKnown(state.Shader, keywords));

            placeholders.Draw(studio.Renderer.Shaders.Get(state.Shader, keywords), state, samples: 1);
            Assert.Equal(Silk.NET.OpenGL.GLEnum.NoError, studio.Renderer.Device.Gl.GetError());
        }
    });

    [Fact]
    public void What_was_recorded_is_compiled_before_it_is_drawn() => Studio.Run(studio =>
    {
        using var folder = new ContentFolder();
        var recording = Path.Combine(folder.Path, "states.txt");
        studio.Add<Camera>(default);
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("FF0000").SetKeyword("GLOSSY"), new Vector3(0, 0, 1));
        studio.Renderer.Record(recording);
        studio.Renderer.Draw();
        studio.Renderer.Device.Recorder = null;

        var world = new GameWorld();
        world.AddModule(new Screen()).Resize(Studio.Size, Studio.Size);
        var later = new ForwardRenderer(world, studio.Renderer.Device, Studio.Shaders, new WarmStart(new ProgramCache(folder.Path), recording, null));
        RenderScene.Of(world).Pipeline = studio.Scene.Pipeline;
        do
            later.Draw();
        while (!RenderScene.Of(world).Uploads.IsWarm);

        var compiled = later.Shaders.Count;
        later.Shaders.Get("standard", "GLOSSY");
        Assert.Equal(compiled, later.Shaders.Count);
    });

    [Fact]
    public void A_kept_shader_draws_as_before_and_a_damaged_one_is_compiled_again() => Studio.Run(studio =>
    {
        using var folder = new ContentFolder();
        folder.With("glow.glsl", Glow);
        folder.With("mesh.glsl", File.ReadAllText(Path.Combine(Studio.Shaders, "mesh.glsl")));
        folder.With("frame.glsl", File.ReadAllText(Path.Combine(Studio.Shaders, "frame.glsl")));
        var kept = Path.Combine(folder.Path, "kept");

        Assert.True(Paint().IsNew);
        string[] files = [];
        Assert.True(SpinWait.SpinUntil(() => Directory.Exists(kept) && (files = Directory.GetFiles(kept)) is [var one] && !one.EndsWith(".new"), 10_000));
        Assert.False(Paint().IsNew);

        var bytes = File.ReadAllBytes(files[0]);
        bytes[^5] ^= 1;
        File.WriteAllBytes(files[0], bytes);
        Assert.True(Paint().IsNew);

        ShaderProgram Paint()
        {
            var device = studio.Renderer.Device;
            var program = new ShaderLibrary(device, folder.Path, new ProgramCache(kept)).Get("glow");
            device.ScreenSize = (Studio.Size, Studio.Size);
            device.BeginFrame();
            device.Clear(Color.Black);
            device.State = RenderState.Interface;
            device.Use(program, new ShaderValues());
            device.Draw(FullScreen.Triangle);
            var middle = Picture.Read(device.Gl).Middle;
            Assert.Equal((51, 102, 153), (middle.R, middle.G, middle.B));
            return program;
        }
    });
}
