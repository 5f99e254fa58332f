/*
 * Checks shaders on a real OpenGL device: where a mistake is reported, which keywords lead to
 * separate programs, what a see-through material can read of the scene, and whether the game's
 * shaders compile. The bodies run inside Studio.Run, which lends them a device and its thread.
 * Tests with made-up shaders write them to a TestFolder and give that to a library or renderer of
 * their own.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class ShaderTests
{
    [Fact]
    public void A_mistake_is_reported_with_its_file_and_line() => Studio.Run(studio =>
    {
        using var folder = new TestFolder();
        folder.Write("tools.glsl", "float twice(float x) {\n  return missing;\n}\n");
        folder.Write("broken.glsl", "#include \"tools.glsl\"\n\nvoid main() {}\n");
        folder.Write("late.glsl", "#include \"empty.glsl\"\n\nvoid main() { wrong }\n");
        folder.Write("empty.glsl", "\n\n\n");
        folder.Write("lost.glsl", "\n#include \"nowhere.glsl\"\n");
        var shaders = new ShaderLibrary(studio.Renderer.Device, folder);

        Assert.Contains("tools.glsl:2:", Assert.Throws<GraphicsException>(() => shaders.Get("broken")).Message);
        Assert.Contains("late.glsl:3:", Assert.Throws<GraphicsException>(() => shaders.Get("late")).Message);
        Assert.Contains("lost.glsl:2:", Assert.Throws<GraphicsException>(() => shaders.Get("lost")).Message);
    });

    [Fact]
    public void Only_keywords_that_a_shader_knows_make_variants() => Studio.Run(studio =>
    {
        var shaders = studio.Renderer.Shaders;

        // The particle shader doesn't know CORNER_LIGHT and SHADOWS, so they are dropped and both
        // requests end at one program.
        Assert.Same(shaders.Get("particle", "ROUND"), shaders.Get("particle", "CORNER_LIGHT", "ROUND", "SHADOWS"));
        Assert.NotSame(shaders.Get("standard", "GLOSSY"), shaders.Get("standard", "GLOSSY", "SHADOWS"));
    });

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void See_through_things_can_tell_what_is_behind_them(int samples) => Studio.Run(studio =>
    {
        // The new shader includes files of the game, so these have to lie in the same folder.
        using var folder = new TestFolder();
        foreach (var file in Directory.GetFiles(Studio.Shaders))
            folder.Write(Path.GetFileName(file), File.ReadAllText(file));

        folder.Write("haze.glsl", """
            #include "mesh.glsl"
            #include "depth.glsl"
            #ifdef VERTEX
            void main() { gl_Position = frame.viewProjection * vec4(objectToWorld(meshPosition), 1.0); }
            #endif
            #ifdef FRAGMENT
            out vec4 color;
            void main() { color = vec4(solidDepth() / 10.0, 0.0, 0.0, 1.0); }
            #endif
            """);
        studio.Scene.Pipeline.Msaa = samples;
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("0000FF"), new Vector3(0, 0, 4)).Transform.LocalScale = new Vector3(10);
        studio.AddMesh(Shapes.Wall(), new Material("haze").MakeTransparent(), new Vector3(0, 0, 1));
        studio.Add<Camera>(default);
        var renderer = new ForwardRenderer(studio.World, studio.Renderer.Device, folder);
        renderer.Draw();
        renderer.Draw();

        // The blue wall is 4 away, so red is 4 / 10 of 255, which is 102. Had the haze measured
        // its own distance of 1, it would be about 26.
        Assert.InRange(Picture.Read(studio.Renderer.Device.Gl).Middle.R, 100, 104);
    });

    [Fact]
    public void Every_shader_of_the_game_compiles_for_every_pass() => Studio.Run(studio =>
    {
        // One list serves shaders of different kinds, since keywords that a shader doesn't know
        // make no variant.
        string[][] variants =
        [
            [], ["GLOSSY"], ["SHADOWS"], ["GLOSSY", "SHADOWS", "SOFT_SHADOWS", "CASCADE_SHADOWS"], ["SHADOW_PASS"], ["FOG_PLAIN"],
            ["CORNER_LIGHT"], ["CORNER_LIGHT", "DULL", "GLOSSY", "SHADOWS", "CASCADE_SHADOWS", "FOUR_CASCADE_SHADOWS"],
            ["CORNER_LIGHT", "SHADOW_PASS"], ["GLOSSY", "MIRRORS_PICTURE"], ["CORNER_LIGHT", "DULL", "GLOSSY", "MIRRORS_PICTURE"],
            ["CUTOUT", "HAS_BaseMap", "SHADOWS"], ["CUTOUT", "HAS_BaseMap", "SHADOW_PASS"], ["FOGGED", "HAS_BaseMap"],
        ];
        var shaders = Directory.GetFiles(Studio.Shaders, "*.glsl").Where(file => File.ReadAllText(file).Contains("void main()")).ToArray();
        // Without a file the loop below would check nothing and still pass.
        Assert.NotEmpty(shaders);
        foreach (var file in shaders)
        {
            foreach (var keywords in variants)
                studio.Renderer.Shaders.Get(Path.GetFileNameWithoutExtension(file), keywords);
        }
    });
}
