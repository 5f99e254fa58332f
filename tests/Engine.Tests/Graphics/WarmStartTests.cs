/*
 * Checks the two ways to have shaders ready early: recorded graphics states, which are compiled a
 * few per frame before they are needed, and compiled programs, which are kept on disk. The
 * recordings of the game are parsed and drawn with placeholders. Another test makes a recording
 * with one renderer and warms up a second one from it. The last test paints with a kept program,
 * damages its file and expects a new compile.
 */
using Engine.Graphics;
using Engine.Platform;

namespace Engine.Tests.Graphics;

public class WarmStartTests
{
    /// <summary>
    /// The colour comes from the uniform's initial value, since Paint sets none. A program loaded
    /// from disk must therefore bring that value back too.
    /// </summary>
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

    /// <summary>When this fails, a shader has changed since: run scripts/record-states, or delete the lines that it names.</summary>
    [Fact]
    public void Every_recorded_way_to_draw_still_exists() => Studio.Run(studio =>
    {
        var (device, shaders) = (studio.Renderer.Device, studio.Renderer.Shaders);
        var placeholders = new Placeholders(device, shaders);
        foreach (var line in Directory.GetFiles(Path.Combine(Studio.Shaders, "recorded")).SelectMany(File.ReadLines).Distinct())
        {
            var state = GraphicsState.Parse(line);
            var keywords = state.Keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Parsing and writing must give the same line, or a part of the state was lost on the
            // way.
            Assert.Equal(line, state.ToString());
            // Equal lists mean that the shader still knows each recorded keyword.
            Assert.Equal(keywords, shaders.FindKnown(state.Shader, keywords));
            shaders.Get(state.Shader, keywords);

            placeholders.Draw(state);
            Assert.Equal(Silk.NET.OpenGL.GLEnum.NoError, device.Gl.GetError());
        }
    });

    [Fact]
    public void What_was_recorded_is_compiled_before_it_is_drawn() => Studio.Run(studio =>
    {
        using var folder = new TestFolder();
        foreach (var shader in Directory.GetFiles(Studio.Shaders))
            folder.Write(Path.GetFileName(shader), File.ReadAllText(shader));

        // Writing an empty file first makes the folder that the recording goes to.
        var recording = Path.Combine(folder.Write("recorded/test.txt", "").Path, "recorded", "test.txt");
        studio.Add<Camera>(default);
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("FF0000").SetKeyword("GLOSSY"), new Vector3(0, 0, 1));
        studio.Renderer.Record(recording);
        studio.Renderer.Draw();
        // Both renderers share the device, so a recorder left on it would also take down what the
        // second one draws.
        studio.Renderer.Device.Recorder = null;

        // A second world and renderer play the part of a later start, with a shader library that
        // didn't draw the wall.
        var world = new GameWorld();
        world.AddModule(new Screen()).Resize(Studio.Size, Studio.Size);
        var later = new ForwardRenderer(world, studio.Renderer.Device, folder);
        var scene = RenderScene.Of(world);
        (scene.Recording, scene.Warmup) = ("test", new WarmupPlan { UsesRecording = false });
        later.Draw();
        // The recording exists, but the plan says not to use it, so it adds no known shaders.
        Assert.Equal(0, scene.Uploads.ShadersKnown);

        using var log = new LogLines("[BootGSC] Collection not found or invalid");
        folder.Write("recorded/damaged.txt", "<<<<<<< HEAD");
        scene.Warmup = new WarmupPlan { StatesPerFrame = 1 };
        // A recording that is missing or can't be parsed only costs the warm-up: drawing goes on,
        // no shaders are known, and the last log line ends in the name of that recording.
        foreach (var unusable in new[] { "missing", "damaged" })
        {
            scene.Recording = unusable;
            later.Draw();
            Assert.Equal((0, unusable), (scene.Uploads.ShadersKnown, Path.GetFileNameWithoutExtension(log.All.Last())));
        }

        scene.Recording = "test";
        var frames = 0;
        do
        {
            later.Draw();
            // With one state per frame, frame 3 must have 3 shaders ready. This also ends the loop
            // if the warm-up stalls, as the count then falls behind.
            Assert.Equal(++frames, scene.Uploads.ShadersReady);
        }
        while (scene.Uploads.Coverage < 1);

        var compiled = later.Shaders.Count;
        var wall = File.ReadLines(recording).Select(GraphicsState.Parse).Single(static state => state.Keywords.Contains("GLOSSY"));
        later.Shaders.Get(wall.Shader, wall.Keywords.Split(' '));
        // Asking for the wall's program adds none to the library, so the warm-up had compiled it.
        Assert.Equal(compiled, later.Shaders.Count);
    });

    [Fact]
    public void A_kept_shader_draws_as_before_and_a_damaged_one_is_compiled_again() => Studio.Run(studio =>
    {
        Assert.SkipUnless(studio.Renderer.Device.Capabilities.GivesPrograms, "The driver hands out no compiled shaders.");
        using var folder = new TestFolder();
        folder.Write("glow.glsl", Glow);
        foreach (var included in new[] { "mesh.glsl", "frame.glsl", "bending.glsl", "plant.glsl" })
            folder.Write(included, File.ReadAllText(Path.Combine(Studio.Shaders, included)));

        var kept = folder.PathOf("kept");

        Assert.True(Paint().IsNew);
        // Nothing is kept yet, so any file that isn't empty will do.
        var file = WaitForFile(otherThan: []);
        Assert.False(Paint().IsNew);

        var damaged = File.ReadAllBytes(file);
        // Flips one bit of the last byte, so the length stays the same and only the content tells
        // of the damage.
        damaged[^1] ^= 1;
        File.WriteAllBytes(file, damaged);
        Assert.True(Paint().IsNew);
        // The damaged file may still be there for a while, so this waits until its content has
        // changed.
        WaitForFile(otherThan: damaged);
        Assert.False(Paint().IsNew);

        // It is written in the background, under another name at first.
        string WaitForFile(byte[] otherThan)
        {
            var name = "";
            // IsWritten has to come first, because it sets the name that is read after it. The
            // wait gives up after 60 seconds.
            Assert.True(SpinWait.SpinUntil(() => IsWritten() && !File.ReadAllBytes(name).SequenceEqual(otherThan), 60_000));
            return name;

            // Exactly one file must be there, so a new file next to an old one counts as not
            // finished.
            bool IsWritten() =>
                Directory.Exists(kept) && Directory.GetFiles(kept) is [var only] && !(name = only).EndsWith(".new", StringComparison.Ordinal);
        }

        // Makes a new library and cache at each call, so a program that isn't new can only come
        // from disk. The colour is checked both ways: 0.2, 0.4 and 0.6 of 255 are 51, 102 and 153.
        ShaderProgram Paint()
        {
            var device = studio.Renderer.Device;
            var program = new ShaderLibrary(device, folder, new ProgramCache(kept)).Get("glow");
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
