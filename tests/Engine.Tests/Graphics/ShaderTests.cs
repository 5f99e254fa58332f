using Engine.Graphics;
using Engine.Tests.Content;

namespace Engine.Tests.Graphics;

public class ShaderTests
{
    [Fact]
    public void A_mistake_is_reported_with_its_file_and_line() => Studio.Run(studio =>
    {
        using var folder = new ContentFolder();
        folder.With("tools.glsl", "float twice(float x) {\n  return x * missing;\n}\n");
        folder.With("broken.glsl", "#include \"tools.glsl\"\n\nvoid main() {}\n");
        folder.With("late.glsl", "#include \"empty.glsl\"\n\nvoid main() { wrong }\n");
        folder.With("empty.glsl", "\n\n\n");
        folder.With("lost.glsl", "\n#include \"nowhere.glsl\"\n");
        var shaders = new ShaderLibrary(studio.Renderer.Device, folder.Path);

        Assert.Contains("tools.glsl:2:", Assert.Throws<GraphicsException>(() => shaders.Get("broken")).Message);
        Assert.Contains("late.glsl:3:", Assert.Throws<GraphicsException>(() => shaders.Get("late")).Message);
        Assert.Contains("lost.glsl:2:", Assert.Throws<GraphicsException>(() => shaders.Get("lost")).Message);
    });

    [Fact]
    public void Every_shader_of_the_game_compiles_for_every_pass() => Studio.Run(studio =>
    {
        string[][] variants = [[], ["GLOSSY"], ["SHADOWS"], ["GLOSSY", "SHADOWS", "SOFT_SHADOWS", "CASCADE_SHADOWS"], ["SHADOW_PASS"], ["FOG_PLAIN"]];
        var shaders = Directory.GetFiles(Studio.Shaders, "*.glsl").Where(file => File.ReadAllText(file).Contains("void main()")).ToArray();
        Assert.NotEmpty(shaders);
        foreach (var file in shaders)
        {
            foreach (var keywords in variants)
                studio.Renderer.Shaders.Get(Path.GetFileNameWithoutExtension(file), keywords);
        }
    });
}
